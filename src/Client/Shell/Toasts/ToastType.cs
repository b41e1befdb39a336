namespace Varnel.Ostrel;

/// <summary>What a toast is about; selects its icon.</summary>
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
