/*
 * Wraps each given plan so that its bundle also gets the listed sounds, after its own content;
 * with an empty list the plans are returned unchanged. The sounds are rendered anew only when
 * BundleCache has nothing for the hash of the list and their inputs.
 */
using ContentBuilder.Sounds;

namespace ContentBuilder.Bundles;

/// <summary>Adds the sounds that "builtin.txt" names to the program's own bundle, as "Sounds/KEY".</summary>
static class BuiltinSounds
{
    public static IEnumerable<BundlePlan> AddTo(IEnumerable<BundlePlan> plans, string folder, string build)
    {
        var list = Path.Combine(folder, "builtin.txt");
        var all = SoundFolder.Find(folder).ToDictionary(sound => sound.Key);
        // ToArray makes an unknown key fail here, while planning, and not when a bundle is filled.
        var sounds = SourceLine.Read(list)
            .Select(line => all.GetValueOrDefault(line.Text) ?? throw line.Fault($"there is no sound '{line.Text}'")).ToArray();
        if (sounds.Length == 0) return plans;

        string[] inputs = [list, .. sounds.SelectMany(sound => sound.Inputs).Distinct()];
        return plans.Select(plan => new BundlePlan(plan.Name, [.. plan.Inputs, .. inputs], bundle =>
        {
            plan.Fill(bundle);
            BundleCache.Fill(bundle, build, "sounds", Stamps.Hash(folder, inputs, Stamps.Sounds), rendered =>
            {
                foreach (var sound in sounds) rendered.AddSound($"Sounds/{sound.Key}", SoundRenderer.RenderTakes(sound.Source));
            });
        }));
    }
}
