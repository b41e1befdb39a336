/*
 * Lends the header row a counter for one event ticket, whose text follows the given property until
 * the header goes.
 */
namespace Varnel.Ostrel.Shop;

/// <summary>How many of an event's tickets the player has.</summary>
[Screen(LayerStyle.Header)]
public sealed class EventTicketHeaderLayer : LendingHeader
{
    [FromTemplate] Q7Image icon = null!;
    [FromTemplate] Label count = null!;

    public string TicketId { get; private set; } = "";

    public void Setup(Observable<int> ticketProperty, string ticketId)
    {
        // A repeated call for the same ticket would otherwise subscribe a second time.
        if (ticketId == TicketId) return;

        TicketId = ticketId;
        icon.SetItemThumbnailAsync(IconSize.S, ticketId, setNativeSize: false, variant: "");
        ticketProperty.Subscribe(held => count.Text = $"{held}").AddTo(this);
    }
}
