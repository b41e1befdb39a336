namespace Varnel.Ostrel.Server.Notes;

using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.World;

/// <summary>A neighbour says their line of the conversation under a story.</summary>
sealed class NeighbourTalks : AgendaEntry
{
    const int LongestPause = 40 * 60;

    public string Page { get; set; } = "";
    public string Text { get; set; } = "";

    /// <summary>Whom they answer; 0 for nobody.</summary>
    public long Mentioned { get; set; }

    /// <summary>Lets all lines follow within the next hours.</summary>
    public static void Begin(Call call, NotePage page, NoteScript script)
    {
        var time = call.Now;
        var speakers = script.Thread.Select(line => Neighbours.Named(call, line.By)).ToList();
        foreach (var (line, speaker, mentioned) in script.Thread.Zip(speakers, Addressed(page, speakers)))
        {
            var turn = new NeighbourTalks { Page = page.Id, Text = line.Text, Mentioned = mentioned };
            call.Later(time += Neighbours.Pause(call, LongestPause), turn, speaker);
        }
    }

    /// <summary>
    /// Whom each speaker in turn calls by name; 0 for nobody. The page's writer does so with a guest, but not with one of several, whose words
    /// may not be the ones meant.
    /// </summary>
    public static IEnumerable<long> Addressed(NotePage page, IEnumerable<long> speakers)
    {
        HashSet<long> unanswered = [];
        foreach (var speaker in speakers)
        {
            var answers = speaker == page.Writer;
            yield return answers && unanswered.Count == 1 ? unanswered.Single() : 0;
            if (answers) unanswered.Clear();
            else unanswered.Add(speaker);
        }
    }

    protected internal override void Run(Call call)
    {
        if (call.Find<NotePage>(0, Page) is not { } page || !Pages.IsOpen(call, page) || Comments.Obstacle(call, page) is not null) return;

        Neighbours.DropIn(call);
        if (page.Writer != call.Me) NeighbourAnswers.Stamp(call, page);
        Comments.Write(call, page, Text, items: [], page.Commenters.Contains(Mentioned) ? Mentioned : 0);
    }
}
