namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

/// <summary>An item as a lineup or a shelf shows it.</summary>
/// <param name="DisplayId">The avatar that tries it on.</param>
/// <param name="UserStock">How many the player owns.</param>
public sealed record DisplayParam(
    int DisplayId, string ItemId, ItemCategory Category, ItemType Type, ItemRarity Rarity, IReadOnlyList<ItemAttribute> Attributes,
    int UserStock)
{
    public DisplayParam(int displayId, ClientItemMst master, int userStock)
        : this(displayId, master.Id, master.Category, master.Type, master.Rarity, master.Attributes, userStock) { }

    /// <summary>A store's product, with its price, its frame and the colour in which its stock is written.</summary>
    public string ProductId { get; init; } = "";
    public int Price { get; init; }
    public string FrameUrl { get; init; } = "";
    public Color StockTextColor { get; init; }

    public bool IsFashion => Category is ItemCategory.Fashion or ItemCategory.PelorinPerfume;
}
