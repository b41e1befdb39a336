namespace Varnel.Ostrel.Inventory;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

/// <summary>The pictures, name and marks of an item in a presentation or popup. A template leaves out what it doesn't show.</summary>
public sealed class ItemCard : Component
{
    /// <summary>Their pictures fill a square. Smaller, its corners stay within a round medal.</summary>
    static readonly ItemType[] views = [ItemType.Fence, ItemType.Frame, ItemType.Sky, ItemType.SkyDecoTop, ItemType.SkyDecoBottom];

    const float ViewScale = 0.84f;

    /// <summary>Each shows the item's large picture.</summary>
    [FromTemplate] Q7Image[] pictures = [];
    [FromTemplate] Label itemNameText = null!;
    [FromTemplate] Label? itemCountText;
    [FromTemplate] Node? newIcon;
    [FromTemplate] Q7Image? rareIcon;
    [FromTemplate] Q7Image? itemType;
    [FromTemplate] Q7Image[] itemAttributes = [];
    [FromTemplate] ItemRaritySpriteHolder? rarityIcons;
    [FromTemplate] ItemTypeSpriteHolder? itemTypeIcons;
    [FromTemplate] ItemAttributeSpriteHolder? attributeIcons;

    /// <param name="count">Hidden when empty.</param>
    public void Show(ClientItemMst master, string name, string count, bool isNew)
    {
        foreach (var picture in pictures)
        {
            picture.ShowLarge(master);
            picture.Node.Scale = Vector3.One * (views.Contains(master.Type) ? ViewScale : 1);
        }
        itemNameText.Text = name;
        itemCountText?.Text = count;
        itemCountText?.Node.Active = count != "";
        newIcon?.Active = isNew;
        if (rareIcon != null) rarityIcons?.Show(rareIcon, master.Rarity);
        if (itemType != null) itemTypeIcons?.Show(itemType, master.Type);
        attributeIcons?.Show(itemAttributes, master.Attributes);
    }
}
