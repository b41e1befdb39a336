/*
 * Classifies item types and formats counts. The family tests compare the enum's number with fixed
 * ranges or look for named types, so the number given to a new type decides which range tests it
 * passes. The shorter formatting methods lead to the ToCountString that takes an item type, which
 * gets its unit from ToUnitString. ToConfirmUnitString stands apart and picks its own units.
 */
namespace Varnel.Ostrel.Items;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Proto;

/// <summary>Tells families of items by the ranges of their types' numbers, and writes amounts.</summary>
public static class ItemTypeExtension
{
    /// <summary>
    /// The next four ranges divide this one without gaps: 1 to 99, 100 to 199, 200 to 299 and 300
    /// to 399. A type numbered 250 is both fashion and cloth, while 0 is neither.
    /// </summary>
    public static bool IsFashionType(this ItemType type) => (int)type is >= 1 and <= 399;
    public static bool IsFaceType(this ItemType type) => (int)type is >= 1 and <= 99;
    public static bool IsHairType(this ItemType type) => (int)type is >= 100 and <= 199;
    public static bool IsClothType(this ItemType type) => (int)type is >= 200 and <= 299;
    public static bool IsAccessoryType(this ItemType type) => (int)type is >= 300 and <= 399;
    public static bool IsPotType(this ItemType type) => (int)type is >= 400 and <= 499;
    public static bool IsFunctionType(this ItemType type) => (int)type is >= 1100 and <= 1199;
    /// <summary>
    /// A part of the function range: 1100 to 1102 are function types but fail this test.
    /// </summary>
    public static bool IsZoridoShopFunctionType(this ItemType type) => (int)type is >= 1103 and <= 1199;
    public static bool IsFaceAccessoryType(this ItemType type) => type is ItemType.AccessorySkin or ItemType.AccessoryEyemask;
    public static bool IsLayering(this ItemType type) => type.IsAccessoryType() || type is ItemType.Outer or ItemType.Inner;
    public static bool IsPeloraTreeTicket(this ItemType type) => type == ItemType.PeloraTreeTicket;

    /// <summary>Function items that are counted in sheets.</summary>
    public static bool IsFunctionTicket(this ItemType type) =>
        type is ItemType.PeloraTreeTicket or ItemType.ExclusiveTicket or ItemType.BreachTicket;

    public static bool IsCommonLayeringAccessory(this ItemType type) => type is ItemType.AccessoryHead
        or ItemType.AccessoryFace or ItemType.AccessoryRight or ItemType.AccessoryLeft or ItemType.AccessoryBody or ItemType.AccessoryBack;

    /// <summary>Whether the item raises one of the player's limits.</summary>
    public static bool IsMaxupFunctionType(this ItemType type) => type.IsFunctionType()
        && type is not (ItemType.FunctionSaleItem or ItemType.FunctionShopInvitation or ItemType.FunctionRatioChangeItem);

    /// <summary>The kind of colour that a face part takes; the nose has none.</summary>
    public static bool TryParseAvorinColorType(this ItemType type, out AvorinDef.ColorType colorType)
    {
        // MAX means no colour here. Types without an arm, Nose and Hair among them, get it, and
        // the method then returns false.
        colorType = type switch
        {
            ItemType.Face => AvorinDef.ColorType.BODY,
            ItemType.Eye => AvorinDef.ColorType.EYE,
            ItemType.EyeBrow => AvorinDef.ColorType.EYEBROW,
            ItemType.Mouth => AvorinDef.ColorType.MOUTH,
            ItemType.Cheek => AvorinDef.ColorType.CHEEK,
            _ => AvorinDef.ColorType.MAX,
        };
        return colorType != AvorinDef.ColorType.MAX;
    }

    public static string ToSimpleCountString(this ItemCategory category, int count) => category.ToCountString(count, isSimple: true);

    public static string ToDetailCountString(this ItemCategory category, int count) => category.ToCountString(count, isSimple: false);

    public static string ToCountString(this ItemCategory category, int count, bool isSimple) =>
        category.ToCountString(ItemType.None, count, isSimple);

    /// <summary>"x3" or "3個"; tickets are always counted in sheets.</summary>
    public static string ToCountString(this ItemCategory category, ItemType itemType, int count, bool isSimple)
    {
        // Looked up even when the result is just "x3", so a category without a unit throws in the
        // simple form too.
        var unit = category.ToUnitString(itemType);
        // Tour points are left out, so 30 of them read "x30" in the simple form and "30ツアーポイント" in
        // detail; 3 gacha tickets read "3枚" in both.
        var isTicket = category is ItemCategory.GachaTicket or ItemCategory.EventTicket && itemType != ItemType.EventBivarsTourPoint;
        return isSimple && !isTicket ? $"x{count}" : $"{count}{unit}";
    }

    /// <summary>
    /// Callers must write out Function and CurrencyVozi themselves before asking for a unit, as
    /// ItemMasterExtention does.
    /// </summary>
    public static string ToUnitString(this ItemCategory category) => category switch
    {
        ItemCategory.GachaTicket or ItemCategory.EventTicket => "枚",
        ItemCategory.CurrencyVozi or ItemCategory.Function => throw new NotSupportedException($"{category} has no unit."),
        _ => "個",
    };

    /// <summary>
    /// Asks the type first, so tour points get their own unit whatever the category.
    /// </summary>
    public static string ToUnitString(this ItemCategory category, ItemType itemType) =>
        itemType == ItemType.EventBivarsTourPoint ? "ツアーポイント" : category.ToUnitString();

    /// <summary>An amount as dialogs tell it before something is taken.</summary>
    public static string ToConfirmUnitString(this ItemCategory category, ItemType itemType, int count) => category switch
    {
        ItemCategory.Function or ItemCategory.GachaTicket or ItemCategory.EventTicket
            when itemType != ItemType.FunctionRatioChangeItem => $"{count}枚",
        ItemCategory.CurrencyVozi => itemType == ItemType.CurrencyZorido ? $"{count}ziv" : $"{count}zu",
        _ => $"{count}個",
    };
}
