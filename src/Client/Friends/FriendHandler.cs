namespace Varnel.Ostrel.Friends;

using Varnel.Ostrel.Proto;

/// <summary>
/// Runs the list, search and tag screens. They share one model, so only the one in front is refreshed,
/// and one that comes to the front again is loaded anew.
/// </summary>
public sealed partial class FriendHandler : AbstractHandler
{
    /// <summary>A list with fewer rows may be too short to pull, so it fetches the next page by itself.</summary>
    const int FewRows = 10;
    const float PurseX = 24;

    /// <summary>Their rows tell what can still be done today: at a tree, at a stall, or with a yell.</summary>
    static readonly FriendListType[] ListsOfTheDay =
    [
        FriendListType.Friend, FriendListType.Tree, FriendListType.Visitor, FriendListType.FleaMarket, FriendListType.SendVozi,
        FriendListType.ReciveVozi,
    ];

    readonly FriendModel model;
    readonly FriendTagModel tagModel;
    readonly YellModel yellModel;
    readonly Action<FriendActionType, LayoutData> action;
    readonly Signal<Unit> randomVisit, openedList = new(), bulkRecvYell = new();
    readonly Signal<string> openNote = new();
    FriendListLayer? listLayer;
    FriendSearchLayer? searchLayer;
    GlobalHeader? header;
    Action<FriendUserInfo>? onSelectFriend;

    /// <param name="action">Gets the rows' actions, but for picking and marking.</param>
    /// <param name="randomVisit">Raised by the button of an empty list.</param>
    public FriendHandler(
        FriendModel model, FriendTagModel tagModel, YellModel yellModel, IAppHandlers handlers, Action<FriendActionType, LayoutData> action,
        Signal<Unit> randomVisit) : base(handlers)
    {
        this.model = model;
        this.tagModel = tagModel;
        this.yellModel = yellModel;
        this.action = action;
        this.randomVisit = randomVisit;
        model.RefreshListObservable.Subscribe(_ => RefreshList()).AddTo(this);
        var newDay = TimeUtility.GetNewDayObservable().Where(_ => ListsOfTheDay.Contains(model.CurrentListType));
        model.OutdatedObservable.Merge(newDay).Where(_ => Front != null).Subscribe(_ => RenewListAsync().Forget(Gone)).AddTo(this);
    }

    public Observable<Unit> OpenedListObservable => openedList;
    public Observable<Unit> BulkRecvYellObservable => bulkRecvYell;

    /// <summary>The fruit whose notes the list of a tree asks for.</summary>
    public Observable<string> OpenNoteObservable => openNote;

    public IReadOnlyList<Reward> GetReceiveInvitationRewards => model.ReceiveInvitationRewards;
    public long GetReceiveInvitationLimit => model.ReceiveLimit;
    public Node? FriendListTransform => listLayer?.Node;

    AbstractFriendListLayer? Front =>
        new AbstractFriendListLayer?[] { listLayer, tagEditLayer, searchLayer }.MaxBy(layer => layer?.Node.Index ?? -1);

    public void Open(FriendListType type) =>
        (type is FriendListType.Search or FriendListType.ProfileSearch ? OpenSearchAsync(type) : OpenListAsync(type)).Forget(Gone);

    /// <summary>Lists the friends who grow one of the trees.</summary>
    public void Open(string[] treeIds) => OpenTreeListAsync(treeIds).Forget(Gone);

    /// <summary>Lets the player pick a friend, from a row or from a profile, until the list closes.</summary>
    public void OpenSelect(Action<FriendUserInfo> onSelect)
    {
        onSelectFriend = onSelect;
        Open(FriendListType.FriendSelect);
    }

    public void Close() => listLayer?.Close();

    /// <summary>Nobody waits for a friend any more.</summary>
    public void CloseSelect()
    {
        if (onSelectFriend != null) Close();
    }

    /// <summary>False when nobody waits for a friend to be picked.</summary>
    public bool SelectedUser(FriendUserInfo user)
    {
        if (onSelectFriend is not { } pick) return false;
        pick(user);
        return true;
    }

    public bool SelectedUser(IProfileData profile) => SelectedUser(new FriendUserInfo(profile));

