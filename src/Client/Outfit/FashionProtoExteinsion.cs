namespace Varnel.Ostrel.Outfit;

using Google.Protobuf.Collections;
using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;

/// <summary>Lists, finds, puts on and takes off what an outfit holds. An empty slot is a present item with an empty id.</summary>
public static class FashionProtoExteinsion
{
    public static List<string> ToFaceItemIds(this Wearing wearing) => Ids(Filled(wearing.FaceSlots()));

    public static List<string> ToFashionItemIdsWithoutHair(this Wearing wearing) =>
        Ids(Filled(wearing.ClothSlots()).Concat(wearing.Layers()));

    /// <summary>All but the face parts, in the order in which they were put on.</summary>
    public static List<string> ToFashionIds(this Wearing wearing) => Ids(wearing.InWearingOrder(wearing.FashionSlots()));

    /// <summary>Everything worn, in the order in which it was put on.</summary>
    public static List<string> ToIds(this Wearing wearing) => Ids(wearing.InWearingOrder(wearing.Slots()));

    public static bool IsEquipped(this Wearing wearing, string id) => wearing.GetEquipped(id) != null;

    public static WearingItem? GetEquipped(this Wearing wearing, string id) =>
        wearing.Slots().Concat(wearing.Layers()).FirstOrDefault(item => item.Id == id);

    /// <summary>The id in the single slot of a type; empty for a type that has no place in an outfit.</summary>
    public static string ToId(this Wearing wearing, ItemType type) => type.IsLayering()
        ? throw new NotSupportedException($"{type} is worn in layers and has no single id.")
        : wearing.SlotOf(type)?.Id ?? "";

    /// <summary>Replaces what is in the type's slot, or adds a layer. No limit applies here.</summary>
    public static void PutOn(this Wearing wearing, ItemType type, string id)
    {
        // Taking off by id leaves gaps, so the number of worn items may be below the highest order.
        var last = wearing.Slots().Concat(wearing.Layers()).Max(item => item.Order) + 1;
        if (wearing.SlotOf(type) is { } slot)
        {
            slot.Id = id;
            slot.Order = last;
        }
        wearing.LayersOf(type)?.Add(new WearingItem { Id = id, Order = last });
        wearing.SrotOrder();
    }

    /// <summary>Numbers the worn items 1, 2, 3 … in their present order.</summary>
    public static void SrotOrder(this Wearing wearing)
    {
        var order = 0;
        foreach (var item in wearing.InWearingOrder(wearing.Slots())) item.Order = ++order;
    }

    /// <summary>Takes an item off wherever it is, and leaves a gap in the numbering.</summary>
    public static void TakeFashionOff(this Wearing wearing, string id)
    {
        if (wearing.Slots().FirstOrDefault(item => item.Id == id) is { } slot) slot.Id = "";
        else if (wearing.LayerLists().FirstOrDefault(list => list.Any(item => item.Id == id)) is { } layers) RemoveFirst(layers, id);
    }

    /// <summary>Empties the type's slot whatever it holds, or removes the layer with that id.</summary>
    public static void TakeOff(this Wearing wearing, ItemType type, string id)
    {
        wearing.SlotOf(type)?.Id = "";
        wearing.TakeOffLayering(type, id);
        wearing.SrotOrder();
    }

    public static bool TakeOffLayering(this Wearing wearing, ItemType type, string id) =>
        wearing.LayersOf(type) is { } layers && RemoveFirst(layers, id);

    /// <summary>How many items are worn in the list that the type shares with others.</summary>
    public static int GetLayeringCount(this Wearing wearing, ItemType type) => wearing.LayersOf(type)?.Count ?? 0;

    /// <summary>Null for a type that can't be moved in the face.</summary>
    public static FaceAdjustItem? GetItem(this FaceAdjustInfo adjust, ItemType type) => type switch
    {
        ItemType.Eye => adjust.Eye,
        ItemType.EyeBrow => adjust.EyeBrow,
        ItemType.Nose => adjust.Nose,
        ItemType.Mouth => adjust.Mouth,
        ItemType.Cheek => adjust.Cheek,
        _ => null,
    };

    public static void SetItemValue(this FaceAdjustInfo adjust, ItemType type, float x, float y, float scale)
    {
        var item = adjust.GetItem(type) ?? throw new ArgumentOutOfRangeException(nameof(type), type, "This is no movable face part.");
        item.PositionX = x;
        item.PositionY = y;
        item.Scale = scale;
    }

