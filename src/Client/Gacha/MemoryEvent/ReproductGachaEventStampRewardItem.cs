/*
 * Fills one reward cell, cloned from the stamp card's template, and marks it as earned, either at
 * once in Setup or later with an animation.
 */
namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Proto.Master;

/// <summary>A reward of the stamp card, with the stamps that it takes.</summary>
public sealed class ReproductGachaEventStampRewardItem : Component
{
    [FromTemplate] ItemCell cell = null!;
    [FromTemplate] Animator clearStamp = null!;
    [FromTemplate] Label countLabel = null!, numLabel = null!;

    public void Setup(bool isGet, int stampCount, int quantity, ClientItemMst master, Action<string> onOpenItemDetail)
    {
        Node.Name = $"reward{stampCount}";
        Node.Active = true;
        cell.Setup(master.Id, master.Category, master.Rarity, master.Attributes, onSelect: onOpenItemDetail);
        countLabel.Text = $"<size=24>{stampCount}</size>メモリー";
        numLabel.Text = $"x{quantity}";
        // A reward earned earlier gets its mark without the animation, which only ShowRewardClear
        // triggers.
        clearStamp.Node.Active = isGet;
    }

    public void ShowRewardClear()
    {
        // The mark is off for a reward not yet earned, so it is switched on before the trigger.
        clearStamp.Node.Active = true;
        clearStamp.Trigger("stamp");
    }
}
