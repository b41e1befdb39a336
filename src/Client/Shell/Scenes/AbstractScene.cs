namespace Varnel.Ostrel;

using System.Diagnostics;
using Corvel.Scene;
using Varnel.Ostrel.Master;
using Varnel.Ostrel.Memories;
using Varnel.Ostrel.Room;
using Varnel.Ostrel.Settings;

/// <summary>Stands on the root of each of the game's scenes.</summary>
public abstract class AbstractScene : AbstractScene<IApplicationProvider>
{
    /// <summary>Owns all that one stay builds, subscribes and starts. The scene outlives it when it is loaded anew.</summary>
    protected Node? stay;

    IApplicationProvider provider = null!;

    OwnedScreens Screens => field ??= new(this);

    protected TimeLogger Logger { get; private set; } = null!;

    /// <summary>What the previous scene, or a link, wants to see done here.</summary>
    protected string SchemeParameter { get; private set; } = "";

    /// <summary>Fires when the player leaves. Every flow waits with it.</summary>
    protected CancellationToken Left => stay?.Gone ?? new(canceled: true);

    protected IAppHandlers AppHandlers => provider;
    protected IApplicationProvider Provider => provider;
    protected bool BackKeyIgnore { get => provider.BackKeyIgnore; set => provider.BackKeyIgnore = value; }
    protected ISceneHandler SceneHandler => provider.SceneHandler;
    protected LayerHandler LayerHandler => provider.LayerHandler;
    protected INetworkHandler Network => provider.Network;
    protected IUserModel UserModel => provider.UserModel;
    protected UserPrefs LocalData => provider.LocalData;
    protected TemporaryData TemporaryData => provider.TemporaryData;
    protected MasterHandler Master => provider.Master;
    protected ApplicationService Service => provider.Service;
    protected AssetHandler AssetLoader => provider.Asset;
    protected SoundHandler SoundHandler => provider.Sound;
    protected AwsFileUploader AwsUploader => provider.AwsUploader;
    protected CellSettings CellSettings => provider.CellSettings;
    protected NotificationHandler? Notification => provider.Notification;

    /// <summary>The developer's menu is open: the scene may add rows of its own, which go when it is left.</summary>
    public virtual void OpenDebugDialog(Develop.DebugDialog dialog) { }

    /// <summary>The scene has been left while the developer's menu exists.</summary>
    public virtual void DebugUnload() { }

    protected override void SetParameter(Stopwatch sw, IApplicationProvider param)
    {
        provider = param;
        Logger = new(sw);
        SchemeParameter = TemporaryData.Pop(TemporaryKey.SchemeParameter, "");
    }

    /// <summary>Closes the screens that the scene has opened.</summary>
    protected override Task Unload()
    {
        Screens.CloseAll();
        return base.Unload();
    }

    /// <summary>Opens a screen where its <see cref="ScreenAttribute"/> says, or on another layer.</summary>
    protected Task<T> OpenAsync<T>(LayerType? layer = null) where T : AbstractSubLayer =>
        Screens.AddAsync(() => LayerHandler.OpenAsync<T>(layer));

    /// <summary>For a class with several templates.</summary>
    protected Task<T> OpenAsync<T>(LayerType layer, SubLayerType key) where T : AbstractSubLayer =>
        Screens.AddAsync(() => LayerHandler.AddLayerAsync<T>(layer, key));

    /// <inheritdoc cref="PopupLayer.ConfirmAsync"/>
    protected async Task<bool> ConfirmAsync(string title, string body, string yes = "", string no = "", LayerType? layer = null) =>
        await (await OpenAsync<PopupLayer>(layer)).ConfirmAsync(title, body, yes, no);

    /// <inheritdoc cref="PopupLayer.ConfirmLossAsync"/>
    protected async Task<bool> ConfirmLossAsync(string body, string yes, string no, LayerType? layer = null) =>
        await (await OpenAsync<PopupLayer>(layer)).ConfirmLossAsync(body, yes, no);

    /// <inheritdoc cref="PopupLayer.OfferAsync"/>
    protected async Task<bool> OfferAsync(string body, string confirm) =>
        await (await OpenAsync<PopupLayer>()).OfferAsync(body, confirm);

    /// <inheritdoc cref="PopupLayer.NotifyAsync"/>
    protected async Task NotifyAsync(
        string title, string body, string confirm = "", LayerType? layer = null, PopupFace face = PopupFace.Telling) =>
        await (await OpenAsync<PopupLayer>(layer)).NotifyAsync(title, body, confirm, face);

    /// <summary>Tells the next scene what to do.</summary>
    protected void SetSchemeParameter(string param) => TemporaryData.Add(TemporaryKey.SchemeParameter, param);

    /// <summary>Downloads what is still missing to show these items.</summary>
    protected Task ItemAssetsDownloadRequest(IEnumerable<string> itemIds) => Service.LocalAsset.DownloadItemAssetAsync(itemIds.Distinct());

    /// <summary>Closing the window asks first while it would lose looks of which the server knows nothing.</summary>
    protected IDisposable WarnBeforeClosing(Func<bool> areLooksAtStake) => Device.CloseRequested.SubscribeFlow(async () =>
    {
        const string question = "ペロリンの見た目が\nまだ決まっていません。\nこのまま終了すると\nはじめから選び直しになります。";
        if (!areLooksAtStake() || await ConfirmLossAsync(question, "終了する", "つづける")) ApplicationQuit();
    });

    protected void ApplicationQuit() => provider.ApplicationQuit();

    protected Task<Exception?> ReloadAsync(bool reloadAsset) => provider.ReloadAsync(reloadAsset);

    protected Task OpenConnectingLayer() => LayerHandler.OpenLoadingAsync();

    protected void CloseConnectingLayer() => LayerHandler.CloseLoading();
}
