namespace Varnel.Ostrel.Server.Daily;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.ActiveMenu;
using Varnel.Ostrel.Server.World;

/// <summary>The banners of the home hub.</summary>
public sealed class ActiveMenuService(World world) : ActiveMenu.ActiveMenuBase
{
    const long NewFor = 3 * Time.Day;

    public override Task<ActiveMenuListReply> List(ClientVersionRequest request, ServerCallContext context) =>
        world.Run(context, call => new ActiveMenuListReply
        {
            ActiveMenuList = { call.Calendar.Running<ActiveMenuList>().Select(banner => Describe(banner.Entry, banner.Period, call.Now)) },
        });

    static ActiveMenuList Describe(ActiveMenuList banner, Period run, long now) => run == Period.Always ? banner : new(banner)
    {
        EndDate = run.End,
        IsNew = now < run.Start + NewFor,
        IsLastDay = Time.DayOf(now) == Time.DayOf(run.End - 1),
    };
}
