/*
 * Runs the exchange from the fruit page to the reward. The model lives as long as the service, so
 * the day's limit may arrive before a page opens. On the page, row buttons and the inventory
 * picker edit the model, and its Choice redraws the page. Confirming opens a popup, whose button
 * sends the exchange; success updates the owned items, plays the animation and then removes both
 * layers.
 */
namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;

/// <summary>Trades the player's fruit for the camp's tickets.</summary>
public sealed class ExchangeEventTicketService(IAppHandlers handlers, InventoryHandler inventoryHandler) : AbstractHandler(handlers)
{
    readonly ExchangeEventTicketModel model =
        new(handlers.Network, handlers.Master.Item.GetOrDefault, handlers.UserModel.OwnItem.HavingCount);

    public void UpdateRemainCount(int remainCount, int maxCount) => model.UpdateRemainCount(remainCount, maxCount);

    /// <param name="needAmount">Fruit for one ticket.</param>
    /// <param name="maxCount">Tickets a day.</param>
    /// <param name="headerMove">Runs whenever a screen has opened, so that the count of tickets can stay in front.</param>
    public void Open(int needAmount, int maxCount, string createTicketId, Action? headerMove, Action? onClose)
    {
        // Comes before the layer is opened, so the page's first drawing already has the new price
        // and an empty list.
        model.Begin(needAmount);
        OpenExchangeAsync().Forget(Gone);

        async Task OpenExchangeAsync()
        {
            // Has to be asked before OpenAsync, after which the layer would be found in either
            // case. A page that was open already has its subscriptions, and wiring it again would
            // make one click act twice.
            var wasOpen = LayerHandler.Find<ExchangeEventTicketLayer>() is not null;
            var layer = await OpenAsync<ExchangeEventTicketLayer>();
            headerMove?.Invoke();
            if (wasOpen) return;

            layer.Setup(
                maxCount, new(id => OpenItemDetail(id, amount: 0), model.VarySelectedItemAmount, model.DeleteSelectedItem, OpenFruitList));
            // Subscribing delivers the current choice at once, so Setup has to come first.
            model.Choice.Subscribe(layer.Show).AddTo(layer);
            layer.ConfirmButtonObservable.SubscribeFlow(() => OpenConfirmAsync(createTicketId, headerMove)).AddTo(layer);
            layer.OnCloseAction(() =>
            {
                model.Clear();
                // When the service itself is going away, the model is still cleared but the caller
                // isn't told.
                if (!Gone.IsCancellationRequested) onClose?.Invoke();
            });
        }
    }

    protected override void OnDispose()
    {
        // The picker is a layer of its own, opened from the page, so it is removed explicitly
        // here.
        LayerHandler.ForceRemoveLayer(LayerType.Middle, SubLayerType.InventoryLayer);
        model.Dispose();
    }

    void OpenItemDetail(string id, int amount) => Service.ItemDetail.Open(id, amount, allowGotoShop: false, allowSearch: false);

    void OpenFruitList()
    {
        var mostFirst = new ItemSortingParameter(ItemSortType.Stock, [ItemCategory.PelorinFruit]);
        // Tells the picker which fruit are chosen already. Their ids may come back in its result,
        // where AddSelectedItem skips them and so keeps their amounts.
        var chosen = model.Choice.CurrentValue.Items.Select(item => new SelectItemData(item.Master.Id)).ToList();
        inventoryHandler.OpenInventorySelectMode(
            (_, ids) => OnSelectedItem(ids),
            new() { Mode = Mode.ONLY_FRUIT, SelectedItems = chosen, Sorting = new(mostFirst, mostFirst) }).Forget(Gone);
    }

    void OnSelectedItem(List<string> ids)
    {
        ids.ForEach(model.AddSelectedItem);
        LayerHandler.RemoveLayerAsync(LayerType.Middle, SubLayerType.InventoryLayer).Forget(Gone);
    }

    async Task OpenConfirmAsync(string ticketId, Action? headerMove)
    {
        if (Master.Item.GetOrDefault(ticketId) is not { } ticket) return;

        // Read once, so the popup's ticket count and fruit list belong together: 30 fruit at 10 a
        // ticket show as 3 tickets.
        var choice = model.Choice.CurrentValue;
        var popup = await OpenAsync<ExchangeEventTicketConfirmLayer>();
        popup.Setup(new(ticket, choice.Tickets), choice.Items, item => OpenItemDetail(item.Master.Id, item.Amount));
        // Clicks on a popup that is already closing are dropped, so they can't start another
        // exchange.
        popup.ConfirmButtonObservable.Where(_ => !popup.IsClosing).SubscribeFlow(ExecuteExchangeAsync).AddTo(popup);
        headerMove?.Invoke();
        await popup.WaitClosedAsync(Gone);
    }

    /// <summary>After a failure both screens stay, for another try.</summary>
    async Task ExecuteExchangeAsync()
    {
        if (await model.ExchangeFruitAsync((id, change) => UserModel.OwnItem.Upsert(id, change)) is not { } reward) return;

        // The fruit have been deducted by now, through the callback above. The animation gets the
        // result of this Upsert, and the layers stay until it reports that it is done.
        var tickets = UserModel.OwnItem.Upsert(reward.ItemId, reward.Qty);
        await Callbacks.WaitAsync(done => Service.ItemGetAnimation.PlayGet(tickets, LayerType.Middle, done), Gone);
        LayerHandler.RemoveLayerAsync(LayerType.Middle, SubLayerType.ExchangeEventTicketLayer, SubLayerType.ExchangeEventTicketConfirmLayer)
            .Forget(Gone);
    }
}
