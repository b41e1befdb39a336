/*
 * Moves the app from one server to another and edits the stored ids before the title loads. Open
 * fills the controls, selects the server that the stored user key stands for, and calls
 * UpdateServer, which connects and then copies the ids of that server's user into the inputs. A
 * new choice in the dropdown and a deletion take the same path, so edits that were not saved are
 * overwritten. Start writes the inputs back through SaveAddress and loads the title only if that
 * succeeds. Connect is static, so that a scene without these controls can use it too.
 */
namespace Varnel.Ostrel.Develop;

using System.Globalization;
using Varnel.Ostrel.Tutorial;

/// <summary>Chooses the server, edits the ids that the device keeps for it, and goes to the title. The uid alone signs in.</summary>
public sealed class TestLoginScene : AbstractScene
{
    static readonly string[] TrackingLabels = [":未確定", ":制限", ":拒否", ":許可"];

    [FromTemplate] Dropdown serverSelect = null!, skipStepTutorial = null!;
    [FromTemplate] TextInput inputAddress = null!, assetAddress = null!, manifestRoutes = null!, textAppTracking = null!;
    [FromTemplate] TextInput uidInput = null!, midInput = null!, mycodeInput = null!;
    [FromTemplate] Toggle toggleSecure = null!, userFixedManifest = null!;
    [FromTemplate] Button buttonStart = null!, buttonDelete = null!, buttonAppTracking = null!;
    [FromTemplate] Label buildVersion = null!, clientVersion = null!;

    List<ExternalServerDefine.Server> Servers => Provider.ServerDefine.List;

    /// <summary>
    /// A status outside the four labels adds no text, as ElementAtOrDefault gives null for it: 3
    /// becomes "3:許可", but 7 just "7".
    /// </summary>
    public static string ToTrackingText(int status) => $"{status}{TrackingLabels.ElementAtOrDefault(status)}";

    /// <summary>Each server has its own user in the device's store, and never gets the ids or tokens of another's.</summary>
    public static void Connect(IApplicationProvider app, ExternalServerDefine.Server server)
    {
        if (server != ServerOf(app))
        {
            // ServerOf reads this key back to tell which server is current, so both must agree on
            // it: a server's name, or the fixed key for the default.
            app.LocalData.ChangeUser(server == app.ServerDefine.Default ? UserPrefs.DefaultUserKey : server.Name);
            app.ResetUserData();
        }
        app.UpdateNetwork(server);
    }

    public void UpdateServer(ExternalServerDefine.Server server)
    {
        // Must come before the reads below. LocalData answers for the current user, so reading
        // first would show the ids of the previous server's user.
        Connect(Provider, server);
        inputAddress.Text = server.ApiServer;
        toggleSecure.On = server.UseSecure;
        assetAddress.Text = server.AssetServer;
        uidInput.Text = LocalData.GetString(LocalSaveKey.Uid);
        midInput.Text = $"{LocalData.GetUlong(LocalSaveKey.Mid)}";
        mycodeInput.Text = LocalData.GetString(LocalSaveKey.MyCode);
    }

    /// <summary>False, with nothing stored, if the mid is no number.</summary>
    public bool SaveAddress()
    {
        // Parsed before the first write, so that a bad mid leaves the store and the asset loader
        // as they were. Empty text, "-1" and "12a" fail; "0" passes.
        if (!ulong.TryParse(midInput.Text, CultureInfo.InvariantCulture, out var mid)) return false;

        LocalData.SetString(LocalSaveKey.Uid, uidInput.Text);
        LocalData.SetUlong(LocalSaveKey.Mid, mid);
        LocalData.SetString(LocalSaveKey.MyCode, mycodeInput.Text);
        AssetLoader.ChangeBaseUrl(assetAddress.Text);
        AssetLoader.OverrideRoutesStatus(manifestRoutes.Text, userFixedManifest.On);
        return true;
    }

    public void CheckAppTracking() => AdsHelper.RequestTracking(status => textAppTracking.Text = ToTrackingText(status));

    protected override void Open()
    {
        buildVersion.Text = $"Build Ver: {ApplicationManager.BuildVersion}";
        clientVersion.Text = $"Client Ver: {Device.Version}";
        skipStepTutorial.Options = Enum.GetNames<TutorialStep>();
        manifestRoutes.Text = AssetHelper.AssetBundleManifestRoutesName;

        serverSelect.Options = [.. Servers.Select(server => server.Name)];
        // Set quietly and before the subscription, so that opening fills the inputs once, through
        // the UpdateServer call below.
        serverSelect.Set(Servers.IndexOf(ServerOf(Provider)), quiet: true);
        serverSelect.Changed.Subscribe(index => UpdateServer(Servers[index])).AddTo(this);
        UpdateServer(Servers[serverSelect.Index]);

        buttonDelete.Clicked.Subscribe(_ => Delete()).AddTo(this);
        buttonStart.Clicked.Subscribe(_ => Start()).AddTo(this);
        buttonAppTracking.Clicked.Subscribe(_ => CheckAppTracking()).AddTo(this);
    }

    /// <summary>The default server has all of the game's own users, or a look at this scene would part players from their accounts.</summary>
    static ExternalServerDefine.Server ServerOf(IApplicationProvider app) =>
        app.ServerDefine.List.Find(server => server != app.ServerDefine.Default && server.Name == app.LocalData.UserKey)
        ?? app.ServerDefine.Default;

    void Delete()
    {
        Provider.DeleteUser();
        // The inputs still show the deleted user's ids, so they are read again.
        UpdateServer(Servers[serverSelect.Index]);
    }

    void Start()
    {
        if (SaveAddress()) SceneHandler.LoadScene(SceneType.Title, new SceneLoadParam(Color.White));
    }
}
