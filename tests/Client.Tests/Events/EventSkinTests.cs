/*
 * Checks which music, footer, effect and title the event skin service gives on chosen days, with
 * bundles from a local asset server. The constructor starts the server, loads the manifest and
 * fills the master with two skins whose periods adjoin; ServiceOn then sets the clock and the
 * tutorial state and builds the service. xUnit makes a new instance for each case, so each has its
 * own server and data folder, but the clock in TimeUtility is static and is reset in Dispose.
 */
namespace Client.Tests.Events;

using System.Reflection;
using Client.Tests.Assets;
using Corvel;
using Varnel.Ostrel;
using Varnel.Ostrel.Events;
using Varnel.Ostrel.Master;
using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Server;
using Varnel.Ostrel.Tutorial;

/// <summary>The built skins, one after the other on days of the test's own.</summary>
public sealed class EventSkinTests : IDisposable
{
    /// <summary>
    /// A day in milliseconds, the unit of the skins' periods and of the server time.
    /// </summary>
    const long Day = 24 * 60 * 60 * 1000;

    readonly string data = Directory.CreateTempSubdirectory("server-").FullName;
    readonly LocalServer server;
    readonly AssetPhone phone;
    readonly UserPrefs prefs;
    readonly EventSkinMasterRepository master = new();

    public EventSkinTests()
    {
        // A constructor can't await, so it blocks here. The server comes first because the phone
        // needs its address.
        server = LocalServer.StartAsync(new ServerOptions { Data = data }).Result;
        phone = new(server.WebAddress + "/assets", AssetHelper.GetPasswordAsync().Result.ToPlainText());
        phone.Await(phone.Assets.LoadManifestAsync());
        prefs = new("password");
        // Winter ends on day 30, when spring begins. Spring has no music of its own, which is why
        // day 40 is dressed yet plays bgm_nestaval.
        EventSkinSetting[] skins = [Skin("winter", 10, 30, "bgm_snow"), Skin("spring", 30, 50, "")];
        master.UpdateMaster(new() { EventSkinSettings = { skins } }, currentTime: 0);

        // The detail with weight 0 has no path and the other has all the weight, so a dressed case
        // must always get the skin's own watering effect.
        static EventSkinSetting Skin(string name, int firstDay, int endDay, string bgm) => new()
        {
            StartTime = firstDay * Day,
            EndTime = endDay * Day,
            PotBgm = bgm,
            TitleImage = $"skins/{name}/title",
            FooterImage = $"skins/{name}/footer",
            Watering = { new EventSkinDetail { Weight = 0 }, new EventSkinDetail { Weight = 1, Path = $"skins/{name}/watering" } },
        };
    }

    /// <summary>
    /// Clients go before the server they use, and the data folder goes last, when the server no
    /// longer needs it.
    /// </summary>
    public void Dispose()
    {
        TimeUtility.Reset();
        prefs.Dispose();
        phone.Dispose();
        Task.Run(async () => await server.DisposeAsync()).Wait();
        Directory.Delete(data, recursive: true);
    }

    EventSkinService ServiceOn(int day, bool inTutorial = false)
    {
        TimeUtility.UpdateServerTime(day * Day);
        // The proxy implements the interface and derives from Progress, so a cast by way of object
        // reaches Completed.
        var tutorial = DispatchProxy.Create<IUserTutorialModel, Progress>();
        ((Progress)(object)tutorial).Completed = !inTutorial;
        return new(phone.Assets, tutorial, master, prefs);
    }

    [Theory]
    [InlineData(20, SceneType.Pot, false, "bgm_snow", true)]
    [InlineData(40, SceneType.Pot, false, "bgm_nestaval", true)]
    [InlineData(60, SceneType.Pot, false, "bgm_nestaval", false)]
    [InlineData(20, SceneType.Pot, true, "bgm_nestaval", false)]
    [InlineData(20, SceneType.PotVisit, false, "bgm_nestaval", false)]
    public void A_skin_is_put_on_at_home_after_the_tutorial(int day, SceneType entered, bool inTutorial, string bgm, bool dressed)
    {
        var skins = ServiceOn(day, inTutorial);

        skins.ChangedScene(entered);

        // The music is asked for PotVisit in each case, yet only an entry into Pot yields
        // bgm_snow: the scene given to ChangedScene decides.
        Assert.Equal(bgm, skins.GetCurrentBgmPath(SceneType.PotVisit));
        Assert.Equal("bgm_lootbox", skins.GetEventBgmPath(SceneType.Shop, (EventBgmType)6));
        Assert.Equal(dressed, phone.Await(skins.GetCurrentFooterSkin()) != null);
        Assert.Null(phone.Await(skins.GetCurrentMainMenuSkin()));
        Assert.Equal(dressed ? "watering" : "wataringEFF", phone.Await(skins.GetCurrentEffect()).Name);
        Assert.Empty(phone.Errors);
    }

    /// <summary>
    /// On day 15 spring is 15 days off and isn't kept; on day 20 it is 10 days off and is. The end
    /// day no longer belongs to a skin, so day 50 gives none.
    /// </summary>
    [Theory]
    [InlineData(15, 29, "snowman")]
    [InlineData(20, 30, "petals")]
    [InlineData(15, 30, null)]
    [InlineData(20, 50, null)]
    public void The_title_wears_what_the_last_login_downloaded(int loginDay, int titleDay, string? part)
    {
        var skins = ServiceOn(loginDay);
        // Both steps are needed: this one notes the skins in the preferences, the next fetches
        // their bundles.
        master.UpdateTitleSkinCache(loginDay * Day, prefs);
        phone.Await(phone.Assets.LoadAssetBundlesAsync(skins.GetCurrentAssetBundleNames()));

        var title = phone.Await(skins.GetCurrentTitleSkin(titleDay * Day));

        // A title without the expected part yields "another skin", and so does, unless it has an
        // "art" node, one that appears where none is expected. Either way the comparison fails
        // with a telling name.
        Assert.Equal(part, title == null ? null : title.Search(part ?? "art")?.Name ?? "another skin");
    }

    public class Progress : DispatchProxy
    {
        public bool Completed { get; set; }

        /// <summary>
        /// Answers each call of the interface with Completed, so it suits only members that return
        /// a bool.
        /// </summary>
        protected override object Invoke(MethodInfo? method, object?[]? arguments) => Completed;
    }
}
