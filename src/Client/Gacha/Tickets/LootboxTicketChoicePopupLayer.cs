/*
 * Clones a button for each named rarity and reports the one tapped. The popup closes itself before
 * it reports, so the callback may go on to open something else.
 */
namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Proto;

/// <summary>Asks which gacha ticket is to pay for a draw.</summary>
[Screen(SubLayerType.LootboxTicketChoicePopup, LayerType.Middle, LayerStyle.Sheet)]
public sealed class LootboxTicketChoicePopupLayer : AbstractSubLayer
{
    [FromTemplate] LootboxTicketButton ticketButtonTemplate = null!;
    [FromTemplate] Node contentArea = null!;

    public override bool IgnoreBack => true;

    public void Setup(IReadOnlyList<UserLootTicket> tickets, Action<ItemRarity> onSelect)
    {
        // Names is sorted by key, which fixes the buttons' order. A rarity without tickets gets a
        // count of 0.
        foreach (var rarity in LootboxTicketDefine.Names.Keys)
            ticketButtonTemplate.Clone(contentArea).Setup(rarity, tickets.Count(ticket => ticket.Type == rarity), Select);

        void Select(ItemRarity rarity)
        {
            // Drops taps that arrive while the popup is closing, so that one choice doesn't pay
            // twice.
            if (IsClosing) return;
            Close();
            onSelect(rarity);
        }
    }
}
