namespace Varnel.Ostrel.Server.Market;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.EventFleaMarket;
using Varnel.Ostrel.Server.Friends;
using Varnel.Ostrel.Server.Player;
using Varnel.Ostrel.Server.Room;
using Varnel.Ostrel.Server.World;

/// <summary>Reads the market and its stalls as the acting player sees them.</summary>
public static class Stalls
{
    public static readonly Source Trade = new("ビヴァルズマルシェ");

    /// <summary>Limits, commission and interiors, without dates or anything of a player.</summary>
    public static FleaMarketEventInfo Terms(Call call) => call.Content.All<FleaMarketEventInfo>()[0];

    public static bool MarketRuns(Call call) => call.Rules.Of<MarketRules>().IsOpen;

    public static void NeedMarket(Call call)
    {
        if (!MarketRuns(call)) throw new Refusal("ビヴァルズマルシェは開催されていません。");
    }

    /// <summary>Refuses unless the acting player may buy and sell.</summary>
    public static void NeedTrader(Call call)
    {
        NeedMarket(call);
        if (!HasLevel(call)) throw new Refusal($"ビヴァルズマルシェはLv{Terms(call).MinLevel}で使えるようになります。");
    }

    public static bool HasLevel(Call call) => call.Get<Growth>(call.Me).Level >= Terms(call).MinLevel;

    /// <summary>The one way to a stall that may be a neighbour's, since theirs are stocked when somebody looks.</summary>
    public static Stall Of(Call call, long keeper)
    {
        NeighbourStalls.Restock(call.As(keeper));
        return call.Get<Stall>(keeper);
    }

    public static int SalesLeft(Call call, Stall stall) => Math.Max(0, call.Rules.Of<MarketRules>().SalesADay - stall.SalesOn(call.Today));

    /// <summary>Open while something can be bought there.</summary>
    public static FleaMarketStatus StatusOf(Call call, long keeper)
    {
        if (!MarketRuns(call) || Of(call, keeper) is not { Listings.Count: > 0 } stall) return FleaMarketStatus.FleaMarketClose;

        return stall.Unsold().Any() && SalesLeft(call, stall) > 0 ? FleaMarketStatus.FleaMarketOpen : FleaMarketStatus.FleaMarketSoldOut;
    }

    public static bool IsOpen(Call call, long keeper) => StatusOf(call, keeper) == FleaMarketStatus.FleaMarketOpen;

    public static FleaMarketInteriorDetail InteriorOf(Call call, Stall stall) =>
        Terms(call).InteriorDetailList.FirstOrDefault(one => one.InteriorId == stall.InteriorId) ?? Terms(call).InteriorDetailList[0];

    public static IEnumerable<FleaMarketItemInfo> Goods(Stall stall) => stall.Listings.Select(listing =>
        new FleaMarketItemInfo { DisplayId = listing.Id, ItemId = listing.ItemId, Price = listing.Price, SoldOut = listing.IsSold });

    /// <summary>Of a stall without a name of its own. It follows the keeper's nickname.</summary>
    public static string PlainTitle(ProfileState keeper) => $"{keeper.Nickname}さんのお店";

    public static FleaMarketStoreInfo Describe(Call call, long keeper)
    {
        var stall = Of(call, keeper);
        var profile = call.Get<ProfileState>(keeper);
        return new FleaMarketStoreInfo
        {
            Title = stall.Title == "" ? PlainTitle(profile) : stall.Title,
            StoreMessage = stall.Message,
            User = call.Describe(keeper),
            DisplayList = { Goods(stall) },
            InteriorId = InteriorOf(call, stall).InteriorId,
            AvatarCoorde = call.Get<Outfits>(keeper).ToBundle(),
            Purchasable = SalesLeft(call, stall) > 0,
            LoginTime = FriendLists.LastLogin(call, keeper, call.Now),
            Favorite = call.Get<Shopper>(call.Me).Favourites.Contains(keeper),
            WelcomeMessage = profile.Welcome,
            HasRevenue = keeper == call.Me && call.All<StallSale>(keeper).Any(sale => !sale.IsClaimed),
        };
    }
}
