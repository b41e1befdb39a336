using System.Security.Cryptography;
using ContentBuilder.Bundles;
using ContentBuilder.Drawings;
using SkiaSharp;

namespace ContentBuilder.Manifests;

/// <summary>
/// Pictures that the game fetches by address: banners, shop and event pictures. They are published as "name-hash.png", since clients know a
/// picture by its name alone. "art/names" leads from a source to its published name.
/// The drawings of a bundle's folder are sprites and aren't published.
/// </summary>
public static class PublishedPictures
{
    /// <summary>Their pictures are packed or served by rules of their own.</summary>
    static readonly string[] others = ["builtin", "items", "pages"];

    public static void Write(string content, string build)
    {
        var packed = AssetFolders.Find(content).Select(folder => folder + Path.DirectorySeparatorChar).ToList();
        var sources = Directory.GetDirectories(content).Where(folder => !others.Contains(Path.GetFileName(folder)))
            .SelectMany(folder => Directory.GetFiles(folder, "*", SearchOption.AllDirectories))
            .Where(file => Path.GetExtension(file) is ".svg" or ".png" or ".jpg" && !packed.Exists(file.StartsWith))
            .Order(StringComparer.Ordinal).ToList();
        var art = Path.Combine(build, "art");
        var names = sources.AsParallel().AsOrdered()
            .Select(file => (Source: Path.GetRelativePath(content, file).Replace('\\', '/'), Name: Publish(file, art))).ToList();
        ContentBuild.Write(Path.Combine(art, "names"),
            System.Text.Encoding.UTF8.GetBytes(string.Concat(names.Select(pair => $"{pair.Source}\t{pair.Name}\n"))));

        foreach (var old in Directory.GetFiles(art, "*.*g").Where(file => !names.Exists(pair => pair.Name == Path.GetFileName(file))))
            File.Delete(old);
    }

    /// <summary>Known from the source alone, before the picture is drawn.</summary>
    public static string NameOf(string file) =>
        $"{Path.GetFileNameWithoutExtension(file).Replace('.', '-')}-"
        + $"{Convert.ToHexStringLower(SHA256.HashData(File.ReadAllBytes(file)))[..12]}"
        + Path.GetExtension(file).Replace(".svg", ".png");

    static string Publish(string file, string art)
    {
        var name = NameOf(file);
        var target = Path.Combine(art, name);
        if (!File.Exists(target))
            ContentBuild.Write(target, Path.GetExtension(file) != ".svg" ? File.ReadAllBytes(file) : Draw(Drawing.Load(file)));
        return name;
    }

    internal static byte[] Draw(Drawing drawing)
    {
        var picture = drawing.Draw(null, drawing.Numbers("density", 1)?[0] ?? 1);
        using var image =
            SKImage.FromPixelCopy(new SKImageInfo(picture.Width, picture.Height, SKColorType.Rgba8888, SKAlphaType.Premul), picture.Pixels);
        using var file = image.Encode(SKEncodedImageFormat.Png, 100);
        return file.ToArray();
    }
}
