/*
 * Supplies the item master data that the client tests share, with constants for the ids and a
 * reply that holds an item for each of them. Rarity, colour and type differ just enough for
 * sorting and filters to tell the items apart: the dress is SuperRare, the hat Rare and the rest
 * Normal. A change here shifts the expected orders and texts in the tests that use the table.
 */
namespace Client.Tests.Items;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

/// <summary>A few items of every kind that the rules tell apart.</summary>
static class ItemTable
{
    /// <summary>
    /// These are constants so that they can stand in InlineData, which takes nothing else.
    /// </summary>
    public const string Hat = "1-1-1-F", Shirt = "1-1-2-F", Dress = "1-1-3-F",
        HairSet = "1-2-1-F", FrontHair = "1-2-2-F", BackHair = "1-2-3-F", Bed = "2-1-1-P",
        Fruit = "3-1-1-FR", Zorido = "0000-1-2-CK", Vozi = "0000-1-1-CH",
        CloakSpace = "4-1-1-FN", TreeTicket = "4-1-2-TK", Breach = "4-1-3-TK",
        Exclusive = "4-1-4-TK", GachaTicket = "4-2-1-TK", EventTicket = "4-2-2-TK";

    /// <summary>
    /// Noon in the middle of May 2021 stays in the same month and year in whichever time zone it is
    /// read, so filters by release month give a stable result.
    /// </summary>
    public static readonly long Released = new DateTimeOffset(2021, 5, 15, 12, 0, 0, TimeSpan.Zero).ToUnixTimeMilliseconds();

    /// <summary>
    /// A new reply is built at each read, so a test may add items or change flags without touching
    /// those of another.
    /// </summary>
    public static ClientItemMstReply All => new()
    {
        ItemList =
        {
            Item(Hat, ItemCategory.Fashion, ItemType.AccessoryHead, "赤いぼうし", ItemRarity.Rare, "RED", "WHITE"),
            Item(Shirt, ItemCategory.Fashion, ItemType.Tops, "あおシャツ", ItemRarity.Normal, "BLUE"),
            Item(Dress, ItemCategory.Fashion, ItemType.Onepiece, "あおドレス", ItemRarity.SuperRare, "BLUE", "TEAL"),
            Item(HairSet, ItemCategory.Fashion, ItemType.Hair, "かみ"),
            Item(FrontHair, ItemCategory.Fashion, ItemType.FrontHair, "まえがみ"),
            Item(BackHair, ItemCategory.Fashion, ItemType.BackHair, "うしろがみ"),
            Item(Bed, ItemCategory.Pot, ItemType.Bed, "ベッド"),
            Item(Fruit, ItemCategory.PelorinFruit, ItemType.Fruit, "もも"),
            Item(Vozi, ItemCategory.CurrencyVozi, ItemType.CurrencyVozi, "zu"),
            Item(Zorido, ItemCategory.CurrencyVozi, ItemType.CurrencyZorido, "ziv"),
            Item(CloakSpace, ItemCategory.Function, ItemType.FunctionCloakItemMaxUp, "クロークわく"),
            Item(TreeTicket, ItemCategory.Function, ItemType.PeloraTreeTicket, "木チケット"),
            Item(Breach, ItemCategory.Function, ItemType.BreachTicket, "ブリーチ"),
            Item(Exclusive, ItemCategory.Function, ItemType.ExclusiveTicket, "せんよう"),
            Item(GachaTicket, ItemCategory.GachaTicket, ItemType.GachaTicket1Day, "ガチャ券"),
            Item(EventTicket, ItemCategory.EventTicket, ItemType.EventLotteryTicket, "くじ券"),
        },
    };

    static ClientItemMst Item(
        string id, ItemCategory category, ItemType type, string name, ItemRarity rarity = ItemRarity.Normal, params string[] colors)
    {
        // The items share one release time, so sorting by release is a tie throughout and shows
        // the tie-break alone.
        var item = new ClientItemMst
        {
            Id = id,
            Category = category,
            Type = type,
            Name = name,
            Rarity = rarity,
            StartAt = Released,
            IsPresent = true,
            Colors = { colors },
        };
        // A hair set names its front and back parts, which are items of their own in the table;
        // the part types do not get such a list.
        if (type == ItemType.Hair) item.SetItemIds.Add([FrontHair, BackHair]);
        return item;
    }
}
