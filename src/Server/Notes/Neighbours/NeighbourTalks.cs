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
        long before = 0;
        foreach (var line in script.Thread)
        {
            var speaker = Neighbours.Named(call, line.By);
            var turn = new NeighbourTalks { Page = page.Id, Text = line.Text, Mentioned = speaker == page.Writer ? before : 0 };
            call.Later(time += Neighbours.Pause(call, LongestPause), turn, speaker);
            before = speaker == page.Writer ? 0 : speaker;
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
