using System.Text;
using System.Text.Json;
using System.Text.Json.Serialization;
using ContentBuilder.Bundles;
using ContentBuilder.Drawings;
using ContentBuilder.Master;
using ContentBuilder.Sounds;
using ContentBuilder.Vectors;
using Engine;
using Varnel.Ostrel.Proto;

namespace ContentBuilder.Items;

/// <summary>One item's folder: "art.svg" gives its sprites and its template, unless it has a "template.xml" of its own.</summary>
sealed class ItemFolder(string folder)
{
    /// <summary>In place of "art.svg", for an item that is played as a vector animation.</summary>
    const string VectorFile = "vector.svg";

    const string IconFile = "icon.svg";

    readonly string folder = folder;
    readonly Lazy<Record?> record = new(() => Read(Path.Combine(folder, "item.json")));

    public string Id { get; } = Path.GetFileName(folder);

    /// <summary>The first two parts of the id: items that share them share their bundles.</summary>
    public string Group => string.Join('-', Id.Split('-')[..2]).ToLowerInvariant();

    /// <summary>Where the game looks for its bundles.</summary>
    public string Kind => Id[(Id.LastIndexOf('-') + 1)..] switch
    {
        "F" => "fashion",
        "P" => "pot",
        "FR" => "fruit",
        "BG" => "badge",
        "CP" => "perfume",
        "TK" when IsEventTicket => "event_ticket",
        _ => "system",
    };

    /// <summary>For items that are more than their drawing.</summary>
    public string Template => Path.Combine(folder, "template.xml");

    public bool HasTemplate => Kind is "fashion" or "pot";

    bool IsEventTicket =>
        WireNames.TryParse<ItemType>(record.Value?.Type ?? "", out var type) && ItemTable.CategoryOf(type) == ItemCategory.EventTicket;

    bool IsWorn => Kind == "fashion";

    /// <summary>The folders of this item and of those whose drawings it borrows.</summary>
    public IEnumerable<string> Sources =>
    [
        folder,
        .. Like() is { } like ? new ItemFolder(like.Folder).Sources : [],
        .. Parts().Where(part => Directory.Exists(part.folder)).SelectMany(part => part.Sources),
        .. Fruit() is { } fruit ? [Path.GetDirectoryName(fruit)!] : Array.Empty<string>(),
    ];

    public void Fill(BundleWriter bundle, SheetBuilder sheet, Rig rig, PackedSounds sounds)
    {
        if (Art() is { } art)
        {
            if (IsWorn) AvatarArt.AddSprites(sheet, art, rig, Id);
            else RoomArt.AddSprites(sheet, art, Id);
            var fruit = Fruit();
            if (fruit is not null) AddPart(sheet, Drawing.Load(fruit), "fruit");
            if (!File.Exists(Template))
            {
                var template = IsWorn ? AvatarArt.Template(art, rig, Id)
                    : RoomArt.Template(
                        art, Id, hasFruit: fruit is not null, hasTimeline: File.Exists(Path.Combine(folder, "timeline.xml")));
                bundle.Add(Id + ".xml", Encoding.UTF8.GetBytes(template.ToString()));
            }
        }
        else if (Directory.EnumerateFiles(folder, "sound.*").Any() && !File.Exists(Template))
        {
            // A record is heard and never seen.
            bundle.Add(Id + ".xml", Encoding.UTF8.GetBytes($"<SoundItemObject name='{Id}' soundAsset='{Id}/{Id}'/>"));
        }
        foreach (var file in Directory.GetFiles(folder)) AddFile(bundle, sheet, sounds, file);
    }

    void AddFile(BundleWriter bundle, SheetBuilder sheet, PackedSounds sounds, string file)
    {
        switch (Path.GetFileName(file), Path.GetExtension(file))
        {
            case ("art.svg" or "icon.svg", _) or (_, ".json"):
                break;
            case (var sound, _) when SoundFolder.IsSound(sound):
                // The game identifies music by its name, and requests a record's music again by that name.
                var name = Path.ChangeExtension(sound, null);
                sounds.Add(bundle, $"{Id}/{(name == Family.OfItem ? Id : name)}", file);
                break;
            case ("template.xml", _):
                bundle.Add(Id + ".xml", File.ReadAllBytes(file));
                break;
            case (VectorFile, _):
                bundle.Add($"{Id}/vector.zqf", new VectorArt(Drawing.Load(file)).ToZqf());
                break;
            case (var part, ".svg"):
                AddPart(sheet, Drawing.Load(file), Path.ChangeExtension(part, null));
                break;
            case (var other, _):
                bundle.Add($"{Id}/{other}", File.ReadAllBytes(file));
                break;
        }
    }

