/*
 * Plans one bundle from all files below a folder, or none if the folder is missing. Plan only
 * gathers inputs; the work is done when the plan's Fill runs. That copies the other files as they
 * are, draws the SVG files group by group through BundleCache, and lets Merge join the groups'
 * sheets into one. Add and Name also serve AssetFolders, which draws into a sheet of its own.
 */
using System.Numerics;
using System.Text;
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
        // The rig lies beside the folder, not in it, so it is added to the inputs by hand;
        // otherwise a changed rig would not change the bundle's hash.
        var rig = Path.Combine(Path.GetDirectoryName(folder)!, Rig.File);
        var inputs = File.Exists(rig) ? [.. files, rig] : files;
        return [new BundlePlan(ContentBuild.Builtin, inputs, bundle => Fill(bundle, folder, files, rig, build))];
    }

    static void Fill(BundleWriter bundle, string folder, string[] files, string rig, string build)
    {
        var drawings = files.Where(file => file.EndsWith(".svg")).ToArray();
        foreach (var file in files.Except(drawings)) bundle.Add(Name(folder, file), File.ReadAllBytes(file));

        var groups = drawings.GroupBy(file => GroupOf(Name(folder, file))).OrderBy(group => group.Key, StringComparer.Ordinal).ToList();
        var drawn = new BundleFile[groups.Count];
        // Each result goes to the slot of its group, so the sorted order holds whichever group is
        // finished first.
        Parallel.For(0, groups.Count, i => drawn[i] = Draw(folder, groups[i], rig, build));
        Merge(bundle, drawn);
        TemplateCheck.Run(bundle, files.Where(file => file.EndsWith(".xml")));
    }

    /// <summary>Drawings are packed and cached by folder: "kit", "Tips", "UI/Title".</summary>
    static string GroupOf(string path) => path.Split('/') switch
    {
        ["UI", var feature, _, ..] => $"UI/{feature}",
        [var top, _, ..] => top,
        _ => "top",
    };

    static BundleFile Draw(string folder, IGrouping<string, string> drawings, string rig, string build)
    {
        // Only groups with avatar art are hashed with the rig, so the others stay cached when it
        // changes.
        var usesRig = drawings.Any(IsAvatarArt) && File.Exists(rig);
        var hash = Stamps.Hash(folder, usesRig ? drawings.Append(rig) : drawings, Stamps.Drawings);
        return BundleCache.Get(build, $"sprites {drawings.Key}", hash, pages =>
        {
            // Loaded on first use and shared by the parallel calls of Add; a group without avatar
            // art never reads the file, which may not exist.
            var bones = new Lazy<Rig>(() => Rig.Load(rig));
            var sheet = new SheetBuilder { Folder = $"pages/{drawings.Key}" };
            Parallel.ForEach(drawings, file => Add(sheet, folder, file, bones));
            sheet.Write(pages);
        });
    }

    /// <summary>Makes one sheet of several.</summary>
    static void Merge(BundleWriter bundle, IEnumerable<BundleFile> parts)
    {
        var pages = new List<SpriteSheet.Page>();
        var sprites = new List<SpriteSheet.Entry>();
        foreach (var part in parts)
        {
            if (part[SpriteSheet.Path] is not { } text) continue;

            var sheet = SpriteSheet.Read(Encoding.UTF8.GetString(text.Span))!;
            // Page numbers count from 0 in each part and are shifted by the pages already
            // collected: after a part with 2 pages, page 0 becomes 2. So the part's own pages may
            // be added only after this.
            sprites.AddRange(sheet.Sprites.Select(sprite => sprite with { Page = pages.Count + sprite.Page }));
            pages.AddRange(sheet.Pages);
            foreach (var path in part.Paths.Where(path => path != SpriteSheet.Path)) bundle.Add(path, part[path]!.Value);
        }
        if (sprites.Count > 0) bundle.Add(SpriteSheet.Path, Encoding.UTF8.GetBytes(new SpriteSheet(pages, sprites).Write()));
    }

    static bool IsAvatarArt(string file) => Path.GetFileName(file) == "art.svg";

    public static void Add(SheetBuilder sheet, string folder, string file, Lazy<Rig> bones)
    {
        var name = Path.ChangeExtension(Name(folder, file), null);
        var drawing = Drawing.Load(file);
        if (IsAvatarArt(file))
        {
            AvatarArt.AddSprites(sheet, drawing, bones.Value, Path.GetDirectoryName(name)!.Replace('\\', '/'));
            return;
        }

        var density = drawing.Numbers("density", 1)?[0] ?? 1;
        var size = drawing.Numbers("size", 2) ?? [drawing.ViewBox.Width, drawing.ViewBox.Height];
        // The drawn rectangle begins at 0, or fills the view box where no size is given.
        var start = drawing.Data("size") is null ? drawing.Corner : Vector2.Zero;
        // The edges of the drawn rectangle in pixels from the view box's corner: with a view box
        // that begins at -10, a start of 0 and density 2, left is 20.
        int left = (int)MathF.Round((start.X - drawing.ViewBox.Left) * density),
            top = (int)MathF.Round((start.Y - drawing.ViewBox.Top) * density);
        int right = left + (int)MathF.Round(size[0] * density), bottom = top + (int)MathF.Round(size[1] * density);

        var picture = drawing.Draw(null, density).Trim(left, top, right, bottom);
        // How far the trimmed picture reaches beyond the rectangle on each side: left 20 and a
        // picture that begins at 16 give 4.
        var margin = new Insets(left - picture.X, top - picture.Y, picture.X + picture.Width - right, picture.Y + picture.Height - bottom);
        // Borders are given from the rectangle's edges, so the margin is added to count them from
        // the picture's: 5 units at density 2 with a margin of 4 make 14.
        var border = drawing.Numbers("border", 4) is { } sides
            ? new Insets(margin.Left + sides[0] * density, margin.Top + sides[1] * density, margin.Right + sides[2] * density,
                margin.Bottom + sides[3] * density)
            : default;
        // Either way in pixels of the untrimmed drawing; without a given pivot it is the
        // rectangle's centre.
        var pivot = drawing.Numbers("pivot", 2) is [var x, var y]
            ? (new Vector2(x, y) - drawing.Corner) * density
            : new Vector2(left + right, top + bottom) / 2;
        sheet.Add(name, picture, picture.PivotAt(pivot), density, border, margin);
    }

    /// <summary>
    /// Forward slashes on every system, since GroupOf splits at them and the result names assets.
    /// </summary>
    public static string Name(string folder, string file) => Path.GetRelativePath(folder, file).Replace('\\', '/');
}
