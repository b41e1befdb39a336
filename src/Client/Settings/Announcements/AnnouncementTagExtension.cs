namespace Varnel.Ostrel.Settings;

using Varnel.Ostrel.Proto;

/// <summary>How the tags of announcements are grouped and shown.</summary>
public static class AnnouncementTagExtension
{
    static readonly Dictionary<AnnouncementTag, (AnnounceTagGroup Group, string Label, Rgba Color)> Tags = new()
    {
        [AnnouncementTag.Newarrival] = (AnnounceTagGroup.Shop, "新作入荷", new(0x45, 0xB3, 0xA0)),
        [AnnouncementTag.Sale] = (AnnounceTagGroup.Campaign, "お得情報", new(0x5D, 0xBB, 0x8C)),
        [AnnouncementTag.Newfeature] = (AnnounceTagGroup.Update, "アップデート", new(0xE4, 0x6D, 0x5E)),
        [AnnouncementTag.Important] = (AnnounceTagGroup.Other, "重要", new(0xE4, 0x6D, 0x5E)),
        [AnnouncementTag.TagBug] = (AnnounceTagGroup.Bug, "不具合", new(0xE4, 0x6D, 0x5E)),
        [AnnouncementTag.Inquiry] = (AnnounceTagGroup.Other, "アンケート", new(0x5F, 0xA9, 0xD0)),
        [AnnouncementTag.Etc] = (AnnounceTagGroup.Other, "その他", new(0x5F, 0xA9, 0xD0)),
        [AnnouncementTag.Revival] = (AnnounceTagGroup.Shop, "復刻", new(0xE8, 0x87, 0x5A)),
        [AnnouncementTag.Restock] = (AnnounceTagGroup.Shop, "再入荷", new(0xE3, 0x9A, 0x2E)),
        [AnnouncementTag.LastDay] = (AnnounceTagGroup.Shop, "最終日", new(0xE4, 0x70, 0x8E)),
        [AnnouncementTag.Campaign] = (AnnounceTagGroup.Campaign, "イベント", new(0x9A, 0x78, 0xC8)),
        [AnnouncementTag.BugProgress] = (AnnounceTagGroup.Bug, "対応中", new(0x5F, 0xA9, 0xD0)),
        [AnnouncementTag.BugFixed] = (AnnounceTagGroup.Bug, "対応済", new(0xB8, 0xA5, 0x92)),
    };

    public static AnnounceTagGroup GetTagGroup(this AnnouncementTag tag) =>
        Tags.TryGetValue(tag, out var info) ? info.Group : AnnounceTagGroup.Other;

    public static bool TryGetDisplayInfo(this AnnouncementTag tag, out string label, out Color color)
    {
        var isKnown = Tags.TryGetValue(tag, out var info);
        label = isKnown ? info.Label : "";
        color = isKnown ? info.Color : Color.White;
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
