namespace Varnel.Ostrel.Inventory;

using Varnel.Ostrel.Proto;

/// <summary>The icons of the item attributes.</summary>
public sealed class ItemAttributeSpriteHolder : SpriteHolder<ItemAttribute>
{
    /// <summary>Fills the slots with as many attributes as fit, and hides the others.</summary>
    public void Show(IReadOnlyList<Image> slots, IReadOnlyList<ItemAttribute> attributes)
    {
        for (var i = 0; i < slots.Count; i++)
        {
            slots[i].Sprite = i < attributes.Count ? Get(attributes[i]) : null;
            slots[i].Node.Active = slots[i].Sprite != null;
        }
    }
}
