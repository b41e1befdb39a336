namespace Corvel.Develop;

/// <summary>The machine's memory in megabytes.</summary>
public sealed class SystemMemory : IContent<string>
{
    public string GetValue() => $"s memory: {Device.Memory:N0} M";
}
