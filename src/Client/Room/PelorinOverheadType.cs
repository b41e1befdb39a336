namespace Varnel.Ostrel.Room;

/// <summary>What the balloon over an avatar shows.</summary>
public enum PelorinOverheadType
{
    None,
    CareToilet,
    CareBath,
    CareSleep,
    CareFureai,
    FleaMarket,
    RecoveryEnergy,
    SharingFruitPass,
    SharingFruitTake,
}
