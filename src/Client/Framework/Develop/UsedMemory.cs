namespace Corvel.Develop;

/// <summary>What the collected heap holds, in kilobytes.</summary>
public sealed class UsedMemory : IContent<string>
{
    public string GetValue() => $"u memory: {GC.GetTotalMemory(forceFullCollection: false) / 1024:N0} K";
}
