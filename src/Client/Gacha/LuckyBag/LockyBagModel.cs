namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.LuckyBag;
using Varnel.Ostrel.Shop;
using BagClient = Varnel.Ostrel.Proto.LuckyBag.LuckyBag.LuckyBagClient;

/// <summary>Loads one bag shop and buys its bags. Nothing throws: a failure goes to <paramref name="checkMaintenance"/>.</summary>
/// <param name="upsertItems">Books a bag's items and its bonus.</param>
public sealed class LockyBagModel(
    IAppHandlers handlers, Action<GrpcClientException> checkMaintenance,
    Func<IEnumerable<Reward>, IEnumerable<Reward>, LotteryItems> upsertItems) : AbstractHandler(handlers)
{
    /// <summary>Empty after a failed load.</summary>
    public string CurrentShopId { get; private set; } = "";
    public ShopReply? CurrentShopInfo { get; private set; }

    /// <summary>The next purchase is of a sold-out bag.</summary>
    public bool UseBreachTicket { get; set; }

    public async Task LoadShopInfoAsync(string shopId)
    {
        var request = new ShopId { ShopId_ = shopId };
        CurrentShopInfo = await Network.ShopCallAsync(to => new BagClient(to).ShopRequestAsync(request), checkMaintenance);
        CurrentShopId = CurrentShopInfo is null ? "" : shopId;
    }

    /// <summary>What was bought and booked; null if nothing was.</summary>
    public async Task<LotteryResult?> PurchaseAsync(ProductInfo product)
    {
        var request = new BuyInfo
        {
            ShopId = CurrentShopId,
            LuckyBagId = product.LuckyBagId,
            Price = product.Price,
            UseBreachTicket = UseBreachTicket,
        };
        var reply = await Network.ShopCallAsync(
            to => new BagClient(to).BuyRequestAsync(request), checkMaintenance, repeatable: false, NetworkErrorNotifyRule.OpenTiming);
        if (reply is null) return null;

        var items = upsertItems(reply.ItemList, reply.BonusItemList);
        var hasSuperRare = items.MainItems.SelectMany(set => set).Any(item => item.Master?.Rarity == ItemRarity.SuperRare);
        if (hasSuperRare && UserModel.Account.Level >= GachaModel.ReviewLevel) TemporaryData.Add(TemporaryKey.GetItemSRByLuckyBag, true);

        await UserModel.Wallet.LoadBalanceAsync();
        if (request.UseBreachTicket) await UserModel.Wallet.LoadTicketAsync();
        return new(items);
    }
}
