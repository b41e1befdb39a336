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

    /// <summary>A tab was tapped, be it the current one.</summary>
    public Observable<Unit> CategoryObservable => categoryChanged;

    public Observable<Unit> MoreObservable => historyLayout.MoreLoad;
    public Observable<string> PhotoObservable => historyLayout.PhotoSelected;
    public Observable<string> ProfileObservable => historyLayout.ProfileSelected;

    protected override bool MutesAvatars => true;

    public void UpdateList(IReadOnlyList<AlbumReactionHistoryData> rows)
    {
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
        if (tab.Category != CurrentCategory) historyLayout.UpdateSource([]);
        CurrentCategory = tab.Category;
        selectTab.SlideTo(tab.Toggle.Box, SlideTime);
        categoryChanged.Raise(Unit.Default);
    }

    sealed class ReactionTabInfo
    {
        [FromTemplate] public AlbumReactionCategory Category { get; init; }
        [FromTemplate] public Q7Toggle Toggle { get; init; } = null!;
    }
}
