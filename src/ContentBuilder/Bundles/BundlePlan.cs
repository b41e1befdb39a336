using Engine;

namespace ContentBuilder.Bundles;

/// <summary>A bundle to be built: its name, every file that it depends on, and how it is filled.</summary>
/// <param name="Tool">Changes with the code that fills it, if that isn't the code that draws.</param>
public sealed record BundlePlan(string Name, IReadOnlyList<string> Inputs, Action<BundleWriter> Fill, string? Tool = null);
