namespace Client.Tests.App;

using Client.Tests.Framework;
using Client.Tests.Net;
using Engine;
using Varnel.Ostrel;

public sealed class ApplicationManagerTests
{
    [Fact]
    public void The_first_scene_loaded_again_starts_no_second_game()
    {
        using var online = new Online();
        var phone = online.Phone;
        var configuration = phone.Result(Bundle.Builtin.LoadAsync<Configuration>("config/Configuration"))!;
        configuration.ServerDefine.List.Insert(0, new(new("test", online.Server.ApiAddress, false, "", "", "", "", [])));
        phone.Finish(Scenes.LoadAsync("Start"));
        Assert.True(phone.Until(() => ApplicationManager.Provider != null));
        var game = ApplicationManager.Provider;

        phone.Finish(Scenes.LoadAsync("Start"));
        phone.Run(0.5);
        Assert.Same(game, ApplicationManager.Provider);
        Assert.True(phone.Until(() => !game!.LayerHandler.ExistsCurtain()));
    }
}
