namespace Varnel.Ostrel.Inventory;

using Varnel.Ostrel.Proto.Master;

/// <summary>The pictures, name and marks of an item in a presentation or popup. A template leaves out what it doesn't show.</summary>
public sealed class ItemCard : Component
{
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
            picture.Node.Scale = Vector3.One * ItemThumbnail.ScaleOnRound(master.Type);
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
