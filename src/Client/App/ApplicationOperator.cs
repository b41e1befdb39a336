/*
 * Creates the application's services in the constructor, connects them through observables and
 * static setters, and takes them apart in Dispose. The order of creation matters, since later
 * services receive earlier ones, and Owned records what must be disposed in reverse. UpdateNetwork
 * opens the session with a server, while ResetUserData empties the player's state and restores the
 * stored account. ChangedScene and LoadingScene tidy up around a scene switch, and SchemeAction
 * passes links to the scene they aim at.
 */
namespace Varnel.Ostrel;

using System.Security;
using Corvel.Asset;
using Corvel.Scene;
using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Billing;
using Varnel.Ostrel.Friends;
using Varnel.Ostrel.Master;
using Varnel.Ostrel.Memories;
using Varnel.Ostrel.Room;

/// <summary>Makes every service of the application, owns them and wires them to each other.</summary>
public sealed partial class ApplicationOperator : IApplicationProvider, IDisposable
{
    readonly Node managerObject;
    readonly Action onApplicationQuit;
    readonly UserModel userModel;
    readonly SceneHandler sceneHandler;
    readonly NetworkHandler networkHandler;
    /// <summary>
    /// In order of creation; Dispose goes through it backwards.
    /// </summary>
    readonly List<IDisposable> disposables = [];
    /// <summary>
    /// True from the first complete ReloadAsync until ResetUserData. While it is false, HasPlayer
    /// keeps focus and pause from the scene.
    /// </summary>
    bool applicationReady;

    /// <summary>Held while the cover of a scene switch hides how long a frame takes.</summary>
    IDisposable? hurry;

    public ApplicationOperator(
        Node managerObject, Action onApplicationQuit, Configuration config, string password, SceneHandler<IApplicationProvider> scene,
        LayerHandler.Param layerParam)
    {
        this.managerObject = managerObject;
        this.onApplicationQuit = onApplicationQuit;
        ServerDefine = config.ServerDefine;
        CellSettings = config.CellSettings;
        LocalData = new(password);
        LayerHandler = new(layerParam);
        SceneSwitcher = scene;
        // Master doesn't exist yet, so the tips are passed as a function that reads them when they
        // are needed.
        sceneHandler = new(scene, LayerHandler, () => this, () => Master!.Tips);

        var server = ServerDefine.Default;
        networkHandler = Owned(new NetworkHandler(LayerHandler, RecvGrpcHeader));
        var assetCache = Path.Combine(Files.Cache, "ab");
        Asset = Owned(new AssetHandler(server.AssetServer, server.NginxDomains, new SecureString().Set(password), assetCache));
        Master = new(networkHandler, Asset.LocalMaster, LocalData);
        AwsUploader = new(networkHandler);
        userModel = new(networkHandler, Master, () => sceneHandler.CurrentScene, LocalData, TemporaryData);
        // Needs the network handler, Master and the user model, so it can't come earlier.
        // Notification is still null here, which the method allows for.
        ResetUserData();

        var se = LocalData.GetFloat(LocalSaveKey.VolumeSe, 1);
        var bgm = LocalData.GetFloat(LocalSaveKey.VolumeBgm, 1);
        // Without a volume of its own the voice follows the effects: with effects saved at 0.4 and
        // no voice saved, it is 0.4.
        var voice = LocalData.GetFloat(LocalSaveKey.VolumeVoice, se);
        Sound = Owned(new SoundHandler(managerObject, Asset.Sound, Asset.PotItem, bgm, voice, se, se));
        Service = Owned(new ApplicationService(this, Asset, Sound)
        {
            AllowsDeveloperScenes = config.DefaultSceneType.IsForDevelopers(),
            IsPlayerLoaded = () => applicationReady,
        });
        // Listens to Sound and Service among others, so both must exist by now.
        Subscribe();
        SetStaticMethod(config);
        Owned(Master.Setting.UpdatedObservable.Subscribe(setting => config.IncludeAssets.FriendTagColors.UpdateItemsBy(setting.Friend)));
        InitializeBilling(server);
        // Dispose must remove this handler again, or the event would keep this object and its
        // services alive.
        Loop.Failed += OnUnobservedTaskException;
    }

