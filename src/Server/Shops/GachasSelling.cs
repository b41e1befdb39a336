namespace Varnel.Ostrel.Server.Shops;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Proto.Gacha;
using Varnel.Ostrel.Server.World;

/// <summary>Adds the gachas that give an item, or gave it, to the item's detail.</summary>
public sealed class GachasSelling : IReplyFiller<ItemDetail>
{
    public void Fill(Call call, long player, ItemDetail reply)
    {
        var itemId = call.Content.SetOf(call.Item(reply.Id)).Id;
        var runs = (
            from theme in call.Content.All<GachaTheme>()
            where !GachaThemes.IsTutorial(theme)
            let period = call.Calendar.Latest(theme)
            let drawn = theme.Detail.DetailInfoList.FirstOrDefault(gacha => Gives(gacha, itemId))
            where period is not null && (drawn is not null || theme.Detail.PresentInfoList.Any(present => present.ItemId == itemId))
            orderby period.End descending
            select (Theme: theme, Period: period, Drawn: drawn)).ToList();
        // Before the lucky bags, which are sold out at times.
        foreach (var (place, run) in runs.Index())
        {
            reply.ShopList.Insert(place, new ShopDetailInfo
            {
                StoreType = StoreType.Gacha,
                Name = run.Theme.Detail.Name,
                MainId = $"{run.Theme.Id}",
                SubId = $"{(run.Drawn ?? run.Theme.Detail.DetailInfoList[0]).GachaId}",
                StartTime = run.Period.Start,
                EndTime = run.Period.End,
            });
        }

        // Clients name the first shop that is open, or else the one that closed last, so the marks are its own.
        if (runs is not [var named, ..]) return;
        if (named.Period.End <= call.Now && reply.ShopList.Any(shop => shop.EndTime > named.Period.End)) return;

        reply.IsLimited = named.Theme.Detail.LockedPageInfo is not null;
        reply.IsGachaPresent = named.Drawn is null;
        reply.IsExclusiveGacha = named.Theme.Detail.ExclusiveTicketId != "";
    }

    static bool Gives(DetailInfo gacha, string itemId) =>
        gacha.ItemList.Any(reward => reward.ItemList.Any(item => item.ItemId == itemId));
}
