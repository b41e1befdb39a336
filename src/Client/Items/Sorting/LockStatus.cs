namespace Varnel.Ostrel.Items;

public enum LockStatus
{
    /// <summary>Free to be given away.</summary>
    Unlocked,
    Locked,

    /// <summary>Can't be given away, locked or not.</summary>
    CantPresent,
}
