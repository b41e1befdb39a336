namespace Varnel.Ostrel.Server.Notes;

using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.World;

/// <summary>
/// A neighbour writes a page, and another answers it later: every few days a story that the board hasn't heard for weeks, and between
/// them about water, fruit and wishes. Old pages make room, so the board never grows without end.
/// </summary>
sealed class NeighbourWrites : AgendaEntry
{
    protected internal override void Run(Call call)
    {
        if (NoteWriter.For(call, call.Me) is not { } writer) return;

        NoteSeeds.Plant(call);
        Neighbours.DropIn(call);
        var own = Pages.Of(call, call.Me).OrderBy(page => page.Entry.CreatedAt).ToList();
        if (Choose(call, writer, own) is not { } script) return;

        if (Replaced(call, own, writer.SubjectOf(script)) is { } replaced) Pages.Delete(call, replaced);
        ToldStories.Note(call, script);
        NeighbourAnswers.ToPage(call, Pages.Create(call, writer.Compose(script)));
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

    /// <summary>What the board hasn't read for longest; null if they have nothing to say today.</summary>
    static NoteScript? Choose(Call call, NoteWriter writer, List<NotePage> own)
    {
        var rules = call.Rules.Of<NoteRules>();
        var standing = own.Where(page => page.Pinned || IsYounger(page, HasPlayers(call, page) ? rules.RetellDays : rules.RestDays))
            .Select(page => page.Subject).ToList();
        var possible = writer.Voice.Pages.Where(script => writer.Fits(script) && !standing.Contains(writer.SubjectOf(script))).ToList();

        var isStoryDue = !own.Exists(page => IsYounger(page, rules.RestDays) && ToldStories.IsStory(NoteWriter.TopicOf(call, page)));
        var choice = possible.FindAll(script => isStoryDue && ToldStories.IsNew(call, script));
        if (choice.Count == 0) choice = possible.FindAll(script => !ToldStories.IsStory(script.Topic));
        var shuffled = choice.ToArray();
        call.Random.Shuffle(shuffled);
        return shuffled.MinBy(script => ToldStories.ToldAt(call, script));

        bool IsYounger(NotePage page, int days) => call.Now < call.EndOf(page.Entry.CreatedAt, days * Time.Day);
    }

    /// <summary>Whether a player has clipped or answered it.</summary>
    static bool HasPlayers(Call call, NotePage page) =>
        page.ClippedBy.Concat(page.Commenters).Any(reader => !Neighbours.IsOne(call, reader));
}
