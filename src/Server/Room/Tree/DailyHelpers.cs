namespace Varnel.Ostrel.Server.Room;

using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.World;

/// <summary>Sends neighbours to a player's tree: one at once, the others spread over the day, and so on each day.</summary>
public sealed class DailyHelpers : AgendaEntry
{
    protected internal override bool IsHabit => true;

    protected internal override void Run(Call call)
    {
        var helpers = Neighbours.Pick(call, call.Rules.Of<TreeRules>().HelpersADay, one => one.Character.Temper != Temper.Shy);
        foreach (var (index, helper) in helpers.Index())
            call.Later(call.Now + index * Time.Day / helpers.Length, new NeighbourWaters { TreeOwner = call.Me }, helper);
        call.Later(call.Now + Time.Day, new DailyHelpers());
    }
}
