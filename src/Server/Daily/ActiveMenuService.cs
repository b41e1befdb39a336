namespace Varnel.Ostrel.Server.Daily;

using Grpc.Core;
using Varnel.Ostrel.Proto.ActiveMenu;
using Varnel.Ostrel.Server.World;

/// <summary>The banners of the home hub.</summary>
public sealed class ActiveMenuService(World world) : ActiveMenu.ActiveMenuBase
{
    const long NewFor = 3 * Time.Day;

    /// <summary>A banner that has given its present, such as the guide for beginners, comes after the others.</summary>
    public override Task<ActiveMenuListReply> List(ClientVersionRequest request, ServerCallContext context) => world.Run(context, call =>
    {
        var taken = call.Get<TakenLinkRewards>(call.Me).Ids;
        var banners = call.Calendar.Running<ActiveMenuList>().OrderBy(banner => taken.Contains(banner.Entry.ButtonSchemeRewardId));
        return call.Gather(call.Me, new ActiveMenuListReply
        {
            ActiveMenuList = { banners.Select(banner => Describe(banner.Entry, banner.Period, call.Now)) },
        });
    });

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
