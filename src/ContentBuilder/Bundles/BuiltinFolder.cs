using System.Numerics;
using ContentBuilder.Drawings;
using ContentBuilder.Items;
using Engine;

namespace ContentBuilder.Bundles;

/// <summary>
/// The program's own bundle. A file's path is its asset's name; a drawing becomes a sprite, one named "art" is an avatar's
/// and becomes a sprite for each of its groups, named by folder and group.
/// </summary>
static class BuiltinFolder
{
    public static IEnumerable<BundlePlan> Plan(string folder, string build)
    {
        if (!Directory.Exists(folder)) return [];

        var files = Directory.GetFiles(folder, "*", SearchOption.AllDirectories);
        var rig = Path.Combine(Path.GetDirectoryName(folder)!, Rig.File);
        var inputs = File.Exists(rig) ? [.. files, rig] : files;
        return [new BundlePlan(ContentBuild.Builtin, inputs, bundle => Fill(bundle, folder, files, rig, build))];
    }

    static void Fill(BundleWriter bundle, string folder, string[] files, string rig, string build)
    {
        var drawings = files.Where(file => file.EndsWith(".svg")).ToArray();
        var bones = new Lazy<Rig>(() => Rig.Load(rig));
        foreach (var file in files.Except(drawings)) bundle.Add(Name(folder, file), File.ReadAllBytes(file));
        SpriteCache.Fill(bundle, build, Stamps.Hash(folder, drawings, Stamps.Drawings), sheet => Parallel.ForEach(drawings, file => Add(sheet, folder, file, bones)));
        TemplateCheck.Run(bundle, files.Where(file => file.EndsWith(".xml")));
    }

    public static void Add(SheetBuilder sheet, string folder, string file, Lazy<Rig> bones)
    {
        var name = Path.ChangeExtension(Name(folder, file), null);
        var drawing = Drawing.Load(file);
        if (Path.GetFileName(file) == "art.svg")
        {
            AvatarArt.AddSprites(sheet, drawing, bones.Value, Path.GetDirectoryName(name)!.Replace('\\', '/'));
            return;
        }

        var density = drawing.Numbers("density", 1)?[0] ?? 1;
        var size = drawing.Numbers("size", 2) ?? [drawing.ViewBox.Width, drawing.ViewBox.Height];
        // The drawn rectangle begins at 0, or fills the view box where no size is given.
        var start = drawing.Data("size") is null ? drawing.Corner : Vector2.Zero;
        int left = (int)MathF.Round((start.X - drawing.ViewBox.Left) * density), top = (int)MathF.Round((start.Y - drawing.ViewBox.Top) * density);
        int right = left + (int)MathF.Round(size[0] * density), bottom = top + (int)MathF.Round(size[1] * density);

        var picture = drawing.Draw(null, density).Trim(left, top, right, bottom);
        var margin = new Insets(left - picture.X, top - picture.Y, picture.X + picture.Width - right, picture.Y + picture.Height - bottom);
        var border = drawing.Numbers("border", 4) is { } sides
            ? new Insets(margin.Left + sides[0] * density, margin.Top + sides[1] * density, margin.Right + sides[2] * density, margin.Bottom + sides[3] * density)
            : default;
        var pivot = drawing.Numbers("pivot", 2) is [var x, var y]
            ? (new Vector2(x, y) - drawing.Corner) * density
            : new Vector2(left + right, top + bottom) / 2;
        sheet.Add(name, picture, picture.PivotAt(pivot), density, border, margin);
    }

    public static string Name(string folder, string file) => Path.GetRelativePath(folder, file).Replace('\\', '/');
}
