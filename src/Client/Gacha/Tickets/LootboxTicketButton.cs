/*
 * Presents one rarity of ticket with its held count and passes that rarity on when tapped.
 */
namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Proto;

/// <summary>Chooses a rarity of gacha ticket, if the player holds one.</summary>
public sealed class LootboxTicketButton : Component
{
    [FromTemplate] Q7Button confirmButton = null!;
    [FromTemplate] Label nameLabel = null!;
    [FromTemplate] Label countLabel = null!;
    [FromTemplate] Q7Image icon = null!;
    [FromTemplate] ItemRaritySpriteHolder ticketIcons = null!;

    public void Setup(ItemRarity ticketType, int count, Action<ItemRarity> onSelect)
    {
        // Shows the button even if the template it was cloned from is inactive.
        Node.Active = true;
        nameLabel.Text = LootboxTicketDefine.Names[ticketType];
        countLabel.Text = $"所持数: {count}枚";
        ticketIcons.Show(icon, ticketType);
        // A rarity without tickets stays visible but can't be chosen.
        confirmButton.Interactable = count > 0;
        // Each call adds a subscription, so a second Setup would make one tap select twice.
        confirmButton.Clicked.Subscribe(_ => onSelect(ticketType)).AddTo(this);
    }
}
