using Engine;

namespace ContentBuilder.Bundles;

/// <summary>A bundle to be built: its name, every file that it depends on, and how it is filled.</summary>
public sealed record BundlePlan(string Name, IReadOnlyList<string> Inputs, Action<BundleWriter> Fill);
