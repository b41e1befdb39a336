/*
 * Opens a fruit book, fills it and answers what the player does in it. The Open methods describe
 * the wanted book in a Book record; OpenBookAsync then fetches what it needs, removes the earlier
 * layers, makes the record current and ties the new layer to the flows for details and filter. The
 * current book, the sorting parameter and the item models are shared state from which
 * UpdateCollection and ShowDetail build fresh rows, so a change of items takes just another call.
 * Requests that lead out of the book leave through the observables or the record's OnSelect.
 */
namespace Varnel.Ostrel.Visit;

using Varnel.Ostrel.Friends;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Presents;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Tutorial;

/// <summary>Runs the fruit book: the player's own, another player's, or another's from which to pick a fruit for them.</summary>
public sealed partial class FruitCollectionHandler(IAppHandlers handlers, AssetHandler assetHandler) : AbstractHandler(handlers)
{
    /// <summary>
    /// Holds the badges and fruit of the other player, and also the fruits already picked in select
    /// mode. The latter are read from here even if the book counts as the player's own.
    /// </summary>
    readonly UserItemModelEntity otherUserItemModel = new();
    readonly Signal<PresentSetting> openPresent = new();
    readonly Signal<string[]> openFriendList = new();
    readonly Signal<string> openNote = new();
    FruitCollectionLayer? collectionLayer;
    FruitCollectionSortingParameter currentSortingParameter = new();
    Book book = new(default, IsMine: true);
    bool isFilterSaved;
    /// <summary>
    /// Lives as long as the book's layer, to which it is added, so it is reached through Live().
    /// </summary>
    BadgeCollectionProcess? tutorialProcess;

    /// <summary>The player wants to give a fruit to the book's owner.</summary>
    public Observable<PresentSetting> OpenPresentObservable => openPresent;

    /// <summary>The trees whose growers the player looks for.</summary>
    public Observable<string[]> OpenFriendListObservable => openFriendList;

    /// <summary>The fruit that the player looks for on the note board.</summary>
    public Observable<string> OpenNoteObservable => openNote;

    public Node? CollectionRoot => collectionLayer.Live()?.Node;
    public bool IsSelectMode => book.OnSelect != null;

    /// <summary>
    /// Fruit may be given away on screens above the book. One that becomes a badge shows after the badge's presentation.
    /// </summary>
    Observable<UserItem> FruitChanges => UserModel.OwnItem.AddSubject.Where(item =>
        Master.Item.GetCategory(item.Id) == ItemCategory.PelorinFruit && LayerHandler.Find<FruitBadgeCreateLayer>() == null);

    bool IsOwnerFriend => Relation.With(book.Owner.FriendMycode).Status.Value == FriendStatus.Friend;

    /// <summary>The own book and those of others each have a stored filter.</summary>
    string FilterKey => book.IsMine.ToString();

    /// <param name="onCloseMainLayer">If another book takes this one's place, it waits for that to close.</param>
    public void OpenSelf(bool isTutorial, Action? onCloseMainLayer = null) =>
        Open(new(default, IsMine: true) { OnClose = onCloseMainLayer, IsTutorial = isTutorial });

    /// <summary>
    /// A profile that turns out to be the player's own opens as their own book, with their own
    /// counts and filter.
    /// </summary>
    public void OpenOther(IProfileData user) => Open(new(new(user), user.Myself));

    /// <param name="selectedItems">What has been picked before, and can't be again.</param>
    /// <param name="onSelectModeSelect">Gets the id of the picked fruit.</param>
    public void OpenOtherSelectMode(ProfileInfo userData, IReadOnlyList<string> selectedItems, Action<string> onSelectModeSelect)
    {
        var user = userData.UserInfo;
        Open(new(new(user), IsMine: user.Mycode == UserModel.Account.Mycode)
        {
            Selected = selectedItems,
            OnSelect = onSelectModeSelect,
        });
    }

    /// <summary>
    /// Clears the callback first, so that tearing down the handler doesn't set off what was meant
    /// to follow a normal close.
    /// </summary>
    protected override void OnDispose() => collectionLayer.Live()?.OnCloseAction(null);

    void Open(Book next)
    {
        // The mission check applies to books marked as the player's own; for others it isn't even
        // evaluated. If it fails, nothing opens.
        if (!next.IsMine || Service.Tutorial.PassMission(QuestTask.OwnBadge)) OpenBookAsync(next).Forget(Gone);
    }

