/*
 * Checks what handlers and calls leave behind on the system layer: a question asked through an
 * AbstractHandler, and a network call started twice. A further test loads the template of each
 * screen that declares a key and compares its class.
 */
namespace Client.Tests.Shell;

using System.Reflection;
using Client.Tests.Framework;
using Engine;
using Varnel.Ostrel;
using Varnel.Ostrel.Proto;

public sealed class HandlerTests
{
    [Fact]
    public async Task A_question_ends_with_its_answer_or_as_cancelled_with_its_handler()
    {
        using var game = await Play.InRoomAsync();
        var handler = new Asking(game.App);

        var answered = handler.AskAsync();
        game.Phone.Run(0.5);
        game.Phone.Tap("yesButton");
        Assert.True(game.Phone.Result(answered));

        var dropped = handler.AskAsync();
        game.Phone.Run(0.5);
        handler.Dispose();
        game.Phone.Run(0.5);
        // Disposing the handler cancels the open question and takes its popup away; a question
        // asked after that comes back already cancelled.
        Assert.True(dropped.IsCanceled);
        Assert.False(game.App.LayerHandler.HasAnySublayer(LayerType.System));
        Assert.True(handler.AskAsync().IsCanceled);
    }

    [Fact]
    public async Task A_second_tap_is_dropped_without_touching_the_first_call()
    {
        using var game = await Play.InRoomAsync();
        Task<ProfileInfo> AskAsync() => game.App.Network.CallAsync(to => new Profile.ProfileClient(to).GetMyInfoAsync(new Empty()));

        var first = AskAsync();
        // Started while the first call is still pending. Its own outcome is ignored, but it must
        // neither spoil the reply to the first nor leave the indicator open.
        AskAsync().Forget();
        Assert.True(game.App.LayerHandler.AlreadyLoading());
        Assert.NotNull(game.Phone.Result(first));
        game.Phone.Run(1);
        Assert.False(game.App.LayerHandler.HasAnySublayer(LayerType.System));
    }

    [Fact]
    public void Every_declared_screen_has_a_template_of_its_class()
    {
        using var phone = Headless.Start();
        // Types without the attribute count as None and drop out. Inherited attributes are
        // ignored, so a subclass does not claim the key of its base.
        var screens = typeof(AbstractSubLayer).Assembly.GetTypes()
            .Select(type => (Type: type, Key: type.GetCustomAttribute<ScreenAttribute>(inherit: false)?.Key ?? SubLayerType.None))
            .Where(screen => screen.Key != SubLayerType.None);

        // A missing template or component gives null, which fails the assertion as well.
        Assert.All(screens, screen => Assert.IsAssignableFrom(
            screen.Type, phone.Result(Bundle.Builtin.LoadAsync<Node>(screen.Key.ToResourcePath()))?.Get<AbstractSubLayer>()));
    }

    sealed class Asking(IAppHandlers app) : AbstractHandler(app)
    {
        public Task<bool> AskAsync() => ConfirmAsync(title: "", body: "よろしいですか？");
    }
}
