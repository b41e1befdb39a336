/*
 * Fills the panel in one call, and decides by the item's category whether the top line gives a
 * name or a quantity.
 */
namespace Varnel.Ostrel.Stores;

using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

/// <summary>A product's name and price, with how many the player has.</summary>
public sealed class ShopItemDetailNameInfo : Component
{
    [FromTemplate] Label nameText = null!, countLabel = null!, releaseDate = null!, priceLabel = null!;
    [FromTemplate] Q7Button itemNameCopy = null!;
    [FromTemplate] Node countRoot = null!;
    [FromTemplate] Image currencyImage = null!;

    public Observable<Unit> ItemNameCopyObservable => itemNameCopy.Clicked;

    /// <param name="qty">How many one purchase gives.</param>
    public void UpdateInfo(
        ClientItemMst master, int stock, int price, Sprite? currencySprite, int qty, DateTime releaseDate, bool viewRelease)
    {
        // For these categories the quantity of one purchase stands in the name's place, and the
        // owned count stays hidden. With a qty of 0 the name returns, but the count remains
        // hidden.
        var countIsName = master.Category is ItemCategory.CurrencyVozi or ItemCategory.Function;
        nameText.Text = countIsName && qty >= 1 ? master.ToDetailCountString(qty, includeName: false) : master.Name;
        countRoot.Active = !countIsName && stock > 0;
        countLabel.Text = $"所持数 : {master.ToDetailCountString(stock, includeName: false)}";
        currencyImage.Sprite = currencySprite;
        priceLabel.Text = $"{price}";
        // this.releaseDate is the label, the bare name the date passed in. DateTime.MinValue
        // counts as no date and hides the label.
        this.releaseDate.Node.Active = viewRelease && releaseDate != DateTime.MinValue;
        this.releaseDate.Text = $"リリース日：{releaseDate.FormatTimeYYYYMD()}";
    }
}
