using System.Text.RegularExpressions;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

namespace ContentBuilder.Master;

/// <summary>The records of all items, from the "item.json" of their folders.</summary>
sealed partial class ItemTable
{
    /// <summary>What a master record may name as its colours.</summary>
    static readonly string[] colors =
    [
        "RED", "ORANGE", "YELLOW", "GREEN", "BLUE", "PURPLE", "PINK", "BROWN", "BEIGE", "GRAY", "WHITE", "BLACK", "GOLD", "SILVER",
        "COLORFUL", "CLEAR",
    ];

    /// <summary>
    /// These words are matched with those in a drawing's "data-trans". Only "glitter" stands for an
    /// attribute of its own, which DrawnMarks tests separately.
    /// </summary>
    static readonly (string Word, ItemAttribute Mark)[] drawnMarks =
    [
        ("glitter", ItemAttribute.Effect), ("body", ItemAttribute.ColorLink), ("hair", ItemAttribute.ColorLinkHair),
        ("eye", ItemAttribute.ColorLinkEye),
    ];

    readonly Dictionary<string, MessageFile<ClientItemMst>> items = [];

    public ItemTable(Sources sources)
    {
        foreach (var (id, file) in sources.Find("items/*/item.json"))
            sources.Try(() =>
            {
                // The same file also describes how the item is drawn.
                var item = new MessageFile<ClientItemMst>(file, "like", "recolor");
                // The id comes from the folder and the category from the type, so whatever the
                // file says of them is overwritten. The category must be set before the defaults
                // below, which depend on it.
                var master = item.Message;
                master.Id = id;
                master.Category = CategoryOf(master.Type);
                // Front and back hair are Fashion by category but get neither default. A pot gets
                // both, and a PelorinFruit only is_present.
                var isGood = master.Category is ItemCategory.Fashion or ItemCategory.Pot
                    && master.Type is not (ItemType.FrontHair or ItemType.BackHair);
                // The default applies only where the file is silent, so an explicit false stays.
                if (!item.Tells("is_present")) master.IsPresent = isGood || master.Category == ItemCategory.PelorinFruit;
                if (!item.Tells("is_recycle")) master.IsRecycle = isGood;
                master.Attributes.AddRange(DrawnMarks(item));
                // Added last, so an item that failed in a step above isn't in the table.
                items.Add(master.Id, item);
            });
    }

    /// <summary>
    /// Each call builds a new reply, but the messages in it are the table's own, so a change to
    /// them shows in both.
    /// </summary>
    public ClientItemMstReply Table => new() { ItemList = { items.Values.Select(item => item.Message) } };

    public IEnumerable<MessageFile<ClientItemMst>> All => items.Values;

    public ClientItemMst? Find(string id) => items.GetValueOrDefault(id)?.Message;

    /// <summary>
    /// An unknown id gives None instead of an exception, which the hair check in Faults relies on.
    /// </summary>
    public ItemType TypeOf(string id) => Find(id)?.Type ?? ItemType.None;

    /// <summary>A fault for each item of the type that has no such file in its folder.</summary>
    public IEnumerable<ContentException> Lacking(ItemType type, string file) =>
        All.Where(item => item.Message.Type == type && !File.Exists(Path.Combine(item.Folder, file)))
            .Select(item => item.Fault("type", $"{item.Message.Id} has no {file} beside it"));

    public IEnumerable<ContentException> Faults() => items.Values.SelectMany(Faults);

