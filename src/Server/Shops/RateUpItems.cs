namespace Varnel.Ostrel.Server.Shops;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Server.World;

/// <summary>A rate-up item works from the moment it is given.</summary>
sealed class RateUpItems : IGoodsKind
{
    public void Gained(Call call, ClientItemMst item, int count)
    {
        if (item.Type != ItemType.FunctionRatioChangeItem) return;

        var rateUp = call.Edit<RateUp>(call.Me, item.Id);
        rateUp.Start = call.Now;
        rateUp.End = Math.Max(call.Now, rateUp.End) + count * call.Rules.Of<GachaRules>().RateUpHours * Time.Hour;
    }
}
