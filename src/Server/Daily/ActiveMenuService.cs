namespace Varnel.Ostrel.Server.Daily;

using Grpc.Core;
using Varnel.Ostrel.Proto.ActiveMenu;
using Varnel.Ostrel.Server.World;

/// <summary>The banners of the home hub.</summary>
public sealed class ActiveMenuService(World world) : ActiveMenu.ActiveMenuBase
{
    const long NewFor = 3 * Time.Day;

    public override Task<ActiveMenuListReply> List(ClientVersionRequest request, ServerCallContext context) =>
        world.Run(context, call => call.Gather(call.Me, new ActiveMenuListReply
        {
            ActiveMenuList = { call.Calendar.Running<ActiveMenuList>().Select(banner => Describe(banner.Entry, banner.Period, call.Now)) },
        }));

    /// <summary>A copy of a banner with the end of its run, and its marks for the first and the last days.</summary>
    public static ActiveMenuList Describe(ActiveMenuList banner, Period run, long now)
    {
        var copy = banner.Clone();
        if (run == Period.Always) return copy;

        copy.EndDate = run.End;
        copy.IsNew = now < run.Start + NewFor;
        copy.IsLastDay = run.IsLastDay(now);
        return copy;
    }
}
