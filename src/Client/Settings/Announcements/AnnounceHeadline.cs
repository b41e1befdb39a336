namespace Varnel.Ostrel.Settings;

using Varnel.Ostrel.Proto.Announcement;

/// <summary>A row of the list of announcements.</summary>
public sealed class AnnounceHeadline : Component
{
    [FromTemplate] Label title = null!;
    [FromTemplate] Label announceTag = null!;
    [FromTemplate] Image announceTagBackground = null!;
    [FromTemplate] Label date = null!;
    [FromTemplate] AnnouncePicture banner = null!;

    public AnnouncementList Headline { get; private set; } = null!;
    public AnnounceTagGroup Group => Headline.Tag.GetTagGroup();

    public void Setup(AnnouncementList entry, Action<int> openAnnouncement)
    {
        Headline = entry;
        title.Text = entry.Title;
        date.Text = TimeExtention.Local(entry.StartDate).FormatTimeYYYYMD_HHMM();
        announceTagBackground.Node.Active = entry.Tag.TryGetDisplayInfo(out var label, out var color);
        announceTagBackground.Color = color;
        announceTag.Text = label;
        banner.Show(entry.BannerUrl, entry.SaleTerm);
        Node.Get<Q7Button>()!.Clicked.Subscribe(_ => openAnnouncement(entry.AnnouncementId)).AddTo(this);
    }
}
