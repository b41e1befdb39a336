namespace Varnel.Ostrel.Home;

/// <summary>Whether the subscription can refill the energy now.</summary>
public enum PotRecoveryEnergyStatus
{
    Default,

    /// <summary>It can, but there is still energy for a watering.</summary>
    Confirm,
    EnergyIsFull,

    /// <summary>It has been used today.</summary>
    LimitedCount,
}
