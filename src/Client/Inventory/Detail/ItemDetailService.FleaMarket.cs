/*
 * Opens the item popup for two market tasks: acting on a listed item, and entering the price of a
 * listing. The first loads the detail through OpenVariant; the second builds it from the
 * ItemDetail that the caller passes and runs a flow of its own. Both subscribe their handlers once
 * the popup has opened, because opening clears the shared variant collection. The outcome reaches
 * the caller through callbacks.
 */
namespace Varnel.Ostrel.Inventory;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

// No button of these variants closes the popup: the caller decides.
partial class ItemDetailService
{
    /// <summary>An item that is listed in a store, with its price and what can be done with it.</summary>
    public void OpenForFleaMarket(
        string itemId, int price, bool isMyStore, bool isSoldOut, bool isStoreClosed, Action onRearrange, Action onOk, Action onCancel,
        Action? onClose) =>
        OpenVariant(itemId, 0, allowGotoShop: false, allowSearch: true, (layer, info) =>
        {
            On(layer.FleaMarketRearrangeObservable, onRearrange);
            On(layer.OkObservable, onOk);
            On(layer.CancelObservable, onCancel);
            ShowFlavor(layer, info, isMyStore ? DetailSearch.None : GetSearchType(info.Common.Master));
            layer.SetupFleaMarketSellingPrice(price, isSoldOut, isMyStore);
            layer.OnCloseAction(onClose);

            // Ownership decides first, then the sale state. My unsold item gets Apply to change
            // the price and Cancel to end the listing, while another player's sold item gets a
            // disabled buy button. isStoreClosed has no effect on my own store.
            var (extra, label) = (isMyStore, isSoldOut) switch
            {
                (true, false) => (DetailFooter.Cancel, "価格を変更する"),
                (true, true) => (DetailFooter.ApplyNegative, "表示やめる"),
                _ => (When(isSoldOut || isStoreClosed, DetailFooter.ApplyDisable), "購入する"),
            };
            layer.SetupFooter(
                DetailFooter.Apply | extra, isCloseOnSelect: false, (DetailFooter.Apply, label), (DetailFooter.Cancel, "出品を\nやめる"));
        });

    /// <summary>Asks for the price of a new listing, or the new price of a listed item. The server isn't called.</summary>
    public void OpenForDisplayFleaMarketItem(
        ItemDetail itemDetail, int minPrice, int maxPrice, int minMarketPrice, int maxMarketPrice, bool isInteractable, bool isButtonActive,
        bool isChangePrice, Action<int> onTapOk)
    {
        if (Master.Item.GetOrDefault(itemDetail.Id) is not { } master) return;

        OpenForDisplayFleaMarketItem(
            itemDetail, master, minPrice, maxPrice, minMarketPrice, maxMarketPrice, isInteractable, isButtonActive, isChangePrice, onTapOk);
    }

    public void OpenForDisplayFleaMarketItem(
        ItemDetail itemDetail, ClientItemMst master, int minPrice, int maxPrice, int minMarketPrice, int maxMarketPrice,
        bool isInteractable, bool isButtonActive, bool isChangePrice, Action<int> onTapOk)
    {
        var info = model.UpdateDetailInfo(itemDetail, master, 0, allowGotoShop: false, allowSearch: true);
        // The footer while no acceptable price is entered. Check returns to it after a rejected
        // price.
        var waiting = DetailFooter.ApplyDisable | When(isButtonActive, DetailFooter.Apply) | UsingMark(master);
        Start(AskPriceAsync());

        async Task AskPriceAsync()
        {
            var layer = await ShowAsync(info);
            layer.SetupFleaMarketDisplayItem(minPrice, minMarketPrice, maxMarketPrice, isChangePrice);
            layer.SetFleaMarketMinPriceHintColor(isRed: false);
            ShowFooter(layer, waiting);
            // Added after ShowAsync, which empties variant on opening; an earlier subscription
            // would be lost.
            variant.Add(layer.PriceEnteredObservable.Subscribe(price => Check(layer, price)));
            On(layer.OkObservable, () =>
            {
                // The price is read when it is handed over, so the latest entry counts. A price
                // change skips the unlock question; for a new listing of a locked item, a refusal
                // leaves onTapOk uncalled.
                if (isChangePrice) onTapOk(layer.EnteredPrice);
                else AfterUnlocking(info, UnlockQuestions.ToList, () => onTapOk(layer.EnteredPrice));
            });
        }

        void Check(ItemDetailLayer layer, int price)
        {
            // Both limits are inclusive: with 100 and 500, a price of 100 or 500 passes, while 99
            // or 501 turns the hint red.
            var isAccepted = minPrice <= price && price <= maxPrice;
            if (isAccepted) layer.ShowAcceptedPrice(price);
            layer.SetFleaMarketMinPriceHintColor(isRed: !isAccepted);
            ShowFooter(layer, isAccepted && isInteractable && isButtonActive ? DetailFooter.Apply : waiting);
        }

        static void ShowFooter(ItemDetailLayer layer, DetailFooter footer) =>
            layer.SetupFooter(footer, isCloseOnSelect: false, (DetailFooter.Apply, "確認する"));
    }
}
