/*
 * Checks what the player sees and where play goes on after a failure: no network, a refused call,
 * or a refused account. The first two tests build a bare ApplicationOperator through Start against
 * the test server, and the third plays a whole game.
 */
namespace Client.Tests.App;

using Client.Tests.Framework;
using Client.Tests.Net;
using Engine;
using Varnel.Ostrel;

public sealed class FailurePopupTests
{
    [Theory]
    [InlineData("okButton", true)]
    [InlineData("closeButton", false)]
    public void Without_a_network_only_who_gives_up_is_led_to_the_title(string choice, bool goesOn)
    {
        using var online = new Online();
        var phone = online.Phone;
        using var app = Start(online);
        app.UpdateNetwork(null);
        var network = (NetworkHandler)app.Network;
        network.IsReachable = () => false;
        var done = false;
        // Made while the network is away, so the callback can't have run before the player
        // chooses.
        app.RegularUpdate(true, () => done = true, null);
        phone.Run(0.5);

        // The network must be back before the tap, or going on would fail again.
        network.IsReachable = () => true;
        phone.Tap(choice);
        // This test drives the operator itself, so each step of the phone needs its own
        // UpdateProcess.
        for (var i = 0; i < 90; i++)
        {
            app.UpdateProcess();
            phone.Step();
        }
        // Going on gives (true, Unknown), since no scene was ever loaded; giving up gives (false,
        // Title).
        Assert.Equal((goesOn, goesOn ? SceneType.Unknown : SceneType.Title), (done, app.SceneHandler.CurrentScene));
        Assert.False(app.LayerHandler.ExistsCurtain());
    }

    /// <summary>The player has been told of the refusal, but below a cover nobody could go on.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_refused_call_that_nobody_has_caught_ends_play_only_below_a_cover(bool covered)
    {
        using var online = new Online();
        var phone = online.Phone;
        using var app = Start(online);
        if (covered) phone.Result(app.LayerHandler.AddLayerAsync<FadeLayer>(LayerType.Front, SubLayerType.Blackout));
        // Loading is open when the call fails, so the check below shows that the failure closes it
        // in both cases.
        phone.Finish(app.LayerHandler.OpenLoadingAsync());

        // Nobody awaits this task, so its exception can be noticed only by way of Forget.
        Task.FromException(new GrpcClientException(new GrpcClientException.Param { statusCode = 400 })).Forget();
        phone.Run(0.5);
        Assert.Equal((false, covered), (app.LayerHandler.AlreadyLoading(), phone.Find("システムエラー") != null));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task A_refused_account_gets_the_login_button_although_its_popup_was_dropped(bool isLeaving)
    {
        using var game = await Play.InRoomAsync();
        var app = (ApplicationOperator)game.App;
        var refusal = new ErrorPopupParam { Message = "refused", ReturnTitle = true, ShouldActiveLogin = true };
        // The first popup decides the case: with ReturnTitle set, closing it already starts the
        // way to the title.
        app.AddErrorPopup(new() { Message = "first", ReturnTitle = isLeaving });
        game.Phone.Run(1);

        // The refusal arrives either while the first popup is still open or, in the other case,
        // after Escape has closed it and the return has begun.
        if (!isLeaving) app.AddErrorPopup(refusal);
        game.Phone.Press("Escape");
        if (isLeaving)
        {
            game.Phone.Run(0.3);
            Assert.True(app.ReturnsToTitle);
            app.AddErrorPopup(refusal);
        }

        Assert.True(game.Phone.Until(() => game.Phone.Find("loginButton") != null, seconds: 20));
        // The login button must come although the refusal's own message isn't on the screen.
        Assert.Null(game.Phone.Find("refused"));
    }

    static ApplicationOperator Start(Online online)
    {
        var configuration = online.Phone.Result(Bundle.Builtin.LoadAsync<Configuration>("config/Configuration"))!;
        // Put at the front of the list, ahead of the servers that the configuration brings along.
        configuration.ServerDefine.List.Insert(0, new(new("test", online.Server.ApiAddress, false, "", "", "", "", [])));
        var layers = new Node("layers");
        return new(layers, () => { }, configuration, "password", new(new EmptyLogger()),
            new() { Parent = layers, DefaultResolution = new(Screen.Width, Screen.Height) });
    }
}
