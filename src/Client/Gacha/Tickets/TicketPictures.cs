namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Proto;

public static class TicketPictures
{
    /// <summary>Shows an exclusive ticket, a breach ticket or an invitation.</summary>
    public static void ShowTicket(this Q7Image image, string itemId) => image.ShowSmall(itemId, ItemCategory.Function);
}
