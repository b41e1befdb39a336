/*
 * Maps each announcement tag to its list group, label and colour through one table, so a new tag
 * needs one new row there. Tags missing from the table fall into Other and have no label to show.
 * The groups' own names come from a separate switch.
 */
namespace Varnel.Ostrel.Settings;

using Varnel.Ostrel.Proto;

/// <summary>How the tags of announcements are grouped and shown.</summary>
public static class AnnouncementTagExtension
{
    /// <summary>
    /// Color is a palette name, looked up when the tag is shown. No tag maps to AllWithoutBug, so
    /// GetTagGroup never returns it.
    /// </summary>
    static readonly Dictionary<AnnouncementTag, (AnnounceTagGroup Group, string Label, string Color)> Tags = new()
    {
        [AnnouncementTag.Newarrival] = (AnnounceTagGroup.Shop, "新作入荷", "tag-new"),
        [AnnouncementTag.Sale] = (AnnounceTagGroup.Campaign, "お得情報", "tag-sale"),
        [AnnouncementTag.Newfeature] = (AnnounceTagGroup.Update, "アップデート", "tag-alert"),
        [AnnouncementTag.Important] = (AnnounceTagGroup.Other, "重要", "tag-alert"),
        [AnnouncementTag.TagBug] = (AnnounceTagGroup.Bug, "不具合", "tag-alert"),
        [AnnouncementTag.Inquiry] = (AnnounceTagGroup.Other, "アンケート", "tag-other"),
        [AnnouncementTag.Etc] = (AnnounceTagGroup.Other, "その他", "tag-other"),
        [AnnouncementTag.Revival] = (AnnounceTagGroup.Shop, "復刻", "tag-revival"),
        [AnnouncementTag.Restock] = (AnnounceTagGroup.Shop, "再入荷", "tag-restock"),
        [AnnouncementTag.LastDay] = (AnnounceTagGroup.Shop, "最終日", "tag-last-day"),
        [AnnouncementTag.Campaign] = (AnnounceTagGroup.Campaign, "イベント", "tag-event"),
        [AnnouncementTag.BugProgress] = (AnnounceTagGroup.Bug, "対応中", "tag-other"),
        [AnnouncementTag.BugFixed] = (AnnounceTagGroup.Bug, "対応済", "tag-fixed"),
    };

    public static AnnounceTagGroup GetTagGroup(this AnnouncementTag tag) =>
        Tags.TryGetValue(tag, out var info) ? info.Group : AnnounceTagGroup.Other;

    /// <summary>
    /// For an unknown tag the result is false with an empty label and white, because the looked-up
    /// entry is then a default whose strings are null.
    /// </summary>
    public static bool TryGetDisplayInfo(this AnnouncementTag tag, out string label, out Color color)
    {
        var isKnown = Tags.TryGetValue(tag, out var info);
        label = isKnown ? info.Label : "";
        color = isKnown ? Palette.Of(info.Color) : Color.White;
        return isKnown;
    }

    /// <summary>
    /// Other has no case of its own and takes the last one, as would a group added without a name.
    /// </summary>
    public static string ToDisplayName(this AnnounceTagGroup group) => group switch
    {
        AnnounceTagGroup.Shop => "ショップ",
        AnnounceTagGroup.Campaign => "開催情報",
        AnnounceTagGroup.Bug => "不具合",
        AnnounceTagGroup.Update => "アップデート",
        AnnounceTagGroup.AllWithoutBug => "すべて",
        _ => "その他",
    };
}
