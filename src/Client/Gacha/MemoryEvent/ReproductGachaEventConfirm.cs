/*
 * Shows the price of opening a memory, full or discounted, and reports the player's yes. Setup
 * fills in the texts and may run again while the sheet is open; the tap handler, subscribed in
 * OnOpen, uses the callback that Setup stored last. The sheet only compares numbers and sends
 * nothing itself.
 */
namespace Varnel.Ostrel.Gacha;

/// <summary>Asks whether to spend key fragments on a memory.</summary>
[Screen(SubLayerType.ReproductGachaEventConfirmLayer, LayerType.Middle, LayerStyle.Sheet)]
public sealed class ReproductGachaEventConfirm : AbstractSubLayer
{
    [FromTemplate] Q7Button confirmButton = null!;
    [FromTemplate] Label message = null!, needItemLabel = null!;
    [FromTemplate] Label discountRateLabel = null!, originalPriceLabel = null!, discountPriceLabel = null!;
    [FromTemplate] Node[] normalObjects = [], discountObjects = [];

    Action? onSelect;

    /// <param name="openCount">The memories opened before this one.</param>
    public static string DiscountText(int needItem, int originalPrice, int openCount)
    {
        // Needing 70 of 100 gives (1 - 0.7) * 100, so 30; with one memory opened before, the text
        // is "2回目 30%OFF". An original price of 0 gives 0 instead of a division by zero.
        var rate = originalPrice == 0 ? 0 : (int)MathF.Round((1 - (float)needItem / originalPrice) * 100);
        return $"{(openCount == 0 ? "初回" : $"{openCount + 1}回目")} {rate}%OFF";
    }

    /// <summary>Again when the price changes.</summary>
    /// <param name="onSelect">The sheet then closes.</param>
    public void Setup(int haveItem, int needItem, int originalPrice, int openCount, Action onSelect)
    {
        this.onSelect = onSelect;
        foreach (var part in normalObjects) part.Active = needItem == originalPrice;
        foreach (var part in discountObjects) part.Active = needItem != originalPrice;
        needItemLabel.Text = discountPriceLabel.Text = $"{needItem}";
        originalPriceLabel.Text = $"{originalPrice}";
        discountRateLabel.Text = DiscountText(needItem, originalPrice, openCount);
        message.Text = haveItem < needItem
            ? "鍵のカケラが足りません\n水やりをしてカケラを集めましょう"
            : "鍵のカケラを使って\n<color=memory-key>ビヴァルズメモリーの鍵</color>を開けますか？";

        confirmButton.Interactable = haveItem >= needItem;
    }

    protected override Task OnOpen()
    {
        // Taps are dropped while the sheet closes, so one yes can't start two openings.
        confirmButton.Clicked.Where(_ => !IsClosing).Subscribe(_ =>
        {
            onSelect?.Invoke();
            Close();
        }).AddTo(this);
        return base.OnOpen();
    }
}