    /// <summary>The picture in lists: "icon.svg", the whole drawing or those of a set's parts, as large as fits into a square.</summary>
    public void AddIcon(SheetBuilder sheet, Mannequin mannequin, string suffix, int side)
    {
        var icon = Icon();
        var drawings = icon is not null ? [icon]
            : Art() is { } art ? [art]
            : Parts().Select(part => part.Art()).OfType<Drawing>().ToArray();
        if (drawings.Length == 0)
        {
            if (record.Value is not null) throw new ContentException(RecordFile, 1, $"{Id} has no picture");
            return;
        }

        if (IsWorn && icon is null) drawings = mannequin.Wear(drawings);
        else drawings = Array.ConvertAll(drawings, drawing => drawing.CloseUp());

        // Small things are enlarged only so far, but a close-up fills its square.
        var most = Math.Max(4, (side - 2) / drawings[0].ViewBox.Width);
        var rough = Draw(0.5f).Trim();
        var density = Math.Min(most, 0.5f * (side - 2) / Math.Max(rough.Width, rough.Height));
        // All items stand side by side, so the outlines of small things, which are enlarged more, have to be finer.
        var ink = Math.Clamp(side / (240 * density), 0.5f, 1);
        sheet.Add(Id + suffix, Draw(density, ink).Trim().Center(side), new(0.5f, 0.5f));

        // A set names its front part first, which also knows the colours.
        Raster Draw(float density, float ink = 1) => drawings.Reverse()
            .Select(drawing => drawing.DrawIcon(density, drawings[0].HairColors, ink)).Aggregate((back, front) => back.Under(front));
    }

    /// <summary>What is drawn for lists alone. An item in other colours shares it.</summary>
    Drawing? Icon()
    {
        var own = new[] { VectorFile, IconFile }.Select(name => Path.Combine(folder, name)).FirstOrDefault(File.Exists);
        if (own is not null) return Drawing.Load(own);

        return Like() is { } like && Path.Combine(like.Folder, IconFile) is var icon && File.Exists(icon) ? Drawing.Load(icon, like.Colors) : null;
    }

    IEnumerable<ItemFolder> Parts() =>
        (record.Value?.SetItemIds ?? []).Select(id => new ItemFolder(Path.Combine(Path.GetDirectoryName(folder)!, id)));

    /// <summary>What a tree bears looks on it as it does in lists.</summary>
    string? Fruit()
    {
        var tree = Path.Combine(folder, "tree.json");
        if (!File.Exists(tree)) return null;

        using var json =
            JsonDocument.Parse(File.ReadAllBytes(tree), new() { AllowTrailingCommas = true, CommentHandling = JsonCommentHandling.Skip });
        var picture = json.RootElement.TryGetProperty("fruit_id", out var id)
            ? Path.Combine(Path.GetDirectoryName(folder)!, id.ToString(), "icon.svg")
            : "";
        return File.Exists(picture) ? picture : null;
    }

    void AddPart(SheetBuilder sheet, Drawing part, string name)
    {
        var density = part.Numbers("density", 1)?[0] ?? 2;
        var picture = part.Draw(null, density).Trim();
        sheet.Add($"{Id}/{name}", picture, picture.PivotAt(-part.Corner * density), density);
    }

    Drawing? Art() => Own() ?? (Like() is { } like ? new ItemFolder(like.Folder).Own(like.Colors) : null);

    Drawing? Own(IReadOnlyDictionary<string, string>? colors = null)
    {
        var file = Path.Combine(folder, "art.svg");
        if (!File.Exists(file)) return null;

        var art = Drawing.Load(file, colors);
        if (WireNames.TryParse<ItemType>(record.Value?.Type ?? "", out var type)) art.SetDefault("type", $"{(int)type}");
        return art;
    }

    /// <summary>The item whose drawing this one has, in other colours.</summary>
    (string Folder, IReadOnlyDictionary<string, string> Colors)? Like()
    {
        if (record.Value is not { Like: { } like } own) return null;

        var other = Path.Combine(Path.GetDirectoryName(folder)!, like);
        if (!File.Exists(Path.Combine(other, "art.svg")))
            throw new ContentException(RecordFile, Array.FindIndex(File.ReadAllLines(RecordFile), line => line.Contains("\"like\"")) + 1,
                $"there is no drawing of {like}");
        return (other, own.Recolor ?? []);
    }

    string RecordFile => Path.Combine(folder, "item.json");

    static Record? Read(string file)
    {
        try
        {
            return File.Exists(file) ? JsonSerializer.Deserialize<Record>(File.ReadAllBytes(file), JsonSerializerOptions.Web) : null;
        }
        catch (JsonException e)
        {
            throw new ContentException(file, (int)(e.LineNumber ?? 0) + 1, e.Message);
        }
    }

    /// <summary>What the drawing depends on; the rest of the file is the item's master record.</summary>
    sealed record Record(
        string? Type, string? Like, Dictionary<string, string>? Recolor, [property: JsonPropertyName("set_item_ids")] string[]? SetItemIds);
}
