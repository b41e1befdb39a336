namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Proto;

/// <summary>The gacha tickets' names, from the most common to the rarest.</summary>
public static class LootboxTicketDefine
{
    public static readonly IReadOnlyDictionary<ItemRarity, string> Names = new SortedList<ItemRarity, string>
    {
        [ItemRarity.Normal] = "ガチャ券",
        [ItemRarity.Rare] = "Rガチャ券",
        [ItemRarity.SuperRare] = "SRガチャ券",
    };
}