    public void RefreshList()
    {
        if (model.IsLoading || Front is not { } front || front.CurrentType != model.CurrentListType) return;
        ShowInPlace();
        if (model is { HasMore: true, CurrentDataCount: < FewRows }) MoreLoadListAsync().Forget(Gone);
    }

    /// <summary>Switches the button that collects all yells.</summary>
    public void UpdateYellStatus() =>
        listLayer?.UpdateYellStatus(yellModel.RecvLimit.CurrentValue > 0 && (model.CanReceiveYell() || model.HasMore));

    /// <summary>After a purchase, which may let the player send more yells.</summary>
    public void RenewYells()
    {
        if (model.CurrentListType is FriendListType.SendVozi or FriendListType.ReciveVozi && Front != null) RenewListAsync().Forget(Gone);
    }

    protected override void OnDispose()
    {
        model.ClearInvitation();
        DropList();
        searchLayer = null;
        tagEditLayer = null;
    }

    async Task OpenListAsync(FriendListType type)
    {
        if (type is FriendListType.CompleteInvite or FriendListType.Inviting or FriendListType.Inviter) model.ClearInvitation();
        model.Clear();
        if (listLayer == null) model.ResetFilterTemporaryCache();
        await model.LoadListAsync(type);
        if (IsGivenUp()) return;

        var search = searchLayer;
        searchLayer = null;
        await ShowListAsync();
        search?.GiveWay(listLayer!);
        if (type is FriendListType.Friend or FriendListType.Applying or FriendListType.Accepting)
            UserEventTracker.TrackEvent(UserEvent.OpenFriendList);
        openedList.Raise(Unit.Default);
    }

    async Task OpenTreeListAsync(string[] treeIds)
    {
        model.Clear();
        await model.LoadListAsync(treeIds);
        if (IsGivenUp()) return;

        await ShowListAsync();
    }

    async Task ShowListAsync()
    {
        var layer = await OpenAsync<FriendListLayer>();
        if (layer != listLayer) Wire(listLayer = layer);
        SetupFront();
        header.Live()?.MoveFront();
    }

    void Wire(FriendListLayer layer)
    {
        WireList(layer);
        layer.ProfileSearchObservable.SubscribeFlow(() => OpenSearchAsync(FriendListType.ProfileSearch)).AddTo(layer);
        layer.RandomVisitObservable.Subscribe(randomVisit.Raise).AddTo(layer);
        layer.SortOrderObservable.Merge(layer.TreeFilterClickObservable).SubscribeFlow(OpenFriendSortingLayerAsync).AddTo(layer);
        layer.SearchTextObservable.Subscribe(UpdateSearchText).AddTo(layer);
        layer.BulkRecvYellObservable.Subscribe(bulkRecvYell.Raise).AddTo(layer);
        layer.AutoLockDownObservable.SubscribeFlow(OpenAutoLockDownPopupAsync).AddTo(layer);
        layer.OpenNoteObservable.Subscribe(_ => openNote.Raise(Master.Tree.GetOrDefault(model.GetTreeId() ?? "")?.FruitId ?? ""))
            .AddTo(layer);
        layer.Closing.Where(_ => layer == listLayer).Subscribe(_ =>
        {
            model.ResetFilterTemporaryCache();
            DropList();
            ReturnToFront();
        }).AddTo(layer);
    }

    void WireList(AbstractFriendListLayer layer)
    {
        layer.ChangeCategoryObservable.Subscribe(ChangeCategory).AddTo(layer);
        layer.MoreLoadObservable.SubscribeFlow(MoreLoadListAsync).AddTo(layer);
        layer.ReloadObservable.Subscribe(_ => ChangeCategory(model.CurrentListType)).AddTo(layer);
    }

    /// <summary>Forgets the list screen, whose closing then does nothing more.</summary>
    void DropList()
    {
        onSelectFriend = null;
        listLayer = null;
        CloseContentHeader();
    }

    void ChangeCategory(FriendListType type) => ChangeCategoryAsync(type).Forget(Gone);

