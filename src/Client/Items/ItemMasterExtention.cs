/*
 * Chooses how an amount of a master item reads, by its category. The two shorter methods fix
 * isSimple and hand over to ToCountString, whose arms are tried from the top; what none of them
 * takes goes to ItemTypeExtension with its category and type.
 */
namespace Varnel.Ostrel.Items;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

/// <summary>Writes amounts of an item, with its name where it belongs to them.</summary>
public static class ItemMasterExtention
{
    public static string ToDetailCountString(this ClientItemMst master, int count, bool includeName) =>
        master.ToCountString(count, isSimple: false, includeName);

    public static string ToSimpleCountString(this ClientItemMst master, int count, bool includeName) =>
        master.ToCountString(count, isSimple: true, includeName);

    /// <summary>
    /// The includeName flag matters only to the first arm; Function and CurrencyVozi decide for
    /// themselves. Both must be caught here, since ToUnitString throws for them.
    /// </summary>
    public static string ToCountString(this ClientItemMst master, int count, bool isSimple, bool includeName) => master.Category switch
    {
        ItemCategory.Fashion or ItemCategory.Pot or ItemCategory.GachaTicket when includeName =>
            $"{master.Name} {count}{master.Category.ToUnitString()}",
        ItemCategory.Function when count > 0 && master.Type.IsMaxupFunctionType() => $"{master.Name} +{count}",
        ItemCategory.Function when count > 0 && master.Type.IsFunctionTicket() => isSimple ? $"x{count}" : $"{count}枚",
        ItemCategory.Function => master.Name,
        ItemCategory.CurrencyVozi => $"{count}{master.Name}",
        _ => master.Category.ToCountString(master.Type, count, isSimple),
    };
}
