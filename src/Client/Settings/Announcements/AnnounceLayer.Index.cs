namespace Varnel.Ostrel.Settings;

using Varnel.Ostrel.Proto.Announcement;

// The index page: headlines, the two tabs, the filter and the unread marks.
partial class AnnounceLayer
{
    [FromTemplate] ScrollView headLineScroll = null!;
    [FromTemplate] AnnounceHeadline headLine = null!;
    [FromTemplate] Node emptyAnnounceObject = null!;
    [FromTemplate] Q7Button updateTabButton = null!;
    [FromTemplate] Q7Button bugTabButton = null!;
    [FromTemplate] Node updateTabSelectedObject = null!;
    [FromTemplate] Node bugTabSelectedObject = null!;
    [FromTemplate] Q7Button filterListButton = null!;
    [FromTemplate] AnnounceFilterList filterList = null!;
    [FromTemplate] Node filterListNoticeBadge = null!;
    [FromTemplate] List<GroupBadge> badges = [];

    readonly List<AnnounceHeadline> headlines = [];
    AnnounceAlready already = null!;
    AnnounceAlreadyTagGroup alreadyTag = null!;
    Action<AnnounceTagGroup, long> updateAlreadyTag = null!;

    /// <param name="updateAlreadyTag">Hears each group that the player looks at, with the start of its newest announcement.</param>
    public void Setup(
        AnnouncementListReply listReply, Action<int> openAnnouncement, Action<AnnounceTagGroup, long> updateAlreadyTag,
        AnnounceAlready already, AnnounceAlreadyTagGroup alreadyTag)
    {
        this.already = already;
        this.alreadyTag = alreadyTag;
        this.updateAlreadyTag = updateAlreadyTag;
        foreach (var entry in listReply.AnnouncementList)
        {
            var row = headLine.Spawn(headLineScroll.Content);
            row.Setup(entry, openAnnouncement);
            headlines.Add(row);
        }
        filterList.OnSelectFilter(AnnounceTagGroup.AllWithoutBug);
    }

    void ListenToIndex()
    {
        updateTabButton.Clicked.Subscribe(_ => OnSelectTagGroup(filterList.SelectedFilter)).AddTo(this);
        bugTabButton.Clicked.Subscribe(_ => OnSelectTagGroup(AnnounceTagGroup.Bug)).AddTo(this);
        filterListButton.Clicked.Subscribe(_ => filterList.Open()).AddTo(this);
        filterList.FilteringObservable.Subscribe(OnSelectTagGroup).AddTo(this);
    }

    void OnSelectTagGroup(AnnounceTagGroup group)
    {
        var isBugTab = group == AnnounceTagGroup.Bug;
        bugTabSelectedObject.Active = isBugTab;
        updateTabSelectedObject.Active = filterListButton.Node.Active = !isBugTab;

        updateAlreadyTag(group, LatestStartOf(group));
        foreach (var row in headlines)
            row.Node.Active = group == AnnounceTagGroup.AllWithoutBug ? row.Group != AnnounceTagGroup.Bug : row.Group == group;
        emptyAnnounceObject.Active = !headlines.Exists(row => row.Node.Active);
        headLineScroll.Content.Shift = headLineScroll.Velocity = default;
        RefreshNoticeBadge();
    }

    void RefreshNoticeBadge()
    {
        foreach (var badge in badges) badge.Mark.Active = HasNews(badge.Group);
        filterListNoticeBadge.Active = AnnounceFilterList.ChildTagGroups.Any(HasNews);
    }

    /// <summary>Something in it is unread, and the player hasn't looked at the group since its newest announcement came.</summary>
    bool HasNews(AnnounceTagGroup group) =>
        headlines.Exists(row => row.Group == group && !already.ContainsAlready($"{row.Headline.AnnouncementId}"))
        && !alreadyTag.ContainsKey(group, LatestStartOf(group));

    long LatestStartOf(AnnounceTagGroup group) =>
        headlines.Where(row => row.Group == group).Select(row => row.Headline.StartDate).DefaultIfEmpty().Max();

    sealed class GroupBadge
    {
        [FromTemplate] public AnnounceTagGroup Group { get; init; }
        [FromTemplate] public Node Mark { get; init; } = null!;
    }
}
