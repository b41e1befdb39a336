namespace Varnel.Ostrel.Dressup;

using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Items;

/// <summary>
/// What the editors of outfits and of the room have in common. To try items on, store a <see cref="TryOnData"/> under
/// <see cref="TemporaryKey.TryOnData"/> before loading one.
/// </summary>
public abstract class AbstractEditorScene : AbstractScene
{
    const double Patience = 10;

    /// <summary>True when the tutorial has led here.</summary>
    public const string FromTutorialArgument = "fromtutorial";

    protected const string OutOfStock = "所持数が足りません", PartlyOutOfStock = "所持数が足りないアイテムは反映できませんでした";

    protected bool tutorialMode;

    /// <summary>Its reply may have been lost, so nobody knows what the server has.</summary>
    protected bool lastSaveFailed;

    readonly OneAtATime changes = new();

    /// <summary>The buttons whose flow is running. They take no second tap.</summary>
    readonly HashSet<object> runningActions = [];

    /// <summary>From then on, another click on the window's close button ends the program at once.</summary>
    double patienceEnds;

    /// <summary>Whether the work differs from what was saved.</summary>
    protected abstract bool IsChanged { get; }

    protected bool updateTaskRunning => changes.IsBusy;

    protected bool NeedsSaving => lastSaveFailed || IsChanged;

    /// <summary>Starts a button's flow, unless it is still running.</summary>
    protected void Run(object action, Func<Task> flow)
    {
        if (runningActions.Add(action)) RunAsync().Forget(Left);

        async Task RunAsync()
        {
            using var running = Disposable.Create(() => runningActions.Remove(action));
            await flow();
        }
    }

    /// <summary>Changes go one step at a time. One that is asked for meanwhile never starts.</summary>
    protected Task UpdateTaskAsync(Func<Task> change) => changes.TryAsync(() => change().WaitAsync(Left));

    /// <summary>Whoever saves or leaves sees the work after the running change.</summary>
    protected async Task WhenIdleAsync()
    {
        if (updateTaskRunning) await Wait.Until(() => !updateTaskRunning, Left);
    }

    /// <summary>Has the player save or drop any changes. False if the player stays, by choice or because the save has failed.</summary>
    protected async Task<bool> SettleChangesAsync<T>(Func<Task<bool>> saveAsync) where T : DressupConfirmPopup
    {
        await WhenIdleAsync();
        if (!NeedsSaving) return true;

        var popup = await OpenAsync<T>();
        patienceEnds = double.MaxValue;
        var answer = await popup.AskAsync();
        patienceEnds = Time.Real + Patience;
        return answer is { } saves && (!saves || await saveAsync());
    }

    /// <summary>
    /// Closing the window asks like leaving the editor. Further clicks hurry neither the player's answer nor the save, but end the
    /// program if that takes too long.
    /// </summary>
    protected IDisposable AskBeforeClosing(Func<Task<bool>> settleChangesAsync)
    {
        var isAsking = false;
        return Device.CloseRequested.Subscribe(_ =>
        {
            if (!isAsking) AskAsync().Forget(Left);
            else if (Time.Real > patienceEnds) ApplicationQuit();
        });

        async Task AskAsync()
        {
            isAsking = true;
            using var asking = Disposable.Create(() => isAsking = false);
            patienceEnds = double.MaxValue;
            if (!await Service.Unsaved.MayLeaveAsync(UnsavedWork.Quit)) return;

            patienceEnds = Time.Real + Patience;
            if (await settleChangesAsync()) ApplicationQuit();
        }
    }

    /// <summary>The connecting indicator covers the screen until the work has ended, in whatever way.</summary>
    protected async Task<T> WhileConnectingAsync<T>(Func<Task<T>> work)
    {
        using var indicator = await LayerHandler.HoldLoadingAsync();
        return await work().WaitAsync(Left);
    }

    /// <summary>Gives a new model the filters that the player has saved, and what is to be tried on.</summary>
    protected void SetupLists<T>(EditorItemModel<T> model, FilterUsingScene items, FilterUsingScene themes) where T : IDisplayItem
    {
        model.SortingParam = Service.Sorting.GetSavedParameter(items, model.SortingParam);
        model.ThemeSortingParam = Service.Sorting.GetSavedParameter(themes, model.ThemeSortingParam);
        if (TemporaryData.Pop<TryOnData>(TemporaryKey.TryOnData) is not { } tryOn) return;

        SetSchemeParameter(tryOn.OnBackScheme);
        model.SetTryOnData(tryOn);
    }

    protected void OpenFilter<T>(EditorItemModel<T> model, bool showsThemes, Action onChanged) where T : IDisplayItem =>
        Service.Sorting.OpenSortingWithThemes(showsThemes, model.SortingParam, model.ThemeSortingParam, (items, themes) =>
        {
            (model.SortingParam, model.ThemeSortingParam) = (items, themes);
            onChanged();
        });

    protected async Task<int> CountThemesAsync<T>(EditorItemModel<T> model) where T : IDisplayItem =>
        model.TryTurnThemes(model.ThemeSortingParam)
            ?? await WhileConnectingAsync(() => model.GetThemeDisplayItemsCountExceptCloakItem(model.ThemeSortingParam));

    /// <param name="height">Of what lies below the switch.</param>
    protected async Task ShowToggleFavoriteItemAsync(string id, ReadOnlyReactiveProperty<float> height, Action onChange)
    {
        var open = LayerHandler.Find<ToggleFavoriteItemLayer>();
        var toggle = open ?? await OpenAsync<ToggleFavoriteItemLayer>();
        toggle.Follow(UserModel.Wishlist, id, onChange);
        if (open == null) toggle.Setup(height);
    }

    protected void CloseFavoriteToggle() => LayerHandler.ForceRemoveLayer(LayerType.Middle, SubLayerType.ToggleFavoriteItemLayer);

    protected void Toast(string message, ToastType type = ToastType.None) => Service.Header.AddToast(type, message, ToastTag.ChangedCoord);
}