    public bool BackKeyIgnore
    {
        get;
        set
        {
            // The layers keep their own copy of the flag, so it must be changed through this
            // property. LoadingScene clears it at the start of each load.
            field = value;
            LayerHandler.SetIgnoreBack(value);
        }
    }

    /// <summary>The scenes themselves, for the developer's tools.</summary>
    public SceneHandler<IApplicationProvider> SceneSwitcher { get; }

    public ExternalServerDefine ServerDefine { get; }
    public CellSettings CellSettings { get; }
    public UserPrefs LocalData { get; }
    /// <summary>
    /// Set before the constructor's body runs, which is why the user model can receive it there.
    /// </summary>
    public TemporaryData TemporaryData { get; } = new();
    public LayerHandler LayerHandler { get; }
    public AssetHandler Asset { get; }
    public MasterHandler Master { get; }
    public AwsFileUploader AwsUploader { get; }
    public SoundHandler Sound { get; }
    public ApplicationService Service { get; }
    public ISceneHandler SceneHandler => sceneHandler;
    public INetworkHandler Network => networkHandler;
    public IUserModel UserModel => userModel;
    public NetworkSession? Session => networkHandler.Session;

    public void UpdateProcess() => sceneHandler.CheckSceneTransition();

    /// <summary>Screens have the back key first, then the scene.</summary>
    public void OnBack()
    {
        // The scene gets the key only when no layer has used it, and neither gets it while
        // BackKeyIgnore is set.
        if (!BackKeyIgnore && !LayerHandler.OnBack()) sceneHandler.OnBack();
    }

    public void ApplicationPause(bool pause)
    {
        if (HasPlayer) sceneHandler.ApplicationPause(pause);
    }

    public void ApplicationQuit() => onApplicationQuit();

    public void UpdateNetwork(ExternalServerDefine.Server? server)
    {
        // Null asks for the default server, but only while there is no session; an open one is
        // kept. A server with the current session's name changes nothing either.
        if (server == null && Session != null) return;

        server ??= ServerDefine.Default;
        if (Session != null && networkHandler.CurrentServerName == server.Name) return;

        // Session, billing and asset addresses move to the new server together. The push service
        // is only remembered here, until ReloadNotification uses it.
        networkHandler.CreateSession(server, userModel.AccountEntity, TemporaryData);
        BillingManager.UpdateServer(server);
        pushService = server.PushService;
        Asset.ChangeBaseUrl(server.AssetServer);
        Asset.ChangeNginxDomains(server.NginxDomains);
    }

    /// <summary>Forgets the player's data and reads back who is signed in here.</summary>
    public void ResetUserData()
    {
        // The next ReloadAsync must initialize everything again for whoever is signed in then.
        applicationReady = runningRegularUpdate = false;
        Notification?.EndRemote();
        // Calls under way are cancelled before the data is emptied, so that a late reply doesn't
        // fill it again.
        networkHandler.CancelCalls();
        Master.Clear();
        userModel.Reset();
        var account = userModel.AccountEntity;
        // Ids and both tokens come from the local store, since Reset has just emptied the user
        // model.
        account.UpdateUserId(
            LocalData.GetString(LocalSaveKey.Uid), LocalData.GetUlong(LocalSaveKey.Mid),
            LocalData.GetString(LocalSaveKey.MyCode), LocalData.GetString(LocalSaveKey.EncMyCode));
        account.UpdateAccessToken(LocalData.GetString(LocalSaveKey.AccessToken), LocalData.GetLong(LocalSaveKey.AccessTokenExpireAt));
        account.UpdateRefreshToken(LocalData.GetString(LocalSaveKey.RefreshToken), LocalData.GetLong(LocalSaveKey.RefreshTokenExpireAt));
    }

