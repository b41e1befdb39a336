/*
 * Lists a shop's bags in a row, with the buttons for trying on and reloading and the counter of
 * owned items. OnOpen connects the two buttons and tracks the list's upper edge; Setup then makes
 * a row for each product and lays them out. Taps go to the one action callback, and the selector
 * sends back selection and stock, which are passed to the rows by bag id.
 */
namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Gacha;
using Varnel.Ostrel.Proto.LuckyBag;
using Varnel.Ostrel.Shop;
using BagStock = Varnel.Ostrel.Proto.LuckyBag.StockInfo;

/// <summary>The bags of a shop, side by side.</summary>
[Screen(SubLayerType.LuckyBagItemList, LayerType.Back, LayerStyle.Page)]
public sealed class LuckyBagItemList : AbstractSubLayer
{
    /// <summary>
    /// The margin at each side never falls below this, even when the bags are wider than the
    /// screen.
    /// </summary>
    const float LeastMargin = 18;

    [FromTemplate] ScrollView scrollRect = null!;
    [FromTemplate] LuckyBagProductItem itemTemplate = null!;
    [FromTemplate] Q7Button tryingButton = null!, reloadButton = null!;
    [FromTemplate] CollectCounter collectRoot = null!;
    [FromTemplate] Image headerLine = null!;
    [FromTemplate] InvitationMark limitLabel = null!;
    [FromTemplate] Node warningText = null!;

    readonly Property<float> height = new(0);
    readonly List<LuckyBagProductItem> currentItems = [];
    Action<ShopAction>? onAction;

    public override bool IgnoreBack => true;

    /// <summary>Where the list's upper edge is, from the bottom of the screen.</summary>
    public ReadOnlyReactiveProperty<float> WorldHeightProperty => height;

    /// <param name="breachTicketId">Null unless tickets can buy what is sold out.</param>
    /// <param name="isOpen">The shop hasn't ended.</param>
    public void Setup(
        IEnumerable<ProductInfo> products, string? breachTicketId, Action<ShopAction> onAction, bool isOpen, StoreType storeType)
    {
        this.onAction = onAction;
        var isChoice = storeType == StoreType.LuckyBagChoice;
        reloadButton.Node.Active = isOpen;
        warningText.Active = isChoice;
        // Rows are destroyed and forgotten together, so that later updates reach only the new
        // ones.
        foreach (var row in currentItems) row.Node.Destroy();
        currentItems.Clear();
        foreach (var product in products)
        {
            var row = itemTemplate.Clone(scrollRect.Content);
            row.Setup(product, breachTicketId, hasOwnOdds: isChoice, onAction);
            currentItems.Add(row);
        }

        // Bags that don't fill the width stand in its middle.
        var line = scrollRect.Content.Get<Row>()!;
        // Each bag counts with one spacing, and the last has none after it: 3 bags of 200 with a
        // spacing of 10 make 3 * 210 - 10 = 620.
        var width = currentItems.Count * (itemTemplate.Box.Rect.Width + line.Spacing) - line.Spacing;
        // In a box 1000 wide, those 620 leave 190 at each side. In one 600 wide the result would
        // be -10, so LeastMargin is used and the row scrolls.
        var margin = Math.Max(LeastMargin, (Box.Rect.Width - width) / 2);
        line.Insets = line.Insets with { Left = margin, Right = margin };
    }

    /// <param name="id">Empty for none.</param>
    public void UpdateSelect(string id) => currentItems.ForEach(row => row.UpdateSelect(id));

    public void UpdateStock(IReadOnlyDictionary<string, BagStock> stockInfos)
    {
        // A bag that the reply doesn't mention keeps the stock it shows.
        foreach (var row in currentItems)
            if (stockInfos.TryGetValue(row.CurrentId, out var stock)) row.UpdateStock(stock);
    }

    /// <summary>
    /// The total comes first here, but second in the counter's Show.
    /// </summary>
    public void UpdateCollectStatus(int max, int current) => collectRoot.Show(current, max, headerLine);

    /// <param name="info">Null for a shop that needs no invitation.</param>
    public void SetLimitLabel(bool isLocked, LockedPageInfo? info) => limitLabel.Show(info?.InvitationId, isLocked);

    public void ReloadButtonInterval(int milliSec)
    {
        // Keeps the player from asking for the stock again too soon. The sequence counts in
        // seconds, so 3000 becomes 3.
        reloadButton.Interactable = false;
        new Sequence(this).Delay(milliSec / 1000.0).OnDone(() => reloadButton.Interactable = true);
    }

    protected override Task OnOpen()
    {
        Observable.EveryValueChanged(Box, box => box.Shift.Y + box.Grow.Y).Subscribe(top => height.Value = top).AddTo(this);
        // The field is read at the tap, so a later Setup takes effect, and a tap before the first
        // one does nothing.
        tryingButton.Clicked.Subscribe(_ => onAction?.Invoke(new ShopAction.TryOn())).AddTo(this);
        reloadButton.Clicked.Subscribe(_ => onAction?.Invoke(new ShopAction.Reload())).AddTo(this);
        return base.OnOpen();
    }
}
