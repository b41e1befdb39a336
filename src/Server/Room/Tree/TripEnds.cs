namespace Varnel.Ostrel.Server.Room;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;

/// <summary>The avatars are back from sharing fruit. As a habit it comes early if the clock was set back by days.</summary>
public sealed class TripEnds : AgendaEntry
{
    protected internal override bool IsHabit => true;

    protected internal override void Run(Call call)
    {
        if (Trips.Describe(call).CanTake) call.Notify(call.Me, NoticeKey.SharingFruitTake);
    }
}