    async Task OpenBookAsync(Book next)
    {
        // The other player's items are fetched before the open book is touched, so a failed call
        // leaves that one as it was.
        if (next.IsMine) await UserModel.Notice.RemoveAsync(NoticeType.FruitCollection).WaitAsync(Gone);
        else await UpdateOtherUserItemModelAsync(next.Owner.FriendMycode).WaitAsync(Gone);

        if (collectionLayer.Live() is { IsClosing: false } open)
        {
            // Suppose book A has a callback and B, without one, replaces it: B takes the callback
            // over and A's layer loses it, so it runs when B closes and not in between. A callback
            // that B brings itself is kept.
            next = next with { OnClose = next.OnClose ?? book.OnClose };
            open.OnCloseAction(null);
        }
        await LayerHandler.RemoveLayerAsync(LayerType.Middle, SubLayerType.FruitCollection, SubLayerType.FruitBadgeDetail);
        // Switched once the old layers are gone, because their handlers read this field. What
        // follows depends on it: FilterKey and IsSelectMode are computed from the current book.
        book = next;
        otherUserItemModel.UpdateSelectedItems(book.Selected);
        var saved = LocalData.GetValue<FruitCollectionSortingParameter>(LocalSaveKey.FruitCollectionSortingParam, FilterKey, null);
        isFilterSaved = saved != null;
        // The tutorial starts from defaults, so a stored filter can't hide the tree it wants to
        // point at. isFilterSaved still tells whether one is stored.
        currentSortingParameter = book.IsTutorial ? new() : saved ?? new();

        var layer = collectionLayer = await OpenAsync<FruitCollectionLayer>();
        layer.OnCloseAction(book.OnClose);
        layer.Setup(book.IsMine, book.Owner.FriendName, IsSelectMode);
        layer.Selected.SubscribeFlow(OpenDetailAsync).AddTo(layer);
        layer.FilterClicked.SubscribeFlow(OpenFilterAsync).AddTo(layer);
        var rows = UpdateCollection(isResetScrollPosition: true);
        // Several item changes in quick succession lead to one redraw, a frame after the last. The
        // scroll position is kept, as the player may be in the middle of the list.
        FruitChanges.DebounceFrame(1).Subscribe(_ => UpdateCollection(isResetScrollPosition: false)).AddTo(layer);

        var ready = book.IsMine ? TemporaryData.Pop(TemporaryKey.LastCanMakeFruit, "") : "";
        // The index counts in the filtered and ordered rows, which is what ScrollTo and the
        // tutorial expect. A fruit that isn't listed gives -1, and the book stays at its top.
        var target = rows.FindIndex(row => row.Tree.FruitId == ready);
        if (target < 0) return;

        layer.ScrollTo(target);
        // The guide leads to making a badge, so it starts only if the target has enough for one.
        if (!book.IsTutorial || !rows[target].CanCreateBadge) return;

        tutorialProcess = new BadgeCollectionProcess(Handlers).AddTo(layer);
        tutorialProcess.Start(target, layer);
    }

    async Task UpdateOtherUserItemModelAsync(string mycode)
    {
        var request = new OtherUserItemListRequest
        {
            MycodeRequest = new() { Mycode = mycode },
            SearchList =
            {
                new UserItemSearch { Category = ItemCategory.Badge },
                new UserItemSearch { Category = ItemCategory.PelorinFruit },
            },
        };
        var reply = await Network.CallAsync(to => new UserItemEntity.UserItemEntityClient(to).OtherUserItemListAsync(request));
        // Cleared first, or items of the player visited before would remain among the new ones.
        otherUserItemModel.Reset();
        otherUserItemModel.UpdateItems(reply.List.SelectMany(list => list.ItemList));
    }

    /// <summary>Shows the rows that pass the filter, and answers them.</summary>
    List<FruitItemData> UpdateCollection(bool isResetScrollPosition)
    {
        // A comparison with null is false, so a tree that is no item drops out here. CheckFilter
        // relies on that when it takes the release date's value.
        var released = Master.Tree.Settings.Where(tree => ReleaseOf(tree) <= TimeUtility.CurrentUtc)
            .Select(tree => RowOf(tree, book.IsMine)).ToList();
        var listed = released.Where(CheckFilter);

        // First what the other still needs, and of that what the player can spare.
        if (IsSelectMode)
        {
            listed = listed.OrderBy(row => row.HasBadge).ThenBy(row => row.LackingFruit == 0)
                .ThenBy(row => UserModel.OwnItem.HavingCount(row.Tree.FruitId) <= 1);
        }
        List<FruitItemData> rows = [.. currentSortingParameter.IsNewOrder ? listed.Reverse() : listed];

        collectionLayer.Live()?.UpdateList(rows, isResetScrollPosition);
        // Both numbers count the released trees, whatever the filter. With 40 released and 12
        // listed the book is marked as filtered; a filter that lets all 40 through leaves no mark.
        collectionLayer.Live()?.UpdateCount(released.Count(row => row.HasBadge), released.Count, isFiltered: rows.Count != released.Count);
        return rows;
    }

    /// <summary>Null for a tree that is no item.</summary>
    DateTime? ReleaseOf(TreeMasterItem tree) =>
        Master.Item.TryGet(tree.TreeId, out var item) ? TimeUtility.ServerTimeToUtcDateTime(item.StartAt) : null;

    /// <summary>
    /// Each call takes a snapshot of the counts, so a row must be built anew after items change.
    /// </summary>
    FruitItemData RowOf(TreeMasterItem tree, bool isMine)
    {
        return new(tree, GetAmount(tree.FruitId), GetAmount(tree.BadgeId), isMine);

        // A negative count is raised to 0, so -1 held shows as none.
        int GetAmount(string itemId) =>
            Math.Max(0, isMine ? UserModel.OwnItem.HavingCount(itemId) : otherUserItemModel.HavingCount(itemId));
    }

