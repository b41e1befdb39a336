/*
 * Lists and clears the badges kept in the acting player's Notices document; both calls answer with
 * the list as it stands at the call's time.
 */
namespace Varnel.Ostrel.Server.Daily;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;

/// <summary>The badges in the player's menus.</summary>
public sealed class NoticeService(World world) : Notice.NoticeBase
{
    public override Task<NoticeListV2> GetList(Empty request, ServerCallContext context) =>
        world.Run(context, call => call.Get<Notices>(call.Me).ListAt(call.Now));

    public override Task<NoticeListV2> Remove(NoticeList request, ServerCallContext context) => world.Run(context, call =>
    {
        var notices = call.Edit<Notices>(call.Me);
        foreach (var key in request.Keys) notices.Badges.Remove(key);
        // Built from the edited document, so the reply already reflects the removals.
        return notices.ListAt(call.Now);
    });

    public override Task<Empty> TodayInit(Empty request, ServerCallContext context) => world.Do(context, _ => { });
}
