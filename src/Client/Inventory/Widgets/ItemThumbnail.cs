namespace Varnel.Ostrel.Inventory;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

/// <summary>The two ways in which item widgets ask for a picture.</summary>
public static class ItemThumbnail
{
    static readonly ItemType[] views = [ItemType.Fence, ItemType.Frame, ItemType.Sky, ItemType.SkyDecoTop, ItemType.SkyDecoBottom];

    /// <summary>Shows the small picture, or hides the image for an empty id. Without a category the id decides.</summary>
    public static void ShowSmall(this Q7Image thumb, string? itemId, ItemCategory category, bool setNativeSize = false)
    {
        thumb.Node.Active = !string.IsNullOrEmpty(itemId);
        if (string.IsNullOrEmpty(itemId)) return;

        var type = category == ItemCategory.None ? Q7Image.IdToType(itemId) : Q7Image.CategoryToType(category);
        thumb.SetItemThumbnailAsync(type, IconSize.S, itemId, setNativeSize, variant: "");
    }

    public static void ShowLarge(this Q7Image thumb, ClientItemMst master) =>
        thumb.SetItemThumbnailAsync(master.Category, IconSize.L, master.Id, setNativeSize: false, variant: "");

    /// <summary>Views fill a square. On a round ground they are smaller, so that their corners stay within it.</summary>
    /// <param name="ground">The ground's width, in widths of the picture.</param>
    public static float ScaleOnRound(ItemType type, float ground = 1.12f) => views.Contains(type) ? 0.75f * ground : 1;
}
