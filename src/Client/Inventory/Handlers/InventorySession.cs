namespace Varnel.Ostrel.Inventory;

using Varnel.Ostrel.Items;
using Varnel.Ostrel.Presents;
using Varnel.Ostrel.Proto;

/// <summary>One opening of the inventory: its modes, and the ways from it to the cloak and to recycling.</summary>
sealed partial class InventorySession(IAppHandlers handlers, InventoryModel model)
    : AbstractInventoryHandler<InventoryLayer>(handlers, model)
{
    InventoryCloakHandler? cloakHandler;
    RecycleHandler? recycleHandler;

    /// <summary>Receives a gift request or a single selection.</summary>
    public Action<PresentSettingParams, List<string>>? OnRequestPresent { get; init; }

    /// <summary>Receives the applied selection, or null when the player has discarded it.</summary>
    public Action<List<SelectItemData>?>? OnContinuousSelect { get; init; }
    public FleaMarketListing? Listing { get; init; }
    public Action? OnClosed { get; init; }

    /// <summary>Marks the wish tab until it is visited.</summary>
    public bool IsBadge { get; init; }

    public bool IsOpen => Layer.Live() != null;

    protected override Loss? Loss => Model.Mode switch
    {
        Mode.SELECT_DESIRE => Model.Selection.IsChangedSelection(isCompareOrder: false)
            ? LossOf("登録は完了していません\nこのまま戻ると\n登録内容は破棄されます", "登録を続ける")
            : null,
        Mode.RECYCLE when Model.RecycleItems.Count > 0 =>
            LossOf("リサイクルは完了していません\nこのまま戻ると\n編集内容は破棄されます", "編集を続ける"),
        _ => HasPicked ? LossOf("選択したアイテムがあります\nこのまま戻ると編集内容は\n破棄されます", "編集を続ける") : null,
    };

    /// <summary>For the screen that has asked for a selection.</summary>
    bool HasPicked => Model.IsContinuousSelect && Model.Selection.IsChangedSelection(isCompareOrder: true);

    public static FilterUsingScene GetFilterUsingScene(Mode mode, bool isMyInventory) =>
        mode == Mode.RECYCLE ? FilterUsingScene.Recycle : isMyInventory ? FilterUsingScene.MyInventory : FilterUsingScene.OthersInventory;

    public static FilterUsingScene GetFilterUsingThemeScene(Mode mode) =>
        mode == Mode.RECYCLE ? FilterUsingScene.RecycleTheme : FilterUsingScene.MyInventoryTheme;

    /// <param name="force">The screen goes without a motion.</param>
    public void Close(bool force)
    {
        if (Layer.Live() is { } layer) layer.Close(force);
        else Dispose();
    }

    public void UpdateList() => ListHandler?.UpdateList();

    public void UpdateListElement() => ListHandler?.UpdateListElement();

    public void DisableTabs(InventoryCategory[] categories) => FooterHandler?.DisableTabs(categories);

    public void ClearSelectItem()
    {
        Model.Selection.ResetSelectionList();
        ListHandler?.UpdateListElement();
    }

    /// <summary>The player sees the wishes, and so which of them have come true.</summary>
    public void RemoveMainCategoryNoticeBadge()
    {
        if (Model is not { IsMyInventory: true, CurrentMainCategory: MainCategory.WISH, Mode: Mode.NORMAL or Mode.MULTI_SELECT }) return;

        Layer.MainCategory!.SetBadge(isBadge: false);
        UserModel.Notice.RemoveAsync(NoticeType.WishGet).Forget(Gone);
    }

    /// <summary>Lasts until the inventory closes.</summary>
    public void EnterRecycleMode()
    {
        if (Model.Mode == Mode.RECYCLE) return;

        Model.ResetContinuousSelect();
        Service.Tutorial.OpenHowto(TutorialFlag.OpenItemRecycle);
        Model.ResetAllCategoryList();
        Model.Mode = Mode.RECYCLE;
        Model.SortingParam = Service.Sorting.GetSavedParameter(GetFilterUsingScene(Model.Mode, Model.IsMyInventory), defaultValue: null);
        Model.CurrentThemeSortingParam = Service.Sorting.GetSavedParameter(GetFilterUsingThemeScene(Model.Mode), defaultValue: null);
        ShowAsync().Forget(Gone);
    }

    protected override async Task PrepareAsync()
    {
        if (!Model.IsMyInventory)
        {
            var request = new ItemListRequest { Mycode = Model.Profile!.UserInfo.Mycode };
            Model.SetCacheOthersList(await Network.CallAsync(to => new WishList.WishListClient(to).WishAndDoubleListAsync(request)));
        }
        // The gift screen opens the inventory over itself while an earlier one may lie below. That one gives way, and ends its session.
        Gone.ThrowIfCancellationRequested();
        LayerHandler.ForceRemoveLayer(LayerType.Middle, SubLayerType.InventoryLayer);
    }

    protected override void OnOpened()
    {
        Layer.Setup(Model, UserModel);
        Layer.OnCloseAction(OnClosed);
        Layer.CloakClicked.SubscribeFlow(OpenCloakAsync).AddTo(this);
        Layer.RecycleClicked.SubscribeFlow(OpenRecycleAsync).AddTo(this);
        Layer.RegisterClicked.SubscribeFlow(RegisterDesireAsync).AddTo(this);
        Layer.ApplyClicked.Subscribe(_ => OnContinuousSelect?.Invoke([.. Model.Selection.SelectItems])).AddTo(this);
        // Items go back when the server refuses to move them into the cloak or out of it, which is closed by then.
        UserModel.OwnItem.CloakItemCount.Skip(1).Subscribe(_ => ListHandler.UpdateListAsync(fromTop: false).Forget(Gone)).AddTo(this);
        // A desired item that becomes a plain wish moves to the other section.
        UserModel.Wishlist.DesireListCount.Skip(1).Subscribe(_ => ListHandler.UpdateListElement()).AddTo(this);
        // Screens that lie above this one may send gifts and add wishes.
        UserModel.OwnItem.AddSubject.DebounceFrame(1).Subscribe(_ => ListHandler.UpdateListAsync(fromTop: false).Forget(Gone)).AddTo(this);
        UserModel.Wishlist.UpdateWishObservable.Subscribe(_ => ListHandler.AddNewWishes()).AddTo(this);

        Layer.MainCategory!.SetBadge(IsBadge && Model.CurrentMainCategory != MainCategory.WISH);
        FooterHandler.Changed.Subscribe(_ => RemoveMainCategoryNoticeBadge()).AddTo(this);
    }

    protected override async Task GoBackAsync()
    {
        if (Model.Mode == Mode.SELECT_DESIRE) await LeaveSelectDesireAsync();
        else if (HasPicked) OnContinuousSelect?.Invoke(null);
        else Close(force: Model.Mode == Mode.RECYCLE ? Model.RecycleItems.Count == 0 : Model.IsContinuousSelect);
    }

    protected override void OnDispose()
    {
        cloakHandler?.Dispose();
        recycleHandler?.Dispose();
        // One that was refused must leave the marks of the inventory below alone.
        if (Model.Mode == Mode.SELECT_DESIRE) UserModel.Wishlist.UndoWishPropertyTable();
    }

    async Task OpenRecycleAsync()
    {
        bool sold;
        using (recycleHandler = new(Handlers, Model)) sold = await recycleHandler.OpenRecycleLayerAsync();
        if (sold) Model.ClearRecycleItem();
        await ListHandler.UpdateListAsync();
    }

    async Task OpenCloakAsync()
    {
        var putsIn = Model.CurrentMainCategory != MainCategory.CLOAK;
        var limit = UserModel.Account.MaxCount.CloakItem.CurrentValue;
        var inside = UserModel.OwnItem.CloakItems.Select(item => new SelectItemData(item.Id)).ToList();
        if (putsIn && inside.Count >= limit)
        {
            Service.Header.AddToast(InventoryCloakHandler.FullMessage(limit));
            return;
        }

        var cloak = new InventoryModel(Master, UserModel, Service.Sorting)
        {
            Mode = putsIn ? Mode.CLOAK_IN : Mode.CLOAK_OUT,
            IsContinuousSelect = true,
            // What is inside already counts against the limit.
            Selection = new(limit, defaultItems: putsIn ? inside : null),
        };
        cloak.TakeViewOf(Model);
        cloakHandler = new(Handlers, cloak);
        cloakHandler.Closed.Subscribe(_ =>
        {
            Model.TakeViewOf(cloak);
            ShowAsync().Forget(Gone);
        }).AddTo(cloakHandler);
        await cloakHandler.StartAsync();
    }
}