    public void DeleteUser()
    {
        // Unlike ResetUserData this leaves applicationReady alone, so HasPlayer then hangs on the
        // stored Uid.
        Notification?.EndRemote();
        LocalData.DeleteUser(LocalData.UserKey);
        userModel.Reset();
    }

    public void Dispose()
    {
        // Removed first, so that a failure during the teardown can't open a popup on services that
        // are going away.
        Loop.Failed -= OnUnobservedTaskException;
        userModel.Dispose();
        LocalData.Dispose();
        TemporaryData.Dispose();
        // Subscriptions were added after the services they listen to, so going backwards ends them
        // first. AsEnumerable picks the Reverse that leaves the list as it is, not the list's own,
        // which returns nothing.
        foreach (var one in disposables.AsEnumerable().Reverse()) one.Dispose();
        disposables.Clear();
        BillingManager.Dispose();
        TimeUtility.Reset();
        ForgetStaticMethod();
    }

    /// <summary>
    /// Returns what it records, so that a service can be created, stored and owned in one
    /// expression.
    /// </summary>
    T Owned<T>(T service) where T : IDisposable
    {
        disposables.Add(service);
        return service;
    }

    void Subscribe()
    {
        // Failures of thumbnails are kept apart: they never open a popup here, and only their
        // failed downloads lead to a toast.
        Owned(Asset.ErrorObservable.Where(error => !error.IsOfThumbnail).Subscribe(OnAssetLoadError));
        Owned(Asset.ErrorObservable.Where(error => error is { IsOfThumbnail: true, Error: ErrorType.DownloadError })
            .SubscribeFlow(ReportMissingPicturesAsync));
        Owned(Sound.StopBgmObservable.Subscribe(Asset.UnloadBgmAssetBundle));
        Owned(sceneHandler.ChangedObservable.Subscribe(ChangedScene));
        Owned(sceneHandler.LoadingObservable.Subscribe(LoadingScene));
        Owned(networkHandler.UpdateServerTimeObservable.Subscribe(TimeUtility.UpdateServerTime));
        Owned(networkHandler.ErrorPopupObservable.Subscribe(AddErrorPopup));
        Owned(networkHandler.ForceUpdatePopupObservable.Subscribe(_ => ForceUpdatePopup().Forget()));
        // The server may or may not have carried out a call that got no answer, so the player's
        // data counts as outdated.
        Owned(networkHandler.UnansweredObservable.Subscribe(_ => userModel.MarkOutdated()));
        Owned(Device.PageLost.Subscribe(address => OfferAddressAsync(address).Forget(managerObject.Gone)));
        Owned(Service.SchemeObservable.Subscribe(SchemeAction));
    }

    void InitializeBilling(ExternalServerDefine.Server server)
    {
        // BillingManager is static and gets its handlers here, before it is told the server.
        // Dispose ends it separately, because it isn't in the list.
        BillingManager.Initialize(LayerHandler, networkHandler, userModel.Account.ChangedMidObservable);
        BillingManager.UpdateServer(server);
        // Once the return to the title is certain, errors of purchases aren't shown any more.
        Owned(BillingManager.ErrorMessageObservable.Where(_ => !ReturnsToTitle)
            .Subscribe(error => LayerHandler.AddPurchaseErrorPopup(error.First, error.Second)));
        Owned(BillingManager.UnattendedChargeObservable.Subscribe(_ => ReloadBoughtAsync().Forget(managerObject.Gone)));
    }

    void ChangedScene(SceneType scene)
    {
        // What services have told or explained over the last scene leads nowhere from this one.
        LayerHandler.ForceRemoveLayer(LayerType.Front, SubLayerType.Popup, SubLayerType.WebViewPopup);
        LayerHandler.ClearNativeText();
        Asset.Compress();
        Asset.Clear(false);
        Service.EventSkin.ChangedScene(scene);
    }

