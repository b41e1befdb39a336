/*
 * Answers questions about a room's slots from two fixed tables, so a new slot needs a row in the
 * first and, if it may never be empty, one in the second. Lookups by type don't throw for a type
 * without a row: they return the zero values of an empty Slot, or the middle cell, and IsSlot
 * tells the difference. PotLayouter turns a saved name into a type, checks it with IsSlot, and
 * then places and orders the loaded item by this table. The second table must stay above
 * NotRemovedMessage, because static initializers run in textual order.
 */
namespace Varnel.Ostrel.Room;

using Varnel.Ostrel.Proto;

/// <summary>
/// A room has one slot for each type of room item. This table holds where each stands, and in which order they are drawn.
/// </summary>
public static class RoomSlots
{
    /// <summary>The size in pixels of a picture of the whole room.</summary>
    public const float SkyWidth = 1461, SkyHeight = 3164;

    /// <summary>
    /// Stands in for slots without a NearCell, such as Pot or Sky, and for types without a row.
    /// </summary>
    static readonly Vector2Int middleCell = new(9, 9);

    /// <summary>Whatever walks on the floor is drawn between the orders 12 and 512.</summary>
    static readonly Dictionary<ItemType, Slot> slots = new()
    {
        [ItemType.Frame] = new(LayoutCategory.Frame, 515, new(0, 0), FocusY: 0, PopScale: 1.05f),
        [ItemType.Bed] = new(LayoutCategory.Bed, 8, new(0, 1.6f), FocusY: 3, PopScale: 1.2f, NearCell: new(20, 20)),
        [ItemType.Bath] = new(LayoutCategory.Bath, 10, new(-3.86f, 1.06f), FocusY: 3, PopScale: 1.2f, NearCell: new(14, 23)),
        [ItemType.Toilet] = new(LayoutCategory.Toilet, 9, new(3.86f, 1.06f), FocusY: 3, PopScale: 1.2f, NearCell: new(23, 14)),
        [ItemType.Tree] = new(LayoutCategory.Tree, 7, new(0, 1.06f), FocusY: 3, PopScale: 1.05f, NearCell: new(20, 20)),
        [ItemType.Pot] = new(LayoutCategory.Pot, 11, new(0, 0), FocusY: -5, PopScale: 1.05f),
        [ItemType.Rug] = new(LayoutCategory.Rug, 6, new(0, -0.84f), FocusY: -2, PopScale: 1.1f, NearCell: new(13, 13)),
        [ItemType.Ground] = new(LayoutCategory.Ground, 5, new(0, -1.7f), FocusY: -2, PopScale: 1.05f),
        [ItemType.Fence] = new(LayoutCategory.Fence, 4, new(0, 0.71f), FocusY: 3, PopScale: 1.1f),
        [ItemType.SkyDecoTop] = new(LayoutCategory.SkyDecoTop, 3, new(0, 0), FocusY: 15.83f, PopScale: 1.05f),
        [ItemType.SkyDecoBottom] = new(LayoutCategory.SkyDecoBottom, 2, new(0, 0), FocusY: -15.83f, PopScale: 1.05f),
        [ItemType.Sky] = new(LayoutCategory.Sky, 1, new(0, 0), FocusY: 0, PopScale: 1),
        [ItemType.DecoLeft] = new(LayoutCategory.DecoLeft, 513, new(-4.84f, -3.95f), FocusY: -2, PopScale: 1.1f, NearCell: new(3, 14)),
        [ItemType.DecoCenter] = new(LayoutCategory.DecoCenter, 514, new(0, -5), FocusY: -2, PopScale: 1.1f, NearCell: new(1, 1)),
        [ItemType.DecoRight] = new(LayoutCategory.DecoRight, 512, new(4.84f, -3.95f), FocusY: -2, PopScale: 1.1f, NearCell: new(14, 3)),
        [ItemType.Sound] = new(LayoutCategory.Sound, 0, new(-4.84f, -3.95f)),
        [ItemType.SelfMotion] = new(LayoutCategory.SelfMotion, 12, new(0, 0)),
    };

