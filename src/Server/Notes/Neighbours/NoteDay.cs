namespace Varnel.Ostrel.Server.Notes;

using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.Room;
using Varnel.Ostrel.Server.World;

/// <summary>Plans the pages of a player's day: friends and some strangers each write one, at their own hour.</summary>
sealed class NoteDay : AgendaEntry, IFirstArrival
{
    protected internal override bool IsHabit => true;

    public void Arrive(Call call) => call.Later(Time.StartOf(call.Today.AddDays(1)), new NoteDay());

    protected internal override void Run(Call call)
    {
        var rules = call.Rules.Of<NoteRules>();
        long[] writers =
        [
            .. Neighbours.Pick(call, rules.FriendsWritingADay, one => Friendships.IsFriend(call, one.Owner)),
            .. Neighbours.Pick(call, rules.StrangersWritingADay,
                one => one.Character.Temper != Temper.Closed && !Friendships.IsFriend(call, one.Owner)),
        ];

        // Until somebody reads the board, only friends write: their pages are announced.
        var isRead = call.Find<NotesPlanted>(0) is not null;
        foreach (var writer in writers.Where(writer => isRead || Friendships.IsFriend(call, writer)))
            call.Later(call.Get<Neighbour>(writer).NextSeen(call.Now), new NeighbourWrites(), writer);
        Arrive(call);
    }
}
