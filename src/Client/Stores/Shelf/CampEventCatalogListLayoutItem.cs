namespace Varnel.Ostrel.Stores;

using Varnel.Ostrel.Gacha;
using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Proto;

/// <summary>An entry of the camp's catalog, with its price in tickets and how often it may still be exchanged.</summary>
public sealed class CampEventCatalogListLayoutItem : Component
{
    [FromTemplate] LootboxItemCell cell = null!;
    [FromTemplate] Label remainText = null!, needTicketText = null!;
    [FromTemplate] Q7Image ticketImage = null!;
    [FromTemplate] Node remainRoot = null!, soldoutRoot = null!;

    readonly Signal<int> selected = new();
    Func<int, DisplayCampCatalogItem?>? getElement;

    /// <summary>The tapped entry's index.</summary>
    public Observable<int> SelectItemObservable => selected;

    public void Initialize(Func<int, DisplayCampCatalogItem?> getElement) => this.getElement = getElement;

    /// <summary>False if there is no such entry.</summary>
    public bool UpdateData(int index)
    {
        if (getElement?.Invoke(index) is not { DisplayParam: var item } entry) return false;

        Name = item.ItemId;
        cell.SetDelegate((tapped, _) => selected.Raise(tapped), isEquipped: null);
        cell.Setup(index, item.ItemId, item.Category, item.Rarity, item.Attributes, item.UserStock);
        var remaining = entry.BuyLimit - entry.BuyCount;
        remainText.Text = $"交換{remaining}回";
        remainRoot.Active = remaining > 0;
        soldoutRoot.Active = remaining < 1;
        ticketImage.ShowSmall(entry.TicketId, ItemCategory.EventTicket);
        needTicketText.Text = $"{item.Price}";
        return true;
    }
}
