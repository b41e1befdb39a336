/*
 * Describes a booth from the content, with its looks turned into outfits, and keeps one BoothTally
 * for each player and booth, which Save and Share raise through Count.
 */
namespace Varnel.Ostrel.Server.Memories;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Proto.PhotoBooth;
using Varnel.Ostrel.Server.Room;
using Varnel.Ostrel.Server.World;

/// <summary>The photo booths. Saving and sharing are only counted.</summary>
public sealed class PhotoBoothService(World world) : PhotoBooth.PhotoBoothBase
{
    public override Task<GetInfoReply> GetInfo(GetInfoRequest request, ServerCallContext context) => world.Run(context, call =>
    {
        var booth = Find(call, request.PhotoBoothId);
        // The outfits go into a clone, or the content's own entry would grow with each request.
        var reply = booth.Info.Clone();
        // An empty look still adds a blank outfit, so that each outfit keeps its place in Looks.
        reply.AvatarDetail.AvatarCoorde.Add(booth.Looks.Select(look => look == "" ? new() : call.Content.Look(look)));
        return reply;
    });

    public override Task<Empty> Save(KpiRequest request, ServerCallContext context) => Count(request, context, tally => tally.Saves++);

    public override Task<Empty> Share(KpiRequest request, ServerCallContext context) => Count(request, context, tally => tally.Shares++);

    static BoothEntry Find(Call call, string id) => call.Content.Find<BoothEntry>(id) ?? throw new Refusal("フォトブースが見つかりませんでした。");

    Task<Empty> Count(KpiRequest request, ServerCallContext context, Action<BoothTally> count) => world.Do(context, call =>
    {
        // Called only for its refusal, so that an unknown id gets no tally.
        Find(call, request.PhotoBoothId);
        count(call.Edit<BoothTally>(call.Me, request.PhotoBoothId));
    });
}
