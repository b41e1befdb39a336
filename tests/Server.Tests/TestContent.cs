/*
 * Builds the content folder that a test server reads: a copy of the built master tables, with a
 * few fixed items and trees put in front. Write copies the tables first and then has Prepend
 * rewrite two of them, so that order matters. The ids are constants that tests share, and the rows
 * refer to one another by them.
 */
namespace Varnel.Ostrel.Server.Tests;

using Google.Protobuf;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

/// <summary>The built tables, with a handful of items that tests can rely on whatever becomes of the content.</summary>
static class TestContent
{
    public const string Hat = "9001-1-001-F", Shirt = "9001-1-002-F", HairSet = "9001-1-003-F", FrontHair = "9001-1-004-F",
        BackHair = "9001-1-005-F",
        Badge = "9002-1-001-BG", Ticket = "9003-1-001-TK", MoreWishes = "9004-1-001-FN", Swing = "9005-1-001-P",
        Fruit = "9006-1-001-FR", OtherFruit = "9006-1-002-FR", OtherTree = "1045-1-001-P";

    public static readonly string Built = new ServerOptions { Data = "" }.Content;

    /// <summary>
    /// Expects a folder without tables of its own, as File.Copy throws when the name is already
    /// there.
    /// </summary>
    public static void Write(string folder)
    {
        var master = Directory.CreateDirectory(Path.Combine(folder, "master")).FullName;
        foreach (var table in Directory.GetFiles(Path.Combine(Built, "master")))
            File.Copy(table, Path.Combine(master, Path.GetFileName(table)));

        var items = new ClientItemMstReply
        {
            ItemList =
            {
                Item(Hat, ItemCategory.Fashion, ItemType.AccessoryHead),
                Item(Shirt, ItemCategory.Fashion, ItemType.Tops),
                Item(HairSet, ItemCategory.Fashion, ItemType.Hair, FrontHair, BackHair),
                Item(FrontHair, ItemCategory.Fashion, ItemType.FrontHair),
                Item(BackHair, ItemCategory.Fashion, ItemType.BackHair),
                Item(Badge, ItemCategory.Badge, ItemType.FruitBadge),
                Item(Ticket, ItemCategory.GachaTicket, ItemType.GachaTicket3Day),
                new ClientItemMst
                {
                    Id = Swing,
                    Category = ItemCategory.Pot,
                    Type = ItemType.DecoLeft,
                    Attributes = { ItemAttribute.Fureai },
                },
                Item(Fruit, ItemCategory.PelorinFruit, ItemType.Fruit),
                Item(OtherFruit, ItemCategory.PelorinFruit, ItemType.Fruit),
                Item(MoreWishes, ItemCategory.Function, ItemType.FunctionWishListMaxUp),
            },
        };
        Prepend(master, items);

        // The first tree has a badge and a NeedFruit of 10; the other two share OtherFruit and set
        // neither.
        var trees = new TreeMasterList
        {
            List =
            {
                new TreeMasterItem { TreeId = "1043-1-008-P", FruitId = Fruit, BadgeId = Badge, NeedFruit = 10 },
                new TreeMasterItem { TreeId = "1044-1-008-P", FruitId = OtherFruit },
                new TreeMasterItem { TreeId = OtherTree, FruitId = OtherFruit },
            },
        };
        Prepend(master, trees);
    }

    /// <summary>Two messages in a row read as one with the rows of both.</summary>
    static void Prepend(string master, IMessage table)
    {
        // The file bears the name of the message type, such as ClientItemMstReply.pb.
        var path = Path.Combine(master, table.GetType().Name + ".pb");
        // Protobuf joins repeated fields when it parses messages set end to end, so the old table
        // needn't be parsed here. It must exist already, or the read throws.
        File.WriteAllBytes(path, [.. table.ToByteArray(), .. File.ReadAllBytes(path)]);
    }

    /// <summary>
    /// Only an id ending in F sets IsRecycle: 9001-1-001-F does, 9004-1-001-FN doesn't. SetItemIds
    /// stays empty unless parts are given, as for HairSet.
    /// </summary>
    static ClientItemMst Item(string id, ItemCategory category, ItemType type, params string[] parts) =>
        new() { Id = id, Category = category, Type = type, Rarity = ItemRarity.Rare, SetItemIds = { parts }, IsRecycle = id.EndsWith('F') };
}
