/*
 * Holds the table of event skins, picks the one running at a given time and names the asset
 * bundles that skins need. UpdateMaster must have run before there is anything to find; until
 * then, and after Clear, lookups give null or nothing. UpdateTitleSkinCache saves the current and
 * the following title picture on the device.
 */
namespace Varnel.Ostrel.Master;

using Varnel.Ostrel.Proto.Master;

public sealed class EventSkinMasterRepository : IMasterRepository<EventSkinMasterReply>, ISkinMasterHolder
{
    IReadOnlyList<EventSkinSetting>? allEventSkins;

    public void UpdateMaster(EventSkinMasterReply reply, long currentTime) => allEventSkins = reply.EventSkinSettings;

    public void Clear() => allEventSkins = null;

    /// <summary>
    /// Both ends are exclusive, and the first in the table's order wins when skins overlap.
    /// </summary>
    public EventSkinSetting? GetValidSkin(long currentTime) =>
        allEventSkins?.FirstOrDefault(skin => skin.StartTime < currentTime && currentTime < skin.EndTime);

    public IEnumerable<string> GetAssetBundleNames(long downloadSpanTime) =>
        allEventSkins?.Where(skin => skin.StartTime <= downloadSpanTime).SelectMany(GetValidPaths).Distinct() ?? [];

    public void UpdateTitleSkinCache(long currentTime, UserPrefs localData)
    {
        // Without a table the saved pictures stay. With one but no running skin, they are
        // overwritten with nulls and zeros.
        if (allEventSkins == null) return;

        var current = GetValidSkin(currentTime);
        var next = current == null
            ? null
            : allEventSkins.OrderBy(skin => skin.StartTime).SkipWhile(skin => !skin.Equals(current)).Skip(1).FirstOrDefault();
        localData.SetValue(LocalSaveKey.EventSkinTitle, new EventSkinTitleCache
        {
            CurrentPath = current?.TitleImage,
            CurrentStartTime = current?.StartTime ?? 0,
            CurrentEndTime = current?.EndTime ?? 0,
            NextPath = next?.TitleImage,
            NextStartTime = next?.StartTime ?? 0,
            NextEndTime = next?.EndTime ?? 0,
        });
    }

    /// <summary>The bundles that one skin needs.</summary>
    public static IEnumerable<string> GetValidPaths(EventSkinSetting setting)
    {
        var effects = setting.Watering.Select(detail => detail.Path);
        // The bundle is the path up to its last slash: "event/a/foot" gives "event/a". Paths
        // without a folder are skipped.
        foreach (var path in (string[])[setting.FooterImage, setting.MainMenuImage, setting.TitleImage, .. effects])
            if (path.LastIndexOf('/') is > 0 and var end) yield return path[..end];
        if (setting.PotBgm != "") yield return ("sound/bgm/" + setting.PotBgm).ToLowerInvariant();
    }
}
