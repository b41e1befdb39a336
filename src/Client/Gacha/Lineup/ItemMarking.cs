/*
 * Adds or removes one option of an icon according to a flag.
 */
namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Inventory;

static class ItemMarking
{
    public static void Mark(this CommonItem icon, ItemShow mark, bool isOn)
    {
        if (isOn) icon.AddOptions(mark);
        else icon.RemoveOptions(mark);
    }
}
