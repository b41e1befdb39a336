namespace Varnel.Ostrel.Server.Daily;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.LinkReward;
using Varnel.Ostrel.Server.Gifts;
using Varnel.Ostrel.Server.World;

/// <summary>Presents for following a link. Every tap claims and a refusal stops the link, so repeats succeed and give nothing.</summary>
public sealed class LinkRewardService(World world) : LinkReward.LinkRewardBase
{
    public override Task<Empty> Send(SendRequest request, ServerCallContext context) => world.Do(context, call =>
    {
        var id = request.LinkRewardId;
        if (!call.Rules.Of<LinkRewardRules>().Presents.TryGetValue(id, out var present))
            throw new Refusal("このプレゼントは受け取れません。");
        if (call.Get<TakenLinkRewards>(call.Me).Ids.Contains(id)) return;

        call.Edit<TakenLinkRewards>(call.Me).Ids.Add(id);
        GiftBox.Put(call, call.Me, present.Goods, present.Title, present.Text);
    });
}
