namespace Varnel.Ostrel.Shop;

using Varnel.Ostrel.Stores;

/// <summary>
/// What the player does on a theme's screen, and what the screen asks of the shop around it. Its selector takes what concerns only its
/// own screens, then comes <see cref="ShopVisit"/>, and last the theme's <see cref="ThemeFlow"/>.
/// </summary>
public abstract record ShopAction
{
    // For all themes.

    public sealed record Close : ShopAction;

    /// <summary>The screen has come, and may be explained.</summary>
    public sealed record Opened : ShopAction;
    public sealed record ShowHeaders(bool Show) : ShopAction;

    /// <param name="WithButtons">Story and movie come along.</param>
    public sealed record RaiseHeaders(bool WithButtons) : ShopAction;
    public sealed record PlaceHeaderButtons : ShopAction;
    public sealed record PlayStory : ShopAction;
    public sealed record PlayMovie : ShopAction;
    public sealed record ExplainLock : ShopAction;
    public sealed record TryOn : ShopAction;
    public sealed record Reload : ShopAction;

    // Gachas.

    public sealed record SelectGacha(int GachaId) : ShopAction;
    public sealed record Draw(int GachaId) : ShopAction;
    public sealed record DrawTrial(int GachaId) : ShopAction;
    public sealed record ShowOdds(int GachaId) : ShopAction;
    public sealed record ExplainTicket : ShopAction;

    /// <summary>The lineup has come, for a pair or for one avatar after the other.</summary>
    public sealed record ShowLineup(bool IsPair) : ShopAction;

    // Bags.

    public sealed record SelectBag(string BagId) : ShopAction;
    public sealed record BuyBag(string BagId) : ShopAction;

    /// <param name="BagId">Empty for the whole shop.</param>
    public sealed record ShowBagOdds(string BagId) : ShopAction;

    // Stores, lottery and camp.

    public sealed record SelectCategory(ShopCategory Category) : ShopAction;
    public sealed record FillCart : ShopAction;

    /// <summary>The cart is to be bought, or a turn to be taken.</summary>
    public sealed record Confirm : ShopAction;
    public sealed record Purchase(StorePurchaseParam Order) : ShopAction;

    /// <summary>A theme that the store promotes.</summary>
    public sealed record OpenGacha(int ThemeId) : ShopAction;
    public sealed record ShowFruitBook : ShopAction;
    public sealed record ExchangeFruit : ShopAction;
    public sealed record ExchangeCatalogItem(string CatalogId) : ShopAction;

    /// <summary>A screen of the camp covers the row at the top but for these, or has gone.</summary>
    public sealed record KeepHeaders(EventHeaders Kept) : ShopAction;
    public sealed record ShowTitle(bool Show) : ShopAction;
}