    /// <summary>
    /// Takes only rows of released trees: without a release date, reading its value would throw.
    /// </summary>
    bool CheckFilter(FruitItemData row)
    {
        var tree = row.Tree;
        string?[] names =
            [NameOf(tree.TreeId), NameOf(tree.FruitId), NameOf(tree.BadgeId), Master.ItemTheme.GetThemeNameOrDefault(tree.TreeId)];
        return currentSortingParameter.Accepts(row, ReleaseOf(tree)!.Value.ToLocal(), names);
    }

    string NameOf(string itemId) => Master.Item.GetOrDefault(itemId)?.Name ?? "";

    async Task OpenFilterAsync()
    {
        var filter = await OpenAsync<FruitCollectionFilter>();
        // Whether a badge can be created is no choice in another's book, so that toggle is hidden
        // there.
        filter.Setup(currentSortingParameter, hidden: book.IsMine ? [] : [FilterType.BadgeCreatable], isFilterSaved);
        (currentSortingParameter, isFilterSaved) = await filter.ApplyAsync();

        // Not saving deletes what was stored. The chosen filter still holds until a book is opened
        // again, which then starts from defaults.
        if (isFilterSaved) LocalData.SetValue(LocalSaveKey.FruitCollectionSortingParam, FilterKey, currentSortingParameter);
        else LocalData.DeleteKey(LocalSaveKey.FruitCollectionSortingParam, FilterKey);
        UpdateCollection(isResetScrollPosition: true);
    }

    async Task OpenDetailAsync(TreeMasterItem tree)
    {
        var detail = await OpenAsync<FruitBadgeDetail>();
        // Drawn once before the subscriptions, which then redraw it on changes. They are added to
        // the sheet and end with it.
        ShowDetail(tree, detail);

        FruitChanges.Where(item => item.Id == tree.FruitId).Subscribe(_ => ShowDetail(tree, detail)).AddTo(detail);
        // Skip(1) passes over the current status, which has just been drawn.
        if (!book.IsMine) Relation.With(book.Owner.FriendMycode).Status.Skip(1).Subscribe(_ => ShowDetail(tree, detail)).AddTo(detail);
        // The same condition as for OfferBadge in ShowDetail; in the other modes this would bring
        // up buttons that don't belong there.
        if (book.IsMine && !IsSelectMode)
            UserModel.Account.NameInfo.Subscribe(names => detail.OfferBadge(isEquipped: names.BadgeId == tree.BadgeId)).AddTo(detail);

        UserModel.Wishlist.GetWishedProperty(tree.FruitId).Subscribe(detail.SetWish).AddTo(detail);
        detail.WishClicked.Subscribe(_ => UserModel.Wishlist.ToggleWish(tree.FruitId)).AddTo(detail);
        detail.FruitClicked.Subscribe(_ => Service.ItemDetail.Open(tree.FruitId, allowGotoShop: true)).AddTo(detail);
        detail.CreateClicked.SubscribeFlow(() => CreateBadgeAsync(tree, detail)).AddTo(detail);
        detail.ChangeBadgeClicked.SubscribeFlow(() => ChangeBadgeAsync(tree.BadgeId, detail)).AddTo(detail);
        detail.PresentClicked.Subscribe(_ => openPresent.Raise(new(book.Owner, [(tree.FruitId, 1)]))).AddTo(detail);
        detail.SelectClicked.Subscribe(_ => book.OnSelect?.Invoke(tree.FruitId)).AddTo(detail);
        detail.FriendClicked.Subscribe(_ => openFriendList.Raise([tree.TreeId])).AddTo(detail);
        detail.NoteClicked.Subscribe(_ => openNote.Raise(tree.FruitId)).AddTo(detail);
        // Comes last, so the guide meets a sheet that is drawn and answers its buttons.
        tutorialProcess.Live()?.GuideDetail(detail);
    }

    void ShowDetail(TreeMasterItem tree, FruitBadgeDetail detail)
    {
        detail.Setup(NameOf(tree.FruitId), NameOf(tree.BadgeId), RowOf(tree, book.IsMine), RowOf(tree, isMine: true));
        // Select mode is tested first because such a book may also be marked as the player's own,
        // and would otherwise offer the badge.
        if (IsSelectMode) detail.OfferSelection(isSelected: otherUserItemModel.IsItemSelected(tree.FruitId));
        else if (book.IsMine) detail.OfferBadge(isEquipped: UserModel.Account.BadgeId == tree.BadgeId);
        else detail.OfferGift(IsOwnerFriend);
    }

    /// <summary>Whose book is open, and for what.</summary>
    sealed record Book(PresentSettingParams Owner, bool IsMine)
    {
        public IReadOnlyList<string> Selected { get; init; } = [];
        /// <summary>
        /// Its presence is what puts the book in select mode.
        /// </summary>
        public Action<string>? OnSelect { get; init; }
        public Action? OnClose { get; init; }
        public bool IsTutorial { get; init; }
    }
}
