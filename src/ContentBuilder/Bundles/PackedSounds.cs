using ContentBuilder.Sounds;
using Engine;

namespace ContentBuilder.Bundles;

/// <summary>Renders and keeps sounds that share a bundle with other assets, so that a changed drawing renders none again.</summary>
sealed class PackedSounds(string content, string build)
{
    /// <summary>The files, and the instruments of the scores among them.</summary>
    public static IEnumerable<string> WithInstruments(IEnumerable<string> files) => files.SelectMany(SoundFolder.InputsOf).Distinct();

    public void Add(BundleWriter bundle, string name, string file)
    {
        var hash = Stamps.Hash(content, SoundFolder.InputsOf(file), Stamps.Sounds);
        BundleCache.Fill(bundle, build, name, hash, rendered => rendered.AddSound(name, SoundRenderer.RenderTakes(file)));
    }
}
