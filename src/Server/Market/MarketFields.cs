namespace Varnel.Ostrel.Server.Market;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Memories;
using Varnel.Ostrel.Server.World;

/// <summary>Tells the hub that the market runs, and visitors, profiles and photos of a player's stall.</summary>
sealed class MarketFields :
    IReplyFiller<MyHomeInfoReply>, IReplyFiller<VisitorHomeReply>, IReplyFiller<ProfileInfo>, IReplyFiller<FleaMarketStoryInfo>
{
    public void Fill(Call call, long player, MyHomeInfoReply reply) =>
        reply.FleaMarketStatus = Stalls.MarketRuns(call) ? FleaMarketStatus.FleaMarketOpen : FleaMarketStatus.FleaMarketClose;

    public void Fill(Call call, long player, VisitorHomeReply reply) => reply.FleaMarketStatus = StatusFor(call, player);

    public void Fill(Call call, long player, ProfileInfo reply) => reply.FleaMarketStatus = StatusFor(call, player);

    public void Fill(Call call, long player, FleaMarketStoryInfo reply)
    {
        if (Stalls.StatusOf(call, player) == FleaMarketStatus.FleaMarketClose) return;

        var stall = Stalls.Of(call, player);
        reply.DisplayList.AddRange(Stalls.Goods(stall));
        reply.Interior = Stalls.InteriorOf(call, stall).Clone();
    }

    /// <summary>A stall invites only who may enter it.</summary>
    static FleaMarketStatus StatusFor(Call call, long keeper) =>
        Stalls.HasLevel(call) ? Stalls.StatusOf(call, keeper) : FleaMarketStatus.FleaMarketClose;
}
