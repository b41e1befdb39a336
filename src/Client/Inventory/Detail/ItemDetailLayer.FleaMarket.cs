/*
 * Runs the flea market area in two forms: a fixed price for goods on sale, or a field with price
 * hints for goods to be put up. The field itself has two states, bare digits while it is edited
 * and grouped text once ShowAcceptedPrice has run, and EnteredPrice can read both.
 */
namespace Varnel.Ostrel.Inventory;

using System.Globalization;

partial class ItemDetailLayer
{
    /// <summary>
    /// Six digits reach 999,999, which needs a single separator; the accepted price therefore gets
    /// one character more.
    /// </summary>
    const int PriceDigits = 6;

    [FromTemplate] Node fleaMarketRoot = null!;
    [FromTemplate] Q7InputField fleaMarketPriceInput = null!;
    [FromTemplate] Label fleaMarketSellingPrice = null!;
    [FromTemplate] Label fleaMarketMinPriceHint = null!;
    [FromTemplate] Node fleaMarketMarketPriceHintRoot = null!;
    [FromTemplate] Label fleaMarketMarketPriceHint = null!;
    [FromTemplate] Node fleaMarketMarketPriceIcon = null!;
    [FromTemplate] Node fleaMarketSoldOutIcon = null!;
    [FromTemplate] Q7Button fleaMarketRearrangeButton = null!;
    [FromTemplate] Color priceHintColor, priceRefusedColor;

    public Observable<Unit> FleaMarketRearrangeObservable => fleaMarketRearrangeButton.Clicked;

    /// <summary>Reports <see cref="EnteredPrice"/> whenever the player leaves the field.</summary>
    public Observable<int> PriceEnteredObservable => fleaMarketPriceInput.Ended.Select(_ => EnteredPrice);

    /// <summary>What is no number counts as 0.</summary>
    public int EnteredPrice =>
        int.TryParse(fleaMarketPriceInput.Text, NumberStyles.Number, CultureInfo.InvariantCulture, out var price) ? price : 0;

    public void SetupFleaMarketSellingPrice(int price, bool isSoldOut, bool isMyStore)
    {
        // DisableAllOption would hide the area and the marks set here, so it has to run before
        // this method.
        ShowFleaMarket(isEntry: false);
        fleaMarketRearrangeButton.Node.Active = isMyStore;
        fleaMarketSellingPrice.Text = price.ToGrouped();
        fleaMarketSoldOutIcon.Active = isSoldOut;
        content.SetLockIconActive(false);
    }

    /// <summary>Asks for a price. Market prices of 0 mean that the item has never been sold.</summary>
    public void SetupFleaMarketDisplayItem(int minPrice, int minMarketPrice, int maxMarketPrice, bool isChangePrice)
    {
        // Comes before ShowFleaMarket because it hides that area too.
        DisableAllOption();
        ShowFleaMarket(isEntry: true);
        // Brings back number input and the shorter limit, which an accepted price may have
        // changed.
        OnPriceSelected(selected: true);
        fleaMarketPriceInput.Text = "";
        fleaMarketMinPriceHint.Text = $"※このアイテムは {minPrice.ToGrouped()} zu以上で出品できます";
        // Either price being 0 is enough to show the text for goods without a history.
        var hasHistory = minMarketPrice != 0 && maxMarketPrice != 0;
        fleaMarketMarketPriceIcon.Active = hasHistory;
        fleaMarketMarketPriceHint.Text = hasHistory ? $"{minMarketPrice.ToGrouped()} ～ {maxMarketPrice.ToGrouped()}" : "まだ販売履歴がありません";
        if (isChangePrice) content.SetLockIconActive(false);
    }

    public void SetFleaMarketMinPriceHintColor(bool isRed) => fleaMarketMinPriceHint.Color = isRed ? priceRefusedColor : priceHintColor;

    /// <summary>Writes the price with its separator, until the field is edited again.</summary>
    public void ShowAcceptedPrice(int price)
    {
        // Kind and limit are widened before the text is written, as 123,456 holds a comma and
        // seven characters.
        fleaMarketPriceInput.Kind = InputKind.Text;
        fleaMarketPriceInput.Limit = PriceDigits + 1;
        fleaMarketPriceInput.Text = price.ToGrouped();
    }

    void ShowFleaMarket(bool isEntry)
    {
        ShowArea(fleaMarketRoot);
        fleaMarketPriceInput.Node.Active = fleaMarketMinPriceHint.Node.Active = fleaMarketMarketPriceHintRoot.Active = isEntry;
        fleaMarketSellingPrice.Node.Active = !isEntry;
    }

    void OnPriceSelected(bool selected)
    {
        // Leaving the field is reported here as well and must not undo the grouped form.
        if (!selected) return;

        fleaMarketPriceInput.Kind = InputKind.Number;
        fleaMarketPriceInput.Limit = PriceDigits;
        // Turns 1,234 back into 1234, to suit number input.
        fleaMarketPriceInput.Text = fleaMarketPriceInput.Text.Replace(",", "");
    }
}
