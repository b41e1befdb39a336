/*
 * Answers the home hub, with the caller's HomeState as the record of what has already happened
 * once. The hub info runs the first-arrival hooks before it gathers the reply, so that the reply
 * can take in what they changed.
 */
namespace Varnel.Ostrel.Server.Room;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;

/// <summary>What the home hub asks for at each arrival.</summary>
public sealed class HomeService(World world) : Home.HomeBase
{
    public override Task<MyHomeInfoReply> GetMyHomeInfo(Empty request, ServerCallContext context) => world.Run(context, call =>
    {
        if (!call.Get<HomeState>(call.Me).HasArrived)
        {
            call.Edit<HomeState>(call.Me).HasArrived = true;
            foreach (var feature in Hooks.Of<IFirstArrival>()) feature.Arrive(call);
        }

        var reply = call.Gather(call.Me, new MyHomeInfoReply { CanSubscriptionRecoveryEnergy = Cares.CanRecoverEnergy(call) });
        reply.Notice = call.Get<Notices>(call.Me).ListAt(call.Now);
        return reply;
    });

    public override Task<FureaiFirstAnimationInfo> GetFureaiFirstAnimationInfo(EquipFureaiItemInfo request, ServerCallContext context) =>
        world.Run(context, call =>
        {
            var shown = call.Edit<HomeState>(call.Me).ShownContactItems;
            // Keeps the order of the request: asked for a and b with a already shown, it picks b.
            // Each call marks at most one item as shown, and an empty id says that none is left.
            var itemId = request.ItemIdList.Intersect(Cares.ContactItems(call)).Except(shown).FirstOrDefault();
            if (itemId is not null) shown.Add(itemId);
            return new FureaiFirstAnimationInfo { ItemId = itemId ?? "" };
        });
}
