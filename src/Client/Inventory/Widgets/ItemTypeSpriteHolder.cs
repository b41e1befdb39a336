namespace Varnel.Ostrel.Inventory;

using Varnel.Ostrel.Proto;

/// <summary>The icons of the item types.</summary>
public sealed class ItemTypeSpriteHolder : SpriteHolder<ItemType>
{
    /// <summary>Shows the type's icon at its own size. The icon's parent is its frame, which is hidden when there is none.</summary>
    public void Show(Image icon, ItemType type)
    {
        icon.Sprite = Get(type);
        icon.NativeSize();
        icon.Node.Parent!.Active = icon.Sprite != null;
    }
}
