namespace Varnel.Ostrel.Settings;

using Varnel.Ostrel.Proto;

/// <summary>How the tags of announcements are grouped and shown.</summary>
public static class AnnouncementTagExtension
{
    static readonly Dictionary<AnnouncementTag, (AnnounceTagGroup Group, string Label, Rgba Color)> Tags = new()
    {
        [AnnouncementTag.Newarrival] = (AnnounceTagGroup.Shop, "新作入荷", new(23, 199, 205)),
        [AnnouncementTag.Sale] = (AnnounceTagGroup.Campaign, "お得情報", new(52, 187, 47)),
        [AnnouncementTag.Newfeature] = (AnnounceTagGroup.Update, "アップデート", new(255, 77, 77)),
        [AnnouncementTag.Important] = (AnnounceTagGroup.Other, "重要", new(255, 77, 77)),
        [AnnouncementTag.TagBug] = (AnnounceTagGroup.Bug, "不具合", new(255, 77, 77)),
        [AnnouncementTag.Inquiry] = (AnnounceTagGroup.Other, "アンケート", new(107, 167, 230)),
        [AnnouncementTag.Etc] = (AnnounceTagGroup.Other, "その他", new(107, 167, 230)),
        [AnnouncementTag.Revival] = (AnnounceTagGroup.Shop, "復刻", new(255, 113, 63)),
        [AnnouncementTag.Restock] = (AnnounceTagGroup.Shop, "再入荷", new(255, 154, 36)),
        [AnnouncementTag.LastDay] = (AnnounceTagGroup.Shop, "最終日", new(255, 105, 147)),
        [AnnouncementTag.Campaign] = (AnnounceTagGroup.Campaign, "イベント", new(216, 116, 245)),
        [AnnouncementTag.BugProgress] = (AnnounceTagGroup.Bug, "対応中", new(107, 167, 230)),
        [AnnouncementTag.BugFixed] = (AnnounceTagGroup.Bug, "対応済", new(186, 186, 186)),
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
