/*
 * Turns one ConfirmOffer into a button: Setup copies its texts and flags to the nodes, lets the
 * caller's showIcon fill the price image and passes clicks to onSelect. Interactable can later
 * override what IsEnabled set, as the confirmation does when the ticket count changes.
 * ShowBreachTicket adds the ticket's picture for a bag that also costs one.
 */
namespace Varnel.Ostrel.Gacha;

/// <summary>One way to pay for a draw or a bag.</summary>
public sealed class LootboxConfirmButton : Component
{
    [FromTemplate] Q7Button confirmButton = null!;
    [FromTemplate] Label turnCountLabel = null!;
    [FromTemplate] Label buttonLabel = null!;
    [FromTemplate] Q7Image priceIcon = null!;
    [FromTemplate] Label priceLabel = null!;
    [FromTemplate] Label originLabel = null!;
    [FromTemplate] Node discountArrow = null!;
    [FromTemplate] Q7Image ticketIcon = null!;
    [FromTemplate] Node discountBadge = null!;
    [FromTemplate] Node freeBadge = null!;
    [FromTemplate] Node multiGachaRibbonObject = null!;
    [FromTemplate] Node partitionObject = null!;
    [FromTemplate] Color discountColor;

    public bool Interactable { set => confirmButton.Interactable = value; }

    /// <param name="showIcon">Puts the picture of the means of payment into an image.</param>
    public void Setup(ConfirmOffer offer, Action<Q7Image> showIcon, Action onSelect)
    {
        var isDiscount = offer.OriginalPrice != null;
        Node.Active = true;
        // Joins the group's name and the draws, such as "money7" or "tickets1", so the button must
        // already have a parent.
        confirmButton.Node.Name = $"{Node.Parent!.Name}{offer.Draws}";
        turnCountLabel.Text = $"{offer.Draws}回";
        buttonLabel.Text = offer.Method;
        priceLabel.Text = offer.Price;
        if (isDiscount) priceLabel.Color = discountColor;
        originLabel.Text = $"{offer.OriginalPrice}";
        originLabel.Node.Active = discountArrow.Active = isDiscount;
        // A discount down to nothing shows only the free badge, though the struck-through price
        // and arrow remain.
        discountBadge.Active = isDiscount && !offer.IsFree;
        freeBadge.Active = offer.IsFree;
        multiGachaRibbonObject.Active = offer.HasRareBonus;
        partitionObject.Active = offer.HasPartition;
        showIcon(priceIcon);
        confirmButton.Interactable = offer.IsEnabled;
        confirmButton.Clicked.Subscribe(_ => onSelect()).AddTo(this);
    }

    public void ShowBreachTicket(string itemId) => ticketIcon.ShowTicket(itemId);
}
