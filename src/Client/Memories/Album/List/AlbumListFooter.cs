/*
 * Turns taps on the tabs into category changes, and shows the buttons and badges that fit. A tap
 * goes through OnTab, which either asks for a return to the top or calls ForceSelectCategory; that
 * one moves the marks in Show and then raises the category, while Reset moves them silently. The
 * fields shown and browsed carry the state between taps, and Height follows from shown, so read it
 * after the category is set.
 */
namespace Varnel.Ostrel.Memories;

using Varnel.Ostrel.Settings;

/// <summary>The album's tabs, with a second row for the browsing lists, and its buttons. Another player's album has no footer.</summary>
public sealed class AlbumListFooter : Component
{
    const double SlideTime = 0.1;

    [FromTemplate] Q7Button historyButton = null!;
    [FromTemplate] Q7Button deleteActiveButton = null!, deleteDeactiveButton = null!, runDeleteButton = null!;
    [FromTemplate] Label deleteCountLabel = null!;
    [FromTemplate] Node reactionBadge = null!, myPelorinBadge = null!;
    [FromTemplate] Box subTabRoot = null!, subSelectTab = null!;

    /// <summary>The mark of the chosen tab, and its look while a second row leads on.</summary>
    [FromTemplate] Image normalSelectTab = null!, normalMoreTab = null!;

    readonly Signal<AlbumMainCategory> chosen = new();
    readonly Signal<Unit> resetPosition = new();

    /// <summary>
    /// The second field keeps the last browsing category, which is where a tap on Search leads back
    /// to.
    /// </summary>
    AlbumMainCategory shown, browsed = AlbumMainCategory.Trend;

    /// <summary>The guide waits for this tab, and hears of it even if it is the current one.</summary>
    AlbumMainCategory offered;

    public Observable<AlbumMainCategory> CategoryObservable => chosen;

    /// <summary>The current tab was tapped again.</summary>
    public Observable<Unit> ResetPositionObservable => resetPosition;

    public Observable<Unit> HistoryObservable => historyButton.Clicked;
    public Observable<Unit> RunDeleteObservable => runDeleteButton.Clicked;
    public Observable<bool> DeleteModeObservable =>
        deleteActiveButton.Clicked.Select(_ => true).Merge(deleteDeactiveButton.Clicked.Select(_ => false));

    /// <summary>With room for what stands above it: the second row, or the button that deletes.</summary>
    public float Height => !Node.Active ? 0
        : Box.Rect.Height + (shown.IsBrowsing() || shown == AlbumMainCategory.Edit ? subTabRoot.Rect.Height : 0);

    /// <summary>The toggles are named after their categories.</summary>
    Dictionary<AlbumMainCategory, Q7Toggle> Tabs =>
        field ??= Node.Below<Q7Toggle>(sleeping: true).ToDictionary(toggle => Enum.Parse<AlbumMainCategory>(toggle.Name));

    public void Setup(IUserNoticeModel notices)
    {
        // The first read of Tabs fills its cache by parsing the toggles' names, so a Q7Toggle
        // below this node whose name is no category makes it throw.
        foreach (var (category, toggle) in Tabs) toggle.Chosen.Subscribe(_ => OnTab(category)).AddTo(this);

        // Prepend runs the handler once at subscription, so the badges are set before any notice
        // comes or goes.
        notices.AddSubject.Merge(notices.RemoveSubject).AsUnitObservable().Prepend(Unit.Default).Subscribe(_ =>
        {
            myPelorinBadge.Active = notices.Exists(NoticeType.MyPelorinPhoto);
            reactionBadge.Active = notices.Exists(NoticeType.MemoriesAlbumReaction);
        }).AddTo(this);
    }

    public void Reset(AlbumMainCategory category) => Show(category, time: 0);

    public void ForceSelectCategory(AlbumMainCategory category)
    {
        // Show comes first so that subscribers to the category already find the new Height.
        Show(category, SlideTime);
        chosen.Raise(category);
    }

    public void UpdateDeleteMode(AlbumDeleteMode mode)
    {
        historyButton.Node.Active = mode == AlbumDeleteMode.NotOffered;
        deleteActiveButton.Node.Active = mode == AlbumDeleteMode.Off;
        deleteDeactiveButton.Node.Active = runDeleteButton.Node.Active = mode == AlbumDeleteMode.Choosing;
    }

    public void UpdateDeletePhotoCount(int count)
    {
        runDeleteButton.Interactable = deleteCountLabel.Node.Parent!.Active = count > 0;
        deleteCountLabel.Text = $"{count}";
    }

    public void SetButtonEnable(bool enable)
    {
        // Withdraws an earlier offer, so OfferSearch has to be called after this.
        offered = AlbumMainCategory.Unknown;
        foreach (var toggle in Tabs.Values) toggle.Interactable = enable;
    }

    public Node OfferSearch()
    {
        offered = AlbumMainCategory.Search;
        browsed = AlbumMainCategory.Trend;
        Tabs[offered].Interactable = true;
        return Tabs[offered].Node;
    }

    void OnTab(AlbumMainCategory tab)
    {
        // Example: while Trend is shown, a tap on Search maps to Trend, which equals shown, so the
        // list returns to its top; after OfferSearch the same tap raises Trend instead.
        var category = tab == AlbumMainCategory.Search ? browsed : tab;
        if (category == shown && tab != offered) resetPosition.Raise(Unit.Default);
        else ForceSelectCategory(category);
    }

    void Show(AlbumMainCategory category, double time)
    {
        shown = category;
        if (category.IsBrowsing()) browsed = category;
        Node.Active = category != AlbumMainCategory.Other;
        if (!Node.Active) return;

        subTabRoot.Active = normalMoreTab.Enabled = category.IsBrowsing();
        normalSelectTab.Enabled = !category.IsBrowsing();
        Mark(category.IsBrowsing() ? AlbumMainCategory.Search : category, normalSelectTab.Box, time);
        Mark(browsed, subSelectTab, time);
    }

    void Mark(AlbumMainCategory category, Box highlight, double time)
    {
        var toggle = Tabs[category];
        // The sort puts the chosen toggle first, so it is on before the others of its row go off
        // and the row is not left without one. Notifying would lead back into OnTab.
        foreach (var other in Tabs.Values.Where(other => other.Node.Parent == toggle.Node.Parent).OrderBy(other => other != toggle))
            other.SetIsOnWithoutNotify(other == toggle);

        highlight.SlideTo(toggle.Box, time);
    }
}