    /// <summary>
    /// Without its first rows a list closes, so that it can be opened again. The tag editor stays for the sake of its edits, and so does
    /// a list with a search text; they offer to load the rows once more.
    /// </summary>
    async Task ChangeCategoryAsync(FriendListType type)
    {
        await model.LoadListAsync(type, loadFilterCache: false);
        ShowFromTop();
    }

    void ShowFromTop()
    {
        var isEdited = Front is FriendTagEditLayer || model.SearchText != "";
        if (model.IsMissing && !isEdited) Front?.Close();
        else SetupFront();
    }

    /// <summary>Loads as many rows as there were. The list stays where it is.</summary>
    async Task RenewListAsync()
    {
        var count = model.CurrentDataCount;
        await model.LoadListAsync(model.CurrentListType, offset: 0, limit: count, loadFilterCache: false);
        if (count == 0 || model.IsMissing) ShowFromTop();
        else ShowInPlace();
    }

    /// <summary>A list that can't be had doesn't open. The one in front, which has lost its rows to it, gets them back.</summary>
    bool IsGivenUp()
    {
        if (!model.IsMissing) return false;

        // Else the next profile's gift button would answer a choice that was never offered.
        if (listLayer is not { CurrentType: FriendListType.FriendSelect }) onSelectFriend = null;
        ReturnToFront();
        return true;
    }

    void UpdateSearchText(string text)
    {
        model.SearchText = text;
        ChangeCategory(model.CurrentListType);
    }

    /// <summary>Shows the model's list on the screen that it belongs to.</summary>
    void SetupFront()
    {
        switch (model.CurrentListType)
        {
            case FriendListType.FriendTagFilter or FriendListType.FriendTagAll:
                SetupTagEditor();
                break;
            case FriendListType.Search or FriendListType.ProfileSearch:
                searchLayer?.Setup(model, SelectedAction);
                break;
            default:
                listLayer?.Setup(model, yellModel, SelectedAction, IsReleaseQuenletMasterProgress, UserModel.Account);
                UpdateYellStatus();
                break;
        }

        if (ShowsReceivedYells) OpenContentHeaderAsync().Forget(Gone);
        else CloseContentHeader();
    }

    async Task MoreLoadListAsync()
    {
        if (model.IsLoading || !model.HasMore) return;
        await model.ReloadListAsync();
        ShowInPlace();
    }

    void ShowInPlace()
    {
        if (editTagParam != null) model.UpdateTagSelect(editTagParam.ChangeList);
        UpdateYellStatus();
        Front?.UpdateList(model.CurrentDataCount);
    }

    /// <summary>One of the three screens has closed.</summary>
    void ReturnToFront()
    {
        if (Front is not { } front)
        {
            if (!model.IsFilterSaved) model.ResetFilter();
            return;
        }

        // Another list has had the model. What was marked before is still pending.
        if (front == tagEditLayer) model.FilterTag = editTagParam!.Target;
        ChangeCategory(front.CurrentType);
    }

    void SelectedAction(int index, FriendActionType type)
    {
        if (model.GetData(index) is not { } row) return;
        if (type == FriendActionType.TagSelect) SelectedTag(row);
        else if (type == FriendActionType.FriendSelect) SelectedUser(row.User);
        else action(type, row);
    }

    bool IsReleaseQuenletMasterProgress() => UserModel.Tutorial.IsReleaseQuenletMasterProgress(QuestTask.FriendRequest);

    bool ShowsReceivedYells => listLayer != null && model.CurrentListType == FriendListType.ReciveVozi;

    /// <summary>Shows the balance that the yells add to.</summary>
    async Task OpenContentHeaderAsync()
    {
        if (header.Live() != null) return;

        header = await Service.Header.GetContentsHeaderAsync();
        header.ShowTab(GlobalHeader.SHOWTYPE.Vozi);
        // The right corner is the cross's.
        header.VoziTab.Box.Shift = header.VoziTab.Box.Shift with { X = PurseX };
        header.VoziTab.ShowButton(true);
        if (!ShowsReceivedYells) CloseContentHeader();
    }

    void CloseContentHeader()
    {
        if (header != null) Service.Header.ReleaseHeader(header, force: true);
        header = null;
    }
}
