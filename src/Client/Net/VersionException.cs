namespace Varnel.Ostrel;

/// <summary>This version may not play.</summary>
public sealed class VersionException(VersionStatus status) : Exception($"Version check: {status}")
{
    public VersionStatus Status => status;
}
