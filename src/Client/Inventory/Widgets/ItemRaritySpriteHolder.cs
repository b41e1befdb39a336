namespace Varnel.Ostrel.Inventory;

using Varnel.Ostrel.Proto;

/// <summary>The marks of the rarities.</summary>
public sealed class ItemRaritySpriteHolder : SpriteHolder<ItemRarity>
{
    /// <summary>Shows the rarity's mark, or hides the icon when there is none.</summary>
    public void Show(Image icon, ItemRarity rarity)
    {
        icon.Sprite = Get(rarity);
        icon.Node.Active = icon.Sprite != null;
    }
}
