namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Gacha;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.EventTicketLottery;
using Varnel.Ostrel.Shop;
using Client = Varnel.Ostrel.Proto.EventTicketLottery.EventTicketLottery.EventTicketLotteryClient;

/// <summary>Loads lottery and camp, turns and exchanges. The server subtracts the tickets, which are then loaded anew.</summary>
/// <param name="upsertItems">Books prizes and bonuses, with the rank and whether it is the only one.</param>
/// <param name="updateRemainCount">Hears how many tickets fruit can still make today, and how many a day.</param>
public sealed class EventTicketShopModel(
    IAppHandlers handlers, Action<GrpcClientException> checkMaintenance,
    Func<IEnumerable<Reward>, IEnumerable<Reward>?, int, bool, LotteryItems> upsertItems, Action<int, int>? updateRemainCount)
    : AbstractHandler(handlers)
{
    readonly Property<int> totalUsedTicketCount = new(0);

    public ReadOnlyReactiveProperty<int> TotalUsedTicketObservable => totalUsedTicketCount;

    /// <summary>Null until it has been loaded.</summary>
    public GetLotteryReply? CurrentLotteryDetail { get; private set; }

    /// <inheritdoc cref="CurrentLotteryDetail"/>
    public GetCampEventInfoReply? CurrentCampEventDetail { get; private set; }

    /// <summary>False after a failure, which leaves what was loaded last.</summary>
    public async Task<bool> LoadEventDetailAsync()
    {
        if (await Network.ShopCallAsync(to => new Client(to).GetLotteryAsync(new Empty()), checkMaintenance) is not { } lottery) return false;

        CurrentLotteryDetail = lottery;
        return true;
    }

    /// <inheritdoc cref="LoadEventDetailAsync"/>
    public async Task<bool> LoadCampEventDetailAsync()
    {
        var camp = await Network.ShopCallAsync(
            to => new Client(to).GetCampEventInfoAsync(new Empty()), checkMaintenance, notifyRule: NetworkErrorNotifyRule.OpenTiming);
        if (camp is null) return false;

        CurrentCampEventDetail = camp;
        totalUsedTicketCount.Value = camp.TotalUsedTicketCnt;
        updateRemainCount?.Invoke(camp.RemainExchangeCnt, camp.MaxExchangeCnt);
        return true;
    }

    /// <summary>One turn of either event; null if it failed.</summary>
    public async Task<LotteryResult?> ExecuteEventTicketLotteryAsync(string eventId, int useTicketCount)
    {
        var request = new TurnRequest { EventId = eventId, TicketCount = useTicketCount };
        if (await Network.ShopCallAsync(to => new Client(to).TurnAsync(request), checkMaintenance, repeatable: false) is not { } reply)
            return null;

        totalUsedTicketCount.Value += useTicketCount;
        var isAllSameRank = CurrentLotteryDetail?.ItemLayers.DistinctBy(layer => layer.Rank).Count() == 1;
        var items = upsertItems([reply.Item], reply.ChallengeReward, reply.Rank, isAllSameRank);
        await UserModel.Wallet.LoadTicketAsync();
        return new(items);
    }

    /// <summary>Null if it failed.</summary>
    public async Task<UserItemData[]?> ExchangeCatalogItemAsync(string catalogId)
    {
        var reply = await Network.ShopCallAsync(
            to => new Client(to).ExchangeCatalogAsync(new ExchangeCatalogRequest { CatalogId = catalogId }), checkMaintenance,
            repeatable: false, NetworkErrorNotifyRule.OpenTiming);
        if (reply is null) return null;

        var items = upsertItems([reply.Reward], null, 0, false);
        await UserModel.Wallet.LoadTicketAsync();
        return items.MainItems.FirstOrDefault();
    }
}
