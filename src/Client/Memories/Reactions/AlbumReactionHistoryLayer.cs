namespace Varnel.Ostrel.Memories;

/// <summary>The reactions that the player's photos got, and those that the player gave, day by day.</summary>
[Screen(SubLayerType.AlbumReactionHistoryLayer, LayerType.Middle, LayerStyle.Page)]
public sealed class AlbumReactionHistoryLayer : AbstractSubLayer
{
    const double SlideTime = 0.1;

    [FromTemplate] AlbumReactionHistoryLayout historyLayout = null!;
    [FromTemplate] Node nodata = null!;
    [FromTemplate] Box selectTab = null!;
    [FromTemplate] ReactionTabInfo[] reactionTabs = [];

    readonly Signal<Unit> categoryChanged = new();

    public AlbumReactionCategory CurrentCategory { get; private set; }

    /// <summary>The current category's rows have come, if there are any.</summary>
    public bool IsLoaded { get; private set; }

    /// <summary>A tab was tapped, be it the current one.</summary>
    public Observable<Unit> CategoryObservable => categoryChanged;

    public Observable<Unit> MoreObservable => historyLayout.MoreLoad;
    public Observable<string> PhotoObservable => historyLayout.PhotoSelected;
    public Observable<string> ProfileObservable => historyLayout.ProfileSelected;

    protected override bool MutesAvatars => true;

    /// <summary>Turns to a category, whose rows are still to come, and reports nothing.</summary>
    public void Reset(AlbumReactionCategory category)
    {
        var tab = reactionTabs.First(tab => tab.Category == category);
        tab.Toggle.SetIsOnWithoutNotify(true);
        Show(tab, slideTime: 0);
    }

    public void UpdateList(IReadOnlyList<AlbumReactionHistoryData> rows)
    {
        IsLoaded = true;
        historyLayout.UpdateSource(rows);
        nodata.Active = rows.Count == 0;
    }

    protected override Task OnOpen()
    {
        foreach (var tab in reactionTabs) tab.Toggle.Chosen.Subscribe(_ => OnChangeCategory(tab)).AddTo(this);
        return base.OnOpen();
    }

    void OnChangeCategory(ReactionTabInfo tab)
    {
        if (tab.Category != CurrentCategory) Show(tab, SlideTime);
        categoryChanged.Raise(Unit.Default);
    }

    void Show(ReactionTabInfo tab, double slideTime)
    {
        CurrentCategory = tab.Category;
        IsLoaded = nodata.Active = false;
        historyLayout.UpdateSource([]);
        selectTab.SlideTo(tab.Toggle.Box, slideTime);
    }

    sealed class ReactionTabInfo
    {
        [FromTemplate] public AlbumReactionCategory Category { get; init; }
        [FromTemplate] public Q7Toggle Toggle { get; init; } = null!;
    }
}
