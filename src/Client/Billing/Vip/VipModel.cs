namespace Varnel.Ostrel.Billing;

using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto.VipMonth;
using Varnel.Ostrel.Shop;

/// <summary>The month's VIP gift and what the player has picked of it, for one visit.</summary>
public sealed class VipModel(IAppHandlers handlers) : AbstractHandler(handlers)
{
    /// <summary>In the order in which they were picked.</summary>
    public List<VipMonthItemInfo> SelectedItems { get; } = [];

    /// <summary>Null unless the last load has succeeded.</summary>
    public VipMonthDetailReply? CurrentDetail { get; set; }
    public string CurrentVipMonthId => CurrentDetail?.VipMonthId ?? "";

    public async Task LoadDetailAsync(string vipId)
    {
        var request = new VipMonthDetailRequest { VipMonthId = vipId };
        CurrentDetail = await Network.TryCallAsync(
            to => new VipMonth.VipMonthClient(to).GetDetailAsync(request), notifyRule: NetworkErrorNotifyRule.CloseTiming);
    }

    /// <summary>Sends the picks and books what is granted; null if the server hasn't taken them.</summary>
    public async Task<UserItemData[]?> SelectAsync()
    {
        var request = new VipMonthSelectRequest { VipMonthId = CurrentVipMonthId, DistIds = { SelectedItems.Select(item => item.DistId) } };
        var reply = await Network.TryCallAsync(
            to => new VipMonth.VipMonthClient(to).SelectItemDistAsync(request), notifyRule: NetworkErrorNotifyRule.CloseTiming);
        if (reply is null) return null;

        await UserModel.Wallet.LoadBalanceAsync();
        return UserModel.OwnItem.Upsert(reply.Rewards);
    }

    /// <summary>True once for each month.</summary>
    public bool NeedShowVipMonthStory()
    {
        var shown = LocalData.GetFromJson<ShowedStories>(LocalSaveKey.ShowedShopStory);
        if (shown.vipMonth.Contains(CurrentVipMonthId)) return false;

        shown.vipMonth.Add(CurrentVipMonthId);
        LocalData.SetToJson(LocalSaveKey.ShowedShopStory, shown);
        return true;
    }
}
