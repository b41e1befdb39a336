namespace Varnel.Ostrel.Server.Notes;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.Room;
using Varnel.Ostrel.Server.World;

/// <summary>Plans the pages of a player's day: friends and some strangers each write one, at their own hour.</summary>
sealed class NoteDay : AgendaEntry, IFirstArrival
{
    const int EverydayWriters = 2;

    protected internal override bool IsHabit => true;

    public void Arrive(Call call) => call.Later(Time.StartOf(call.Today.AddDays(1)), new NoteDay());

    protected internal override void Run(Call call)
    {
        var rules = call.Rules.Of<NoteRules>();
        // The more friends, the more pages a day; but they take turns, or a few would all write on the same day.
        var share = 1 + Friendships.All(call, FriendStatus.Friend).Count() / (rules.RestDays + 1);
        var friends = Writers(one => Friendships.IsFriend(call, one.Owner), about: call.Me)
            .Take(Math.Min(share, rules.FriendsWritingADay)).ToList();
        // Until somebody reads the board, only friends write: their pages are announced.
        var strangers = call.Find<NotesPlanted>(0) is null
            ? []
            : Writers(one => one.Character.Temper != Temper.Closed && !Friendships.IsFriend(call, one.Owner), about: 0)
                .Take(rules.StrangersWritingADay).ToList();

        foreach (var friend in friends) call.Later(HourOf(friend), new NeighbourWrites { Friend = call.Me }, friend);
        foreach (var stranger in strangers) call.Later(HourOf(stranger), new NeighbourWrites(), stranger);
        Arrive(call);

        long HourOf(long writer) => call.Get<Neighbour>(writer).NextSeen(call.Now);

        // Who has most to tell comes first. Nobody writes day after day, and few do with everyday matters alone.
        IEnumerable<long> Writers(Func<Neighbour, bool> fits, long about) => Neighbours.Pick(call, int.MaxValue, fits)
            .Where(writer => !HasWritten(call, writer, rules.RestDays))
            .Select(writer => (Id: writer, Urgency: UrgencyOf(call, writer, about)))
            .OrderByDescending(writer => writer.Urgency)
            .Where((writer, place) => writer.Urgency > 0 || place < EverydayWriters)
            .Select(writer => writer.Id);
    }

    static bool HasWritten(Call call, long writer, int days) =>
        Pages.Of(call, writer).Any(page => call.Now < call.EndOf(page.Entry.CreatedAt, days * Time.Day));

    static int UrgencyOf(Call call, long writer, long about) => NoteWriter.For(call, writer) is not { } one ? -1
        : one.Voice.Pages.Where(script => one.Fits(script, about)).Max(script => (int?)ToldStories.UrgencyOf(call, script)) ?? 0;
}
