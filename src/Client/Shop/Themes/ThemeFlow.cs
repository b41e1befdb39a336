namespace Varnel.Ostrel.Shop;

using Varnel.Ostrel.Billing;
using Varnel.Ostrel.Gacha;
using Varnel.Ostrel.Outfit;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Gacha;

/// <summary>Leads through one kind of theme: opens its screen, and does what the player asks for there.</summary>
public abstract class ThemeFlow(ShopVisit shop) : AbstractHandler(shop.App)
{
    protected ShopVisit Shop => shop;
    protected ShopModel Model => shop.Model;

    /// <summary>Opens a theme that was chosen in a list. If it can't be loaded, the lists show in its place.</summary>
    /// <param name="status">The list's kind.</param>
    public abstract Task OpenAsync(ThemeItem theme, LootBoxStatusType status);

    /// <summary>The screen reports what the player does there. What nobody takes is a fault.</summary>
    public virtual void OnAction(ShopAction action) => throw new NotSupportedException($"{GetType().Name} takes no {action}");

    /// <summary>What the theme's models wear.</summary>
    protected static IEnumerable<string> ItemIdsOf(IEnumerable<Coordinate> outfits) =>
        outfits.SelectMany(outfit => outfit.Wearing?.ToIds() ?? []);

    /// <summary>What is on the theme's stage.</summary>
    protected static IEnumerable<string> ItemIdsOf(ShopCoordeInfo? stage) =>
        stage is null ? [] : ItemIdsOf(stage.CoordinateList).Concat(stage.PotItems.Select(item => item.ItemId));

    /// <summary>Shows the odds, if there are any.</summary>
    protected async Task OpenRatioAsync(Task<Ratio?> loading, Action<LootboxRatioListLayer, Ratio, RatioItemActions> setUp)
    {
        if (await loading.WaitAsync(Gone) is not { RatioList.Length: > 0 } ratio) return;
        if (await OpenOnceAsync<LootboxRatioListLayer>() is not { } screen) return;

        var wishes = UserModel.Wishlist;
        setUp(screen, ratio, new(id => Service.ItemDetail.Open(id, allowGotoShop: false), wishes.GetWishedProperty, wishes.ToggleWish));
    }

    /// <summary>The player has less than the price.</summary>
    protected async Task OpenShortageDialog(CurrencyType currency)
    {
        if (currency == CurrencyType.Zorido) await OpenOnceAsync<LootboxNoZoridoLayer>();
        else if (currency == CurrencyType.Vozi) shop.Content.VoziShop.OpenWithShortageVoziConfirm();
        else if (currency == CurrencyType.Ticket) shop.Content.VoziShop.OpenWithShortageConfirm("コラボチケット", VoziShopPage.Exclusive);
    }
}
