namespace Varnel.Ostrel.Server.Room;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;

/// <summary>The avatars are back from sharing fruit.</summary>
public sealed class TripEnds : AgendaEntry
{
    protected internal override void Run(Call call) => call.Notify(call.Me, NoticeKey.SharingFruitTake);
}