    public static float GetBodyScale(this BodyAdjustInfo adjust) => adjust.Scale;

    public static void SetBodyScale(this BodyAdjustInfo adjust, float scale) => adjust.Scale = scale;

    /// <summary>-1 for a kind that has no colour.</summary>
    public static int GetColorIndex(this ColorInfo color, AvorinDef.ColorType type) => type switch
    {
        AvorinDef.ColorType.BODY => color.BodyIndex,
        AvorinDef.ColorType.EYE => color.EyeIndex,
        AvorinDef.ColorType.EYEBROW => color.EyeBrowIndex,
        AvorinDef.ColorType.MOUTH => color.MouthIndex,
        AvorinDef.ColorType.CHEEK => color.CheekIndex,
        _ => -1,
    };

    /// <summary>False for a kind that has no colour.</summary>
    public static bool SetColorIndex(this ColorInfo color, AvorinDef.ColorType type, int index)
    {
        switch (type)
        {
            case AvorinDef.ColorType.BODY: color.BodyIndex = index; return true;
            case AvorinDef.ColorType.EYE: color.EyeIndex = index; return true;
            case AvorinDef.ColorType.EYEBROW: color.EyeBrowIndex = index; return true;
            case AvorinDef.ColorType.MOUTH: color.MouthIndex = index; return true;
            case AvorinDef.ColorType.CHEEK: color.CheekIndex = index; return true;
            default: return false;
        }
    }

    static WearingItem? SlotOf(this Wearing wearing, ItemType type) => type switch
    {
        ItemType.Face => wearing.Shape,
        ItemType.Eye => wearing.Eye,
        ItemType.EyeBrow => wearing.Eyebrow,
        ItemType.Nose => wearing.Nose,
        ItemType.Mouth => wearing.Mouth,
        ItemType.Cheek => wearing.Cheek,
        ItemType.FrontHair => wearing.FrontHair,
        ItemType.BackHair => wearing.BackHair,
        ItemType.Tops => wearing.Tops,
        ItemType.Bottoms => wearing.Bottoms,
        ItemType.Onepiece => wearing.Onepiece,
        ItemType.Shoes => wearing.Shoes,
        _ => null,
    };

    static RepeatedField<WearingItem>? LayersOf(this Wearing wearing, ItemType type) => type switch
    {
        ItemType.Outer => wearing.Outers,
        ItemType.Inner => wearing.Inners,
        ItemType.AccessoryHair => wearing.HairAccessories,
        _ when type.IsFaceAccessoryType() => wearing.Skins,
        _ when type.IsCommonLayeringAccessory() => wearing.Accessories,
        _ => null,
    };

    static WearingItem[] FaceSlots(this Wearing worn) => [worn.Shape, worn.Eye, worn.Eyebrow, worn.Nose, worn.Mouth, worn.Cheek];

    static WearingItem[] ClothSlots(this Wearing worn) => [worn.Tops, worn.Bottoms, worn.Onepiece, worn.Shoes];

    static WearingItem[] FashionSlots(this Wearing worn) => [worn.FrontHair, worn.BackHair, .. worn.ClothSlots()];

    static WearingItem[] Slots(this Wearing worn) => [.. worn.FaceSlots(), .. worn.FashionSlots()];

    static RepeatedField<WearingItem>[] LayerLists(this Wearing worn) =>
        [worn.Skins, worn.Inners, worn.Outers, worn.Accessories, worn.HairAccessories];

    static IEnumerable<WearingItem> Layers(this Wearing worn) => worn.LayerLists().SelectMany(list => list);

    static List<WearingItem> InWearingOrder(this Wearing worn, WearingItem[] slots) =>
        [.. Filled(slots).Concat(worn.Layers()).OrderBy(item => item.Order)];

    static IEnumerable<WearingItem> Filled(WearingItem[] slots) => slots.Where(slot => slot.Id != "");

    static List<string> Ids(IEnumerable<WearingItem> items) => [.. items.Select(item => item.Id)];

    static bool RemoveFirst(RepeatedField<WearingItem> layers, string id) =>
        layers.FirstOrDefault(item => item.Id == id) is { } found && layers.Remove(found);
}
