/*
 * Trades a tree's fruit for its badge in one world.Run call. The content's tree entry ties fruit,
 * price and badge together, so the request names only the fruit.
 */
namespace Varnel.Ostrel.Server.Room;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;

/// <summary>Turns a tree's fruit into its badge.</summary>
public sealed class FruitsService(World world) : Fruits.FruitsBase
{
    public override Task<CreateFruitBadgeReply> CreateFruitBadge(CreateFruitBadgeRequest request, ServerCallContext context) =>
        world.Run(context, call =>
        {
            var tree = call.Content.Trees.FirstOrDefault(tree => tree.FruitId == request.FruitId) ?? throw new Refusal("木の実が見つかりませんでした。");
            // Any stock of the badge refuses the trade before fruit is taken, so this way never
            // gives a second one.
            if (call.StockOf(tree.BadgeId) > 0) throw new Refusal("このバッジはもう持っています。");

            call.Take(call.Me, tree.FruitId, tree.NeedFruit, Source.Badge);
            call.Count(QuestTask.OwnBadge);
            // Single throws unless Give returns exactly one entry for the one reward.
            return new CreateFruitBadgeReply
            {
                CreatedBadge = call.Give(call.Me, [new Reward { ItemId = tree.BadgeId, Qty = 1 }], Source.Badge).Single(),
                UsedFruit = new Reward { ItemId = tree.FruitId, Qty = tree.NeedFruit },
            };
        });
}