    void LoadingScene(bool loading)
    {
        // Runs at both ends of a load: the start silences the sound and frees the back key, the
        // end restarts the sound and closes titleReturn's business.
        if (loading) Sound.StopAll();
        else Sound.Restart();
        if (loading) BackKeyIgnore = false;
        else titleReturn.End();
        Service.LoadingScene(loading);
        // The earlier hold is released first, so two starts in a row don't leave one behind.
        hurry?.Dispose();
        hurry = loading ? Asset.Hurry() : null;
    }

    /// <summary>A link to another scene waits there for it.</summary>
    void SchemeAction(SchemeParameter param)
    {
        // A link without a target scene, or to the one on screen, is handled at once.
        if (param.TargetScene == SceneType.Unknown || param.TargetScene == sceneHandler.CurrentScene)
        {
            sceneHandler.SchemeAction(param.Scheme);
            return;
        }

        // Stored before the load begins, so that the target scene finds it when it comes up.
        TemporaryData.Add(TemporaryKey.SchemeParameter, param.Scheme);
        sceneHandler.LoadScene(param.TargetScene);
    }

    /// <summary>Widgets know the services only by what is set here.</summary>
    void SetStaticMethod(Configuration config)
    {
        // These setters are static and several take methods of Asset, Sound, Master or Service, so
        // the constructor calls this only after creating them. A new delegate that leads to a
        // service needs its counterpart in ForgetStaticMethod.
        ExternalUrl.Set(config.ExternalUrl.GetSettings());
        ExternalUrl.SetTips(Service.Tutorial.ReadTip);
        AvorinCreator.SetManager(Asset, Sound, Master.Personality.CreateConfig);
        AvorinRenderSetting.SetParameter(PotLayouter.LayerName, minOrder: 30, Master.Item.GetItemType);
        PotRenderOrder.SetParameter(PotLayouter.LayerName);
        AnimationSoundEvent.SetPlayer(Sound.PlaySystemSe, Sound.PlayVoice);
        var included = config.IncludeAssets;
        Q7Image.SetLoadIcon(included.LoadIcon);
        Q7Image.SetLoadIconMethod(
            (type, size, id, variant) => Asset.Sprite.LoadIconAsync(type, size, Master.Item.GetAlternativeId(id), variant),
            id => Master.Item.GetCategory(id));
        Q7RawImage.SetLoadTextureMethod(Asset.RawImage.LoadAsync);
        PlayerPlate.SetViewer(UserModel.Account);
        Q7Button.SetPlaySeMethod(Sound.PlaySystemSe);
        Q7Toggle.SetPlaySeMethod(Sound.PlaySystemSe);
        Q7Button.SetDisableMaterial(included.UiDisableMainMaterial, included.UiDisableChildMaterial);
        AbstractSubLayer.SetSoundAction(Sound.PlaySystemSe, Sound.PlayJingle, (mute, types) => Sound.Volume.SetMute(mute, types));
    }

    /// <summary>Widgets may outlive the services.</summary>
    static void ForgetStaticMethod()
    {
        ExternalUrl.SetTips(static (_, _) => { });
        Q7Image.SetLoadIconMethod(static (_, _, _, _) => Observable.Empty<Sprite?>(), static _ => default);
        Q7RawImage.SetLoadTextureMethod(static _ => Observable.Empty<Texture?>());
        PlayerPlate.SetViewer(null);
        AnimationSoundEvent.SetPlayer(playSe: null, playVoice: null);
        Q7Button.SetPlaySeMethod(static _ => { });
        Q7Toggle.SetPlaySeMethod(static _ => { });
        AbstractSubLayer.SetSoundAction(static _ => { }, static _ => { }, static (_, _) => { });
    }
}
