/*
 * Shows one kind of player list at a time and passes the player's taps on as observables. Setup
 * takes the list type from the model, finds the page description for it, and switches title,
 * header, buttons, sort bar and counter to suit before it hands the model on to ShowList. The
 * counter's labels stay bound to the model's numbers until the next Setup, while the receive
 * button and the lock-down toggle can also be changed on their own.
 */
namespace Varnel.Ostrel.Friends;

/// <summary>The page of all lists of players but search and tags.</summary>
[Screen(SubLayerType.FriendListLayer, LayerType.Middle, LayerStyle.Page)]
public sealed class FriendListLayer : AbstractFriendListLayer
{
    [FromTemplate] Image bg = null!;
    [FromTemplate] Color plainGround;
    [FromTemplate] Color yellGround;
    [FromTemplate] Label title = null!;
    [FromTemplate] FriendSort friendSort = null!;
    [FromTemplate] Node bottom = null!, tabBar = null!, counter = null!;
    [FromTemplate] Label counterTitleLabel = null!;
    [FromTemplate] Label counterRegistLabel = null!;
    [FromTemplate] Label counterMaxLabel = null!;
    [FromTemplate] Q7Button profileSearchButton = null!;
    [FromTemplate] Q7Button treeFilterButton = null!;
    [FromTemplate] Node filterOnObject = null!;
    [FromTemplate] VoziYellHeader voziYellHeader = null!;
    [FromTemplate] Q7Button autoLockDownButton = null!;
    [FromTemplate] Q7Toggle autoLockDownToggle = null!;

    /// <summary>What differs between the lists.</summary>
    [FromTemplate] List<Page> pages = [];

    public Observable<Unit> ProfileSearchObservable => profileSearchButton.Clicked;
    public Observable<Unit> SortOrderObservable => friendSort.SelectSortOrderObservable;
    public Observable<string> SearchTextObservable => friendSort.SearchTextObservable;
    public Observable<Unit> BulkRecvYellObservable => voziYellHeader.BulkRecvObservable;
    public Observable<Unit> AutoLockDownObservable => autoLockDownButton.Clicked;
    public Observable<Unit> TreeFilterClickObservable => treeFilterButton.Clicked;

    /// <summary>
    /// Holds only the counter's bindings, so UpdateCounter can clear them without touching others.
    /// It is made on first use and ends with the layer.
    /// </summary>
    CompositeDisposable Counting => field ??= new CompositeDisposable().AddTo(this);

    /// <param name="mayVisit">Whether an empty list may send the player out to find friends.</param>
    public void Setup(
        FriendModel model, YellModel yells, Action<int, FriendActionType> action, Func<bool> mayVisit, IFriendOrderTypeFinder finder)
    {
        var type = model.CurrentListType;
        // Every list type shown here needs an entry in pages: Find gives null for a type without
        // one, and reading its title would throw.
        var page = pages.Find(page => page.Type == type)!;
        var isYell = type is FriendListType.SendVozi or FriendListType.ReciveVozi;
        title.Text = page.Title;
        bg.Color = isYell ? yellGround : plainGround;
        // Pages can share a header, so the headers are compared and not the pages. Otherwise a
        // later page with the same header would switch it off again.
        foreach (var other in pages) other.Header?.Active = other.Header == page.Header;
        if (isYell) voziYellHeader.Setup(send: type == FriendListType.SendVozi, yells.IsMonthBonus, yells.SendLimit, yells.RecvLimit);

        profileSearchButton.Node.Active = type is FriendListType.Friend or FriendListType.Applying or FriendListType.Accepting;
        treeFilterButton.Node.Active = type == FriendListType.Tree;
        filterOnObject.Active = model.IsFiltering;
        friendSort.Node.Active = page.Sorts;
        friendSort.Setup(model.SearchText, model.IsFiltering, FriendDefines.IsFilterDisabled(type), model.OrderParam, finder);
        SetAutoBlockToggle(model.IsAutoLockDown);
        UpdateCounter(page, model);
        ShowList(model, action, page.Header?.Rect.Height ?? 0, mayVisit);
        // Reads the Active flags set above, so it has to follow them, and the bottom bar has to
        // follow this and UpdateCounter. On the tree list, the filter button alone keeps both bars
        // visible.
        tabBar.Active = HasTabs || profileSearchButton.Node.Active || treeFilterButton.Node.Active;
        bottom.Active = tabBar.Active || counter.Active || friendSort.Node.Active;
    }

    public void UpdateYellStatus(bool canReceive) => voziYellHeader.SetActiveReceiveButton(canReceive);

    /// <summary>
    /// Setting the toggle without notice only shows the state; a tap is reported by
    /// autoLockDownButton.
    /// </summary>
    public void SetAutoBlockToggle(bool isOn) => autoLockDownToggle.SetIsOnWithoutNotify(isOn);

    void UpdateCounter(Page page, FriendModel model)
    {
        var countsFriends = page.Type is FriendListType.Friend or FriendListType.FriendSelect;
        // Without this, each Setup would add another pair of bindings that write to the same two
        // labels.
        Counting.Clear();
        counter.Active = page.Counter != "";
        counterTitleLabel.Text = countsFriends && model.IsFiltering ? "絞り込み結果：" : page.Counter;
        counterMaxLabel.Node.Active = countsFriends && model.MaxRegisteredNum.CurrentValue != 0;
        // With a count of 12 and a maximum of 80, the friend lists read "12" and "/80人". Other
        // lists hide the maximum, so the unit "人" goes on the count itself.
        model.RegisteredNumber.Select(count => countsFriends ? $"{count}" : $"{count}人").SubscribeToText(counterRegistLabel)
            .AddTo(Counting);
        model.MaxRegisteredNum.Select(max => $"/{max}人").SubscribeToText(counterMaxLabel).AddTo(Counting);
    }

    sealed class Page
    {
        [FromTemplate] public FriendListType Type { get; init; }
        [FromTemplate] public string Title { get; init; } = "";

        /// <summary>The counter's title; without one there is no counter.</summary>
        [FromTemplate] public string Counter { get; init; } = "";

        [FromTemplate] public bool Sorts { get; init; }

        /// <summary>Lies over the list's top.</summary>
        [FromTemplate] public Box? Header { get; init; }
    }
}
