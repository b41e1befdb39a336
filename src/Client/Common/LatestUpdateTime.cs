namespace Varnel.Ostrel;

/// <summary>When the player last opened each feature, in server time; 0 means never. Content that came later is marked as new.</summary>
[Serializable]
public sealed class LatestUpdateTime
{
    public long OpenDressup;
    public long OpenPotLayout;
    public long OpenVisitTime;
    public long OpenWishListTime;
    public long OpenPeloraNoteFiendTime;
    public long OpenMyPelorinPhotoTime;
    public long NoticeUpdateTime;
}
