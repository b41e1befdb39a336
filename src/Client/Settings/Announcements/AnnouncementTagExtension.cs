namespace Varnel.Ostrel.Settings;

using Varnel.Ostrel.Proto;

/// <summary>How the tags of announcements are grouped and shown.</summary>
public static class AnnouncementTagExtension
{
    static readonly Dictionary<AnnouncementTag, (AnnounceTagGroup Group, string Label, string Color)> Tags = new()
    {
        [AnnouncementTag.Newarrival] = (AnnounceTagGroup.Shop, "新作入荷", "sky-deep"),
        [AnnouncementTag.Sale] = (AnnounceTagGroup.Campaign, "お得情報", "leaf-deep"),
        [AnnouncementTag.Newfeature] = (AnnounceTagGroup.Update, "アップデート", "coral-deep"),
        [AnnouncementTag.Important] = (AnnounceTagGroup.Other, "重要", "coral-deep"),
        [AnnouncementTag.TagBug] = (AnnounceTagGroup.Bug, "不具合", "coral-deep"),
        [AnnouncementTag.Inquiry] = (AnnounceTagGroup.Other, "アンケート", "night"),
        [AnnouncementTag.Etc] = (AnnounceTagGroup.Other, "その他", "night"),
        [AnnouncementTag.Revival] = (AnnounceTagGroup.Shop, "復刻", "ink"),
        [AnnouncementTag.Restock] = (AnnounceTagGroup.Shop, "再入荷", "sun-deep"),
        [AnnouncementTag.LastDay] = (AnnounceTagGroup.Shop, "最終日", "rose-deep"),
        [AnnouncementTag.Campaign] = (AnnounceTagGroup.Campaign, "イベント", "plum-deep"),
        [AnnouncementTag.BugProgress] = (AnnounceTagGroup.Bug, "対応中", "night"),
        [AnnouncementTag.BugFixed] = (AnnounceTagGroup.Bug, "対応済", "ink-soft"),
    };

    public static AnnounceTagGroup GetTagGroup(this AnnouncementTag tag) =>
        Tags.TryGetValue(tag, out var info) ? info.Group : AnnounceTagGroup.Other;

    public static bool TryGetDisplayInfo(this AnnouncementTag tag, out string label, out Color color)
    {
        var isKnown = Tags.TryGetValue(tag, out var info);
        label = isKnown ? info.Label : "";
        color = isKnown ? Palette.Of(info.Color) : Color.White;
        return isKnown;
    }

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
