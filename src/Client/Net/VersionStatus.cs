namespace Varnel.Ostrel;

public enum VersionStatus
{
    Unknown,
    Valid,

    /// <summary>The version that a store is reviewing.</summary>
    Review,

    /// <summary>Older than allowed.</summary>
    LowerLimit,

    /// <summary>Newer than the newest.</summary>
    UpperLimit,
}
