using ContentBuilder.Sounds;

namespace ContentBuilder.Bundles;

/// <summary>Each sound is a bundle of its own, so that the game loads only what it plays.</summary>
static class SoundBundles
{
    public static IEnumerable<BundlePlan> Plan(string folder) => !Directory.Exists(folder) ? [] :
        SoundFolder.Find(folder).Select(sound => new BundlePlan($"bundles/sound/{sound.Group}/{sound.Key}", sound.Inputs,
            bundle => bundle.AddSound(sound.Key, SoundRenderer.RenderTakes(sound.Source)), Stamps.Sounds));
}
