namespace Varnel.Ostrel.Master;

using Varnel.Ostrel.Proto.Master;

public interface ISkinMasterHolder
{
    EventSkinSetting? GetValidSkin(long currentTime);

    /// <summary>The bundles of all skins that have begun by then.</summary>
    IEnumerable<string> GetAssetBundleNames(long downloadSpanTime);
}
