namespace Varnel.Ostrel.Server.Room;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;

/// <summary>The avatars are back from sharing fruit. As a habit it comes early if the clock was set back, and so do they.</summary>
public sealed class TripEnds : AgendaEntry
{
    protected internal override bool IsHabit => true;

    protected internal override void Run(Call call)
    {
        var trip = call.Edit<TripState>(call.Me);
        trip.ReturnTime = Math.Min(trip.ReturnTime, call.Now);
        call.Notify(call.Me, NoticeKey.SharingFruitTake);
    }
}
