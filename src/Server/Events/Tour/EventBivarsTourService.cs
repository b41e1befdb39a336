/*
 * Answers the calls for the season pass by finding the acting player's running tour and asking it
 * for its description, its claim or its routes. Each goes through Tour.Find, so between runs, and
 * for neighbours, all of them end in the same refusal.
 */
namespace Varnel.Ostrel.Server.Events;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;

/// <summary>The season pass: its map, its rewards and the ways to its points.</summary>
public sealed class EventBivarsTourService(World world) : EventBivarsTour.EventBivarsTourBase
{
    public override Task<BivarsTourInfo> GetEventInfo(Empty request, ServerCallContext context) =>
        world.Run(context, call => Tour.Find(call).Describe());

    public override Task<BivarsTourClaimRewardReply> ClaimReward(Empty request, ServerCallContext context) =>
        world.Run(context, call => Tour.Find(call).Claim());

    public override Task<BivarsTourObtainExpRouteInfoListReply> GetObtainExpRouteInfoList(Empty request, ServerCallContext context) =>
        world.Run(context, call => new BivarsTourObtainExpRouteInfoListReply { ObtainExpRouteInfoList = { Tour.Find(call).Routes() } });
}
