/*
 * Drives one sale from the open screen to the closing popup. OpenRecycleLayerAsync binds the
 * screen to the inventory model, which holds the picked items and their amounts: deletions and
 * amount changes go into the model, and ListRows builds the rows from it again. The loop then
 * takes one request at a time, and RecycleAsync sends what the model holds at that moment. Local
 * stock and wallet are touched only after the server has answered.
 */
namespace Varnel.Ostrel.Inventory;

using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;

/// <summary>One visit of the recycle screen: sells the spare copies that the player has picked in the inventory.</summary>
public sealed class RecycleHandler(IAppHandlers handlers, InventoryModel inventoryModel) : AbstractHandler(handlers)
{
    /// <summary>The header counts the new balance up meanwhile.</summary>
    const double ResultDelay = 1;

    /// <summary>Ends when the player leaves the screen; true if the items were sold.</summary>
    public async Task<bool> OpenRecycleLayerAsync()
    {
        var layer = await OpenAsync<RecycleLayer>();
        var list = layer.ListLayout;
        layer.Setup(inventoryModel.RecycleTotalCount, inventoryModel.RecycleZorido);
        inventoryModel.RecycleItemCount.Subscribe(_ => layer.UpdateList(ListRows())).AddTo(this);
        list.Selected.Subscribe(itemId => Service.ItemDetail.Open(itemId, allowGotoShop: false)).AddTo(this);
        list.Deleted.Subscribe(inventoryModel.RemoveRecycleItem).AddTo(this);
        // The model must learn the amount, since ListRows makes new row objects from it; an amount
        // kept in the row alone would be lost at the next rebuild.
        list.AmountChanged.Subscribe(row => inventoryModel.SetRecycleAmount(row.Master.Id, row.Amount)).AddTo(this);

        layer.ShowHeader(Service.Header, GlobalHeader.SHOWTYPE.Zorido);

        // Neither a second tap nor the back key is heard while a sale runs.
        var requests = layer.RecycleClicked.Select(_ => true).Merge(layer.BackPressed.Select(_ => false));
        // A failed sale leaves this false, so the screen stays and waits for the next request. The
        // back key yields false from the stream and ends the loop unsold.
        var sold = false;
        while (!sold && await requests.FirstAsync(Gone)) sold = await RecycleAsync();
        layer.Close();
        return sold;
    }

    List<RecycleItemData> ListRows()
    {
        var rows = new List<RecycleItemData>();
        foreach (var (itemId, amount) in inventoryModel.RecycleItems)
        {
            // An item id without master data gets no row, as name, type and price come from there.
            if (Master.Item.GetOrDefault(itemId) is { } item)
                rows.Add(new(item, inventoryModel.GetMaxRecycleAmount(itemId), Master.Setting.GetRecycleZorido(item)) { Amount = amount });
        }
        return rows;
    }

    async Task<bool> RecycleAsync()
    {
        var request = new RecycleSellRequest();
        request.ItemList.AddRange(inventoryModel.RecycleItems.Select(row => new SellItem { ItemId = row.Key, Qty = row.Value }));
        // Both totals are read before the call, so the popup reports what was sent even if the
        // model changes during the waits below.
        var count = inventoryModel.RecycleTotalCount.CurrentValue;
        var zorido = inventoryModel.RecycleZorido.CurrentValue;
        // Null means that the call failed; nothing local has changed yet, so the player can try
        // again.
        if (await Network.TryCallAsync(to => new Recycle.RecycleClient(to).SellAsync(request)) == null) return false;

        // Quantities are sent as changes: selling 3 copies is entered as -3.
        UserModel.OwnItem.Upsert(request.ItemList.Select(row => new UpsertItemData(row.ItemId, -row.Qty)));
        var blockLayer = await OpenAsync<GestureLayer>(LayerType.Middle);
        await UserModel.Wallet.LoadBalanceAsync();
        await Wait.Seconds(ResultDelay, Gone);

        var popup = await OpenAsync<PopupLayer>(LayerType.Middle);
        // Closed only once the popup is open, so that one of the two layers is there throughout.
        blockLayer.Close();
        await popup.NotifyAsync(title: "", $"{count}点のアイテムをリサイクルして\n{zorido}ziv受け取りました", face: PopupFace.Glad);
        return true;
    }
}
