namespace Varnel.Ostrel.Dressup;

using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;

/// <summary>One cell of a closet list: an owned item, one offered for trying on, or a saved outfit.</summary>
public sealed class DisplayItem(string id, bool characterCreateMode) : IDisplayItem
{
    // The dress-up scene installs these for all cells each time it loads.
    public static GetHaveCount? GetHaveCountFunc { get; set; }
    public static IsEquiped? IsEquipedFunc { get; set; }
    public static GetSelectIndex? GetSelectIndexFunc { get; set; }
    public static IsFavorite? IsFavoriteFunc { get; set; }

    public ItemType type;
    public ItemCategory category;
    public ItemRarity rarity;
    public IReadOnlyList<ItemAttribute> attributes = [];
    public bool isNew, isSample, isGet, isFavorite, isPresentItem;
    public (int Free, int Stock) haveCount;
    public (bool First, bool Second) equipped, enableFrame;

    public bool isCoordItem, isDeleteMode;
    public string coordThumbUrl = "";
    public Coordinate? coordinate;

    /// <summary>The item's id, or the saved outfit's.</summary>
    public string Id { get; } = id;

    /// <summary>In character creation cells show no rarity.</summary>
    public bool CharacterCreateMode { get; } = characterCreateMode;

    /// <summary>Fetches what changes while the player dresses up.</summary>
    public void UpdateInfo()
    {
        haveCount = GetHaveCountFunc?.Invoke(Id) ?? haveCount;
        equipped = IsEquipedFunc?.Invoke(Id) ?? equipped;
        isFavorite = IsFavoriteFunc?.Invoke(Id) ?? isFavorite;
    }

    public int GetSelectIndex() => GetSelectIndexFunc?.Invoke() ?? 0;
}
