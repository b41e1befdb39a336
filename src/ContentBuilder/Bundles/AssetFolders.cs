using ContentBuilder.Drawings;
using ContentBuilder.Items;
using ContentBuilder.Sounds;
using Engine;

namespace ContentBuilder.Bundles;

/// <summary>
/// A folder that holds a template or a clip is a bundle, with all below it, named by its path: "skins/winter/footer.xml" is the asset
/// "footer" of the bundle "skins/winter". Its JSON files are tables and stay out.
/// </summary>
static class AssetFolders
{
    /// <summary>These are packed by rules of their own.</summary>
    static readonly string[] others = ["builtin", "clips", "items", "sounds"];

    public static IEnumerable<string> Find(string content) =>
        Directory.GetDirectories(content).Where(folder => !others.Contains(Path.GetFileName(folder))).SelectMany(Topmost);

    public static IEnumerable<BundlePlan> Plan(string content, PackedSounds sounds) => Find(content).Select(folder =>
    {
        var files = Directory.GetFiles(folder, "*", SearchOption.AllDirectories).Where(file => !file.EndsWith(".json")).ToArray();
        var rig = Path.Combine(content, Rig.File);
        var inputs = PackedSounds.WithInstruments(File.Exists(rig) ? [.. files, rig] : files).ToList();
        var name = $"bundles/{BuiltinFolder.Name(content, folder).ToLowerInvariant()}";
        return new BundlePlan(name, inputs, bundle => Fill(bundle, folder, files, new(() => Rig.Load(rig)), sounds));
    });

    static IEnumerable<string> Topmost(string folder) =>
        Directory.EnumerateFiles(folder, "*.xml").Any() ? [folder] : Directory.GetDirectories(folder).SelectMany(Topmost);

    static void Fill(BundleWriter bundle, string folder, string[] files, Lazy<Rig> bones, PackedSounds sounds)
    {
        var drawings = files.Where(file => file.EndsWith(".svg")).ToArray();
        var sheet = new SheetBuilder();
        Parallel.ForEach(drawings, file => BuiltinFolder.Add(sheet, folder, file, bones));
        sheet.Write(bundle);

        foreach (var file in files.Except(drawings))
        {
            var path = BuiltinFolder.Name(folder, file);
            if (SoundFolder.IsSound(file)) sounds.Add(bundle, Path.ChangeExtension(path, null), file);
            else bundle.Add(path, File.ReadAllBytes(file));
        }
        TemplateCheck.Run(bundle, files.Where(file => file.EndsWith(".xml")));
    }
}
