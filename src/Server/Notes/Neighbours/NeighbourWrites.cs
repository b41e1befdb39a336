namespace Varnel.Ostrel.Server.Notes;

using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.World;

/// <summary>A neighbour writes a page, and another answers it later. Old pages make room, so the board never grows without end.</summary>
sealed class NeighbourWrites : AgendaEntry
{
    protected internal override void Run(Call call)
    {
        if (NoteWriter.For(call, call.Me) is not { } writer) return;

        NoteSeeds.Plant(call);
        Neighbours.DropIn(call);
        var own = Pages.Of(call, call.Me).OrderBy(page => page.Entry.CreatedAt).ToList();
        var unused = Unused();
        var isFull = own.Count >= call.Rules.Of<NoteRules>().PagesOfANeighbour || unused.Count == 0;
        if (isFull && own.Find(page => !page.Pinned && !MattersToPlayers(call, page)) is { } oldest)
        {
            Pages.Delete(call, oldest);
            own.Remove(oldest);
            if (unused.Count == 0) unused = Unused();
        }
        if (unused.Count > 0) NeighbourAnswers.ToPage(call, Pages.Create(call, writer.Compose(call.Random.Pick(unused))));

        List<NoteScript> Unused() =>
            [.. writer.Voice.Pages.Where(script => writer.Fits(script) && own.All(page => page.Subject != writer.SubjectOf(script)))];
    }

    static bool MattersToPlayers(Call call, NotePage page) =>
        page.ClippedBy.Concat(page.Commenters).Any(reader => Neighbours.CharacterOf(call, reader) is null);
}
