/*
 * Fills the market fields of four replies from what Stalls reads. The hub only learns whether the
 * market runs; the other three get the status of one player's stall.
 */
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

    public void Fill(Call call, long player, VisitorHomeReply reply) => reply.FleaMarketStatus = Stalls.StatusOf(call, player);

    public void Fill(Call call, long player, ProfileInfo reply) => reply.FleaMarketStatus = Stalls.StatusOf(call, player);

    public void Fill(Call call, long player, FleaMarketStoryInfo reply)
    {
        // Closed also covers a stall with nothing listed. A sold-out one passes, so its goods
        // still show.
        if (Stalls.StatusOf(call, player) == FleaMarketStatus.FleaMarketClose) return;

        var stall = Stalls.Of(call, player);
        reply.DisplayList.AddRange(Stalls.Goods(stall));
        // The interior is an object of the game content, so the reply gets its own copy.
        reply.Interior = Stalls.InteriorOf(call, stall).Clone();
    }
}
