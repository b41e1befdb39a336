using System.Text;
using System.Text.Json;
using ContentBuilder.Bundles;
using ContentBuilder.Drawings;
using Engine;

namespace ContentBuilder.Items;

/// <summary>One item's folder: "art.svg" gives its sprites and its template, unless it has a "template.xml" of its own.</summary>
sealed class ItemFolder(string folder)
{
    public string Id { get; } = Path.GetFileName(folder);

    /// <summary>The first two parts of the id: items that share them share their bundles.</summary>
    public string Group => string.Join('-', Id.Split('-')[..2]).ToLowerInvariant();

    public bool IsWorn => Id.EndsWith("-F");
    public bool IsInRoom => Id.EndsWith("-P");

    /// <summary>The folders of this item and of those whose drawings it borrows.</summary>
    public IEnumerable<string> Sources => Like() is { } like ? [folder, .. new ItemFolder(like.Folder).Sources] : [folder];

    public void Fill(BundleWriter bundle, SheetBuilder sheet, Rig rig)
    {
        if (Art() is { } art)
        {
            if (IsWorn) AvatarArt.AddSprites(sheet, art, rig, Id);
            else RoomArt.AddSprites(sheet, art, Id);
        }
        var own = Path.Combine(folder, "template.xml");
        if (!File.Exists(own) && Art() is { } drawing)
        {
            var template = IsWorn ? AvatarArt.Template(drawing, rig, Id) : RoomArt.Template(drawing, Id);
            bundle.Add(Id + ".xml", Encoding.UTF8.GetBytes(template.ToString()));
        }
        foreach (var file in Directory.GetFiles(folder))
        {
            switch (Path.GetFileName(file), Path.GetExtension(file))
            {
                case ("art.svg" or "icon.svg" or "sound.ogg", _) or (_, ".json"):
                    break;
                case ("template.xml", _):
                    bundle.Add(Id + ".xml", File.ReadAllBytes(file));
                    break;
                case (var part, ".svg"):
                    AddPart(sheet, Drawing.Load(file), Path.ChangeExtension(part, null));
                    break;
                case (var other, _):
                    bundle.Add($"{Id}/{other}", File.ReadAllBytes(file));
                    break;
            }
        }
    }

    /// <summary>The picture in lists: "icon.svg", or the whole drawing, as large as fits into a square.</summary>
    public void AddIcon(SheetBuilder sheet, string suffix, int side)
    {
        var icon = Path.Combine(folder, "icon.svg");
        if ((File.Exists(icon) ? Drawing.Load(icon) : Art()) is not { } art) return;

        var rough = art.DrawPlain(0.5f).Trim();
        var density = Math.Min(4, 0.5f * (side - 2) / Math.Max(rough.Width, rough.Height));
        sheet.Add(Id + suffix, art.DrawPlain(density).Trim().Center(side), new(0.5f, 0.5f));
    }

    void AddPart(SheetBuilder sheet, Drawing part, string name)
    {
        var picture = part.Draw(null, 2).Trim();
        sheet.Add($"{Id}/{name}", picture, picture.PivotAt(-part.Corner * 2), 2);
    }

    Drawing? Art()
    {
        var file = Path.Combine(folder, "art.svg");
        if (File.Exists(file)) return Drawing.Load(file);
        return Like() is { } like ? new ItemFolder(like.Folder).Recolored(like.Colors) : null;
    }

    Drawing? Recolored(IReadOnlyDictionary<string, string> colors) =>
        File.Exists(Path.Combine(folder, "art.svg")) ? Drawing.Load(Path.Combine(folder, "art.svg"), colors) : null;

    /// <summary>"like" and "recolor" of the item's record.</summary>
    (string Folder, IReadOnlyDictionary<string, string> Colors)? Like()
    {
        var file = Path.Combine(folder, "item.json");
        if (!File.Exists(file)) return null;

        try
        {
            using var record = JsonDocument.Parse(File.ReadAllBytes(file));
            if (!record.RootElement.TryGetProperty("like", out var like)) return null;

            var other = Path.Combine(Path.GetDirectoryName(folder)!, like.GetString()!);
            if (!File.Exists(Path.Combine(other, "art.svg"))) throw new ContentException(file, LineOf(file, "\"like\""), $"there is no drawing of {like}");
            var colors = record.RootElement.TryGetProperty("recolor", out var recolor) ? recolor.Deserialize<Dictionary<string, string>>()! : [];
            return (other, colors);
        }
        catch (JsonException e)
        {
            throw new ContentException(file, (int)(e.LineNumber ?? 0) + 1, e.Message);
        }
    }

    static int LineOf(string file, string word) => Array.FindIndex(File.ReadAllLines(file), line => line.Contains(word)) + 1;
}
