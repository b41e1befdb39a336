namespace Varnel.Ostrel.Settings;

/// <summary>The drop-down that narrows the list of announcements to one group.</summary>
public sealed class AnnounceFilterList : Component
{
    public static readonly AnnounceTagGroup[] ChildTagGroups = [AnnounceTagGroup.Campaign, AnnounceTagGroup.Shop, AnnounceTagGroup.Update];

    [FromTemplate] List<FilterButton> filters = [];
    [FromTemplate] Node popup = null!;
    [FromTemplate] Button curtain = null!;
    [FromTemplate] Label selectedFilterText = null!;
    [FromTemplate] Color onFilterBackColor;
    [FromTemplate] Color offFilterBackColor;
    [FromTemplate] Color onFilterTextColor;
    [FromTemplate] Color offFilterTextColor;

    readonly Signal<AnnounceTagGroup> filteringSubject = new();

    public AnnounceTagGroup SelectedFilter { get; private set; } = AnnounceTagGroup.AllWithoutBug;
    public Observable<AnnounceTagGroup> FilteringObservable => filteringSubject;

    public void Open() => popup.Active = true;

    public void OnSelectFilter(AnnounceTagGroup group)
    {
        SelectedFilter = group;
        selectedFilterText.Text = group.ToDisplayName();
        foreach (var filter in filters)
        {
            var isChosen = filter.Group == group;
            filter.Button.Node.Find("back")!.Get<Image>()!.Color = isChosen ? onFilterBackColor : offFilterBackColor;
            var text = filter.Button.Node.Find("text")!.Get<Label>()!;
            text.Text = filter.Group.ToDisplayName();
            text.Color = isChosen ? onFilterTextColor : offFilterTextColor;
        }
        Off();
        filteringSubject.Raise(group);
    }

    protected override void OnCreate()
    {
        curtain.Clicked.Subscribe(_ => Off()).AddTo(this);
        foreach (var filter in filters) filter.Button.Clicked.Subscribe(_ => OnSelectFilter(filter.Group)).AddTo(this);
    }

    void Off() => popup.Active = false;

    sealed class FilterButton
    {
        [FromTemplate] public AnnounceTagGroup Group { get; init; }
        [FromTemplate] public Q7Button Button { get; init; } = null!;
    }
}