    /// <summary>The slots that are never empty.</summary>
    static readonly (ItemType Type, string StarterItem, string NotRemovedMessage)[] required =
    [
        (ItemType.Tree, "1043-1-008-P", "ペローラツリーは外せません"),
        (ItemType.Bed, "1043-1-007-P", "ベッドは外せません"),
        (ItemType.Bath, "1043-1-005-P", "お風呂は外せません"),
        (ItemType.Toilet, "1043-1-006-P", "トイレは外せません"),
        (ItemType.Fence, "1043-1-010-P", "フェンスは外せません"),
        (ItemType.DecoLeft, "1043-1-002-P", "デコ(左)は外せません"),
        (ItemType.DecoCenter, "1043-1-001-P", "デコ(中央)は外せません"),
        (ItemType.DecoRight, "1043-1-003-P", "デコ(右)は外せません"),
        (ItemType.Ground, "1043-1-009-P", "グラウンドは外せません"),
        (ItemType.Pot, "1043-1-004-P", "ポットは外せません"),
        (ItemType.SkyDecoTop, "1043-1-011-P", "スカイデコ(上)は外せません"),
        (ItemType.SkyDecoBottom, "1043-1-012-P", "スカイデコ(下)は外せません"),
        (ItemType.Sky, "1043-1-013-P", "スカイは外せません"),
    ];

    /// <summary>Has an entry for exactly those slots that may not be emptied.</summary>
    public static IReadOnlyDictionary<ItemType, string> NotRemovedMessage { get; } =
        required.ToDictionary(slot => slot.Type, slot => slot.NotRemovedMessage);

    /// <summary>
    /// Builds a new list at each read, in the order of the table above. Frame, Rug, Sound and
    /// SelfMotion have no starter item, so these slots begin empty.
    /// </summary>
    public static IReadOnlyList<PotEquipItem> StarterItems => [.. required.Select(slot => EquipItem(slot.Type, slot.StarterItem))];

    /// <summary>
    /// The slot is written as a name, which DefineNameToItemType turns back into a type when the
    /// layout is placed.
    /// </summary>
    public static PotEquipItem EquipItem(ItemType type, string itemId) => new() { Position = ItemTypeToDefineName(type), ItemId = itemId };

    /// <summary>
    /// PotLayouter relies on this to refuse a layout entry before loading anything; ItemType.None
    /// has no row and is refused too.
    /// </summary>
    public static bool IsSlot(ItemType type) => slots.ContainsKey(type);

    /// <summary>
    /// Searches the rows by category, which works because no two rows share one. Without a match
    /// the result is the enum's zero value, not an exception.
    /// </summary>
    public static ItemType GetItemType(LayoutCategory category) => slots.FirstOrDefault(slot => slot.Value.Category == category).Key;

    public static LayoutCategory GetCategory(ItemType type) => slots.GetValueOrDefault(type).Category;

    /// <summary>
    /// Higher orders lie in front: Sky with 1 is behind Fence with 4, and Frame with 515 is before
    /// them all. A type without a row gives 0, the same as Sound, so the result alone doesn't prove
    /// that a slot exists.
    /// </summary>
    public static int TypeToOrder(ItemType type) => slots.GetValueOrDefault(type).Order;

    /// <summary>
    /// Relative to the node the item is loaded under. Sound and DecoLeft share one place, (-4.84,
    /// -3.95).
    /// </summary>
    public static Vector2 TypeToPosition(ItemType type) => slots.GetValueOrDefault(type).Position;

    /// <summary>The cell from which avatars use the slot's item.</summary>
    public static Vector2Int TypeToNearGrid(ItemType type) => slots.GetValueOrDefault(type).NearCell ?? middleCell;

    /// <summary>The height to which the camera moves to show the slot.</summary>
    public static float GetItemYPosition(ItemType type) => slots.GetValueOrDefault(type).FocusY;

    /// <summary>
    /// Gives 0 for Sound and SelfMotion, whose rows set no scale.
    /// </summary>
    public static float GetItemPopScale(ItemType type) => slots.GetValueOrDefault(type).PopScale;

    /// <summary>The name by which saved layouts know a slot.</summary>
    public static string ItemTypeToDefineName(ItemType type) => Enum.IsDefined(type) ? type.WireName() : "";

    /// <summary>
    /// An unknown name becomes None instead of an exception, so one unreadable entry in a saved
    /// layout is skipped while the rest of the room is still built.
    /// </summary>
    public static ItemType DefineNameToItemType(string name) => WireNames.TryParse<ItemType>(name, out var type) ? type : ItemType.None;

    /// <summary>
    /// Must stay a value type: GetValueOrDefault then yields a zeroed Slot for a missing type,
    /// where a class would yield null and break the lookups above. NearCell is nullable so that a
    /// row without a cell can be told from one at (0, 0).
    /// </summary>
    readonly record struct Slot(
        LayoutCategory Category, int Order, Vector2 Position, float FocusY = 0, float PopScale = 0, Vector2Int? NearCell = null);
}
