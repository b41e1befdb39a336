
namespace ContentBuilder.Bundles;

/// <summary>The avatars' clips. What stands before the first "_" names the bundle.</summary>
static class ClipFolder
{
    public static IEnumerable<BundlePlan> Plan(string folder) => !Directory.Exists(folder) ? [] :
        Directory.GetFiles(folder, "*.xml", SearchOption.AllDirectories)
            .GroupBy(file => Path.GetFileNameWithoutExtension(file).Split('_')[0])
            .Select(group => new BundlePlan($"bundles/animation/{group.Key.ToLowerInvariant()}", [.. group], bundle =>
            {
                foreach (var file in group) bundle.Add(Path.GetFileName(file), File.ReadAllBytes(file));
            }));
}
