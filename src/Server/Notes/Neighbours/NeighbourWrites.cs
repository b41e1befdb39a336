namespace Varnel.Ostrel.Server.Notes;

using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.World;

/// <summary>
/// A neighbour writes a page, and others answer it later: a story that the board hasn't heard for months, or now and then about water,
/// fruit and wishes. Old pages make room, so the board never grows without end.
/// </summary>
sealed class NeighbourWrites : AgendaEntry
{
    const int StoriesBetweenEverydayPages = 2;

    /// <summary>The player whom it may be about; 0 for nobody.</summary>
    public long Friend { get; set; }

    protected internal override void Run(Call call)
    {
        if (NoteWriter.For(call, call.Me) is not { } writer) return;

        NoteSeeds.Plant(call);
        Neighbours.DropIn(call);
        var own = Pages.Of(call, call.Me).OrderBy(page => page.Entry.CreatedAt).ToList();
        if (Choose(call, writer, own) is not { } script) return;

        if (Replaced(call, own, writer.SubjectOf(script, Friend)) is { } replaced) Pages.Delete(call, replaced);
        ToldStories.Note(call, script);
        var page = Pages.Create(call, writer.Compose(script, Friend));
        if (script.Thread.Count > 0) NeighbourTalks.Begin(call, page, script);
        else if (!script.NoComments) NeighbourAnswers.ToPage(call, page);
    }

    /// <summary>
    /// The page that makes room: the last one of this subject or, when there are many, the oldest. What is pinned stays, and so does what
    /// a player has clipped or answered, as long as the note has room.
    /// </summary>
    static NotePage? Replaced(Call call, List<NotePage> own, string subject)
    {
        var rules = call.Rules.Of<NoteRules>();
        var loose = own.FindAll(page => !page.Pinned);
        var free = loose.FindAll(page => !HasPlayers(call, page));
        return free.Find(page => page.Subject == subject)
            ?? (free.Count >= rules.PagesOfANeighbour ? free[0] : own.Count >= rules.MostPages ? loose[0] : null);
    }

    /// <summary>The most urgent story or an everyday page, what the board hasn't read for longest; null if there is none.</summary>
    NoteScript? Choose(Call call, NoteWriter writer, List<NotePage> own)
    {
        var rules = call.Rules.Of<NoteRules>();
        var standing = own.Where(page => page.Pinned || IsYounger(page, HasPlayers(call, page) ? rules.RetellDays : rules.RestDays))
            .Select(page => page.Subject).ToList();
        // Of stories that are equally new, the first in the voice comes first: some go on from another.
        var possible = writer.Voice.Pages
            .Where(script => writer.Fits(script, Friend) && ToldStories.IsFresh(call, script))
            .Where(script => !standing.Contains(writer.SubjectOf(script, Friend)))
            .OrderByDescending(script => ToldStories.UrgencyOf(call, script)).ThenBy(script => ToldStories.ToldAt(call, script)).ToList();

        var isEverydayDue = call.Random.Next(StoriesBetweenEverydayPages + 1) == 0;
        return possible.Find(script => ToldStories.IsStory(script.Topic) != isEverydayDue) ?? possible.FirstOrDefault();

        bool IsYounger(NotePage page, int days) => call.Now < call.EndOf(page.Entry.CreatedAt, days * Time.Day);
    }

    /// <summary>Whether a player has clipped or answered it.</summary>
    static bool HasPlayers(Call call, NotePage page) =>
        page.ClippedBy.Concat(page.Commenters).Any(reader => !Neighbours.IsOne(call, reader));
}
