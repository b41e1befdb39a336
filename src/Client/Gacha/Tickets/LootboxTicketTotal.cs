/*
 * Pairs a ticket's picture with its count. Gacha tickets are pictured by rarity and breach tickets
 * by item id, after which both share Show.
 */
namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Proto;

/// <summary>How many tickets of one kind the player holds.</summary>
public sealed class LootboxTicketTotal : Component
{
    [FromTemplate] Q7Image icon = null!;
    [FromTemplate] Label countLabel = null!;
    [FromTemplate] ItemRaritySpriteHolder ticketIcons = null!;

    public void Setup(ItemRarity ticketType, int count)
    {
        ticketIcons.Show(icon, ticketType);
        Show(count);
    }

    public void SetupForBreachTicket(string itemId, int count)
    {
        icon.ShowTicket(itemId);
        Show(count);
    }

    void Show(int count)
    {
        // Makes the clone visible even if its template is inactive. A count of 0 is shown too, as
        // x0.
        Node.Active = true;
        countLabel.Text = $"x{count}";
    }
}
