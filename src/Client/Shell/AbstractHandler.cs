namespace Varnel.Ostrel;

using Varnel.Ostrel.Master;

/// <summary>
/// Runs a feature: owns its model, its subscriptions (<c>AddTo(this)</c>), its flows (<c>Forget(Gone)</c>) and the screens that it opens.
/// All of them end when it is disposed.
/// </summary>
public abstract class AbstractHandler : Thing, IDisposable
{
    readonly OwnedScreens screens;

    protected AbstractHandler(IAppHandlers handlers)
    {
        Handlers = handlers;
        screens = new(this);
        Disposable.Create(OnDispose).AddTo(this);
        Disposable.Create(CloseScreens).AddTo(this);
    }

    protected IAppHandlers Handlers { get; }
    protected bool BackKeyIgnore { get => Handlers.BackKeyIgnore; set => Handlers.BackKeyIgnore = value; }
    protected ISceneHandler SceneHandler => Handlers.SceneHandler;
    protected LayerHandler LayerHandler => Handlers.LayerHandler;
    protected INetworkHandler Network => Handlers.Network;
    protected IUserModel UserModel => Handlers.UserModel;
    protected UserPrefs LocalData => Handlers.LocalData;
    protected TemporaryData TemporaryData => Handlers.TemporaryData;
    protected MasterHandler Master => Handlers.Master;
    protected ApplicationService Service => Handlers.Service;

    public void Dispose() => Destroy();

    /// <summary>Runs once, before the handler's screens close and its subscriptions end.</summary>
    protected virtual void OnDispose() { }

    /// <summary>Opens a screen where its <see cref="ScreenAttribute"/> says, or on another layer.</summary>
    protected Task<T> OpenAsync<T>(LayerType? layer = null) where T : AbstractSubLayer =>
        screens.AddAsync(() => LayerHandler.OpenAsync<T>(layer));

    /// <summary>For a class with several templates.</summary>
    protected Task<T> OpenAsync<T>(LayerType layer, SubLayerType key) where T : AbstractSubLayer =>
        screens.AddAsync(() => LayerHandler.AddLayerAsync<T>(layer, key));

    /// <summary>Null if it is open already, as after a second tap.</summary>
    protected async Task<T?> OpenOnceAsync<T>() where T : AbstractSubLayer => LayerHandler.Find<T>() is null ? await OpenAsync<T>() : null;

    /// <inheritdoc cref="PopupLayer.ConfirmAsync"/>
    protected async Task<bool> ConfirmAsync(string title, string body, string yes = "", string no = "", LayerType? layer = null) =>
        await (await OpenAsync<PopupLayer>(layer)).ConfirmAsync(title, body, yes, no);

    /// <inheritdoc cref="PopupLayer.ConfirmLossAsync"/>
    protected async Task<bool> ConfirmLossAsync(string body, string yes, string no, LayerType? layer = null) =>
        await (await OpenAsync<PopupLayer>(layer)).ConfirmLossAsync(body, yes, no);

    /// <summary>
    /// Asks before unsaved work on a screen is dropped, in the same words whether the player visits somebody, closes the window, or goes
    /// back, for which the screen awaits the returned question.
    /// </summary>
    /// <param name="find">Gives null while there is nothing to lose.</param>
    protected Func<Task<bool>> AskBeforeLoss(AbstractSubLayer screen, Func<Loss?> find)
    {
        Service.Unsaved.Hold(() => !screen.IsClosing && find() is not null, MayDropAsync).AddTo(screen);
        return () => MayDropAsync(UnsavedWork.GoBack);

        async Task<bool> MayDropAsync(string toLeave) => find() is not { } loss || await ConfirmLossAsync(
            loss.Question.Replace(UnsavedWork.GoBack, toLeave), loss.Yes, loss.No, toLeave == UnsavedWork.GoBack ? loss.Layer : null);
    }

    /// <inheritdoc cref="PopupLayer.NotifyAsync"/>
    protected async Task NotifyAsync(
        string title, string body, string confirm = "", LayerType? layer = null, PopupFace face = PopupFace.Telling)
    {
        // The player reads why, and needs no second message of what has failed with it.
        if (Handlers.ReturnsToTitle) throw new OperationCanceledException();

        await (await OpenAsync<PopupLayer>(layer)).NotifyAsync(title, body, confirm, face);
    }

    /// <summary>Closes all that the handler has opened, at once. The handler stays usable.</summary>
    protected void CloseScreens() => screens.CloseAll();
}
