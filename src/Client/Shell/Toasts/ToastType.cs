namespace Varnel.Ostrel;

/// <summary>What a toast tells of, and so its picture.</summary>
public enum ToastType
{
    None,
    Check,
    Toilet,
    Bath,
    Bed,
    Progress,
    EnergyOut,
    PhotoAlbam,
    VoziYell,
    Fureai,
    SharingFruitPass,
    SharingFruitTake,
    SendLike,
    FleaMarket,
    RecoveryEnergyBySubscription,
}
