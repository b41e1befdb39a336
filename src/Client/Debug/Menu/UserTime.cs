namespace Varnel.Ostrel.Develop;

using Corvel.Develop;

/// <summary>The server's clock in local time; empty until it has been set.</summary>
public sealed class UserTime : IContent<string>
{
    public string GetValue() => TimeUtility.IsValid ? $"{TimeUtility.CurrentUtc.ToLocal()}" : "";
}