    IEnumerable<ContentException> Faults(MessageFile<ClientItemMst> file)
    {
        var item = file.Message;
        if (item.Type == ItemType.None) yield return file.Fault("type", $"{item.Id} has no type");
        if (item.Name == "") yield return file.Fault("name", $"{item.Id} has no name");
        // The id leads to the pictures. A file manager's copy has another name.
        var kind = item.Category switch { ItemCategory.Fashion => "F", ItemCategory.Pot => "P", _ => "[A-Z]+" };
        // For Fashion "10-2-F" passes, while "10-2-P" and "10-2-F copy" fail. Categories other
        // than Fashion and Pot may end in any capitals.
        if (!Regex.IsMatch(item.Id, $"^[0-9-]+-{kind}$"))
            yield return file.Fault("type", $"the folder '{item.Id}' isn't named like others of its type");

        // The avatars' defaults, currencies and the like are never listed.
        if (!item.Id.StartsWith('0'))
        {
            // Ids that start with 0 skip this check and the next. The start counts in
            // milliseconds, and one left out is 0 and fails.
            if (item.Rarity == ItemRarity.None) yield return file.Fault("rarity", $"{item.Id} has no rarity");
            // What is dated ahead is announced by the store that will sell it.
            if (item.StartAt < 1 || item.StartAt > DateTimeOffset.UtcNow.AddYears(1).ToUnixTimeMilliseconds())
                yield return file.Fault("start_at", $"{item.Id} has no start in the past or within a year");
        }
        // Except also removes repeats, so a wrong colour named twice gives one fault.
        foreach (var color in item.Colors.Except(colors)) yield return file.Fault(color, $"there is no colour '{color}'");
        foreach (var part in item.SetItemIds.Where(part => !items.ContainsKey(part)))
            yield return file.Fault(part, $"there is no item {part}");
        // Sorting lets the file name the two parts in either order. The expected list must
        // therefore follow the enum's numbers, and an unknown part counts as None and fails.
        if (item.Type == ItemType.Hair && !item.SetItemIds.Select(TypeOf).Order().SequenceEqual([ItemType.FrontHair, ItemType.BackHair]))
            yield return file.Fault("set_item_ids", $"{item.Id} needs one front and one back hair");
        // An unknown id gives a null category, which equals none, so it is reported like a wrong
        // one.
        if (item.AssetItemId != "" && items.GetValueOrDefault(item.AssetItemId)?.Message.Category != item.Category)
            yield return file.Fault("asset_item_id", $"there is no item {item.AssetItemId} of the same category");
    }

    /// <summary>What lists tell of a drawing: that it glitters, and which of the wearer's colours it takes.</summary>
    static IEnumerable<ItemAttribute> DrawnMarks(MessageFile<ClientItemMst> item)
    {
        var art = Path.Combine(item.Folder, "art.svg");
        // With "like" set to B, the drawing is that of the sibling folder B, even if the item has
        // its own.
        if (item.Other("like") is { } like) art = Path.Combine(Path.GetDirectoryName(item.Folder)!, like, "art.svg");
        if (!File.Exists(art)) return [];

        var drawing = File.ReadAllText(art);
        // For data-trans="body hair" the marks are ColorLink and ColorLinkHair. Only the first
        // such attribute is read, and without one no colours are taken.
        var taken = TakenColors().Match(drawing).Groups[1].Value.Split(' ');
        return drawnMarks.Where(mark => mark.Word == "glitter" ? drawing.Contains(" data-glitter=") : taken.Contains(mark.Word))
            .Select(mark => mark.Mark);
    }

    [GeneratedRegex(" data-trans=\"([^\"]*)\"")]
    private static partial Regex TakenColors();

    /// <summary>
    /// The arms are tried from the top, so "&lt; 500" means 400 to 499. Numbers in the gaps, such
    /// as 1100 to 1199 or 1400 to 1599, fall through to Function.
    /// </summary>
    public static ItemCategory CategoryOf(ItemType type) => (int)type switch
    {
        0 => ItemCategory.None,
        < 400 => ItemCategory.Fashion,
        < 500 => ItemCategory.Pot,
        < 600 => ItemCategory.PelorinPerfume,
        < 700 => ItemCategory.PelorinFruit,
        < 1000 => ItemCategory.Badge,
        < 1100 => ItemCategory.CurrencyVozi,
        >= 1200 and < 1300 => ItemCategory.GachaTicket,
        >= 1300 and < 1400 or >= 1600 and < 1700 => ItemCategory.EventTicket,
        _ => ItemCategory.Function,
    };
}
