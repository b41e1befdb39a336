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

        var isFull = own.Count >= call.Rules.Of<NoteRules>().PagesOfANeighbour;
        var replaced = own.Find(page => page.Subject == writer.SubjectOf(script)) ?? own.Find(page => isFull && MayGo(call, page));
        if (replaced is not null) Pages.Delete(call, replaced);
        ToldStories.Note(call, script);
        NeighbourAnswers.ToPage(call, Pages.Create(call, writer.Compose(script)));
    }

    /// <summary>Null if they have nothing to say today.</summary>
    static NoteScript? Choose(Call call, NoteWriter writer, List<NotePage> own)
    {
        var rules = call.Rules.Of<NoteRules>();
        var recent = own.FindAll(page => call.Now < call.EndOf(page.Entry.CreatedAt, rules.RestDays * Time.Day));
        var standing = recent.Concat(own.Where(page => !MayGo(call, page))).Select(page => page.Subject).ToList();
        var possible = writer.Voice.Pages.Where(script => writer.Fits(script) && !standing.Contains(writer.SubjectOf(script))).ToList();

        var isStoryDue = !recent.Exists(page => ToldStories.IsStory(NoteWriter.TopicOf(call, page)));
        var choice = possible.FindAll(script => isStoryDue && ToldStories.IsNew(call, script));
        if (choice.Count == 0) choice = possible.FindAll(script => !ToldStories.IsStory(script.Topic));
        return choice.Count > 0 ? call.Random.Pick(choice) : null;
    }

    /// <summary>What is pinned stays, and so does what a player has clipped or answered.</summary>
    static bool MayGo(Call call, NotePage page) =>
        !page.Pinned && page.ClippedBy.Concat(page.Commenters).All(reader => Neighbours.IsOne(call, reader));
}
