namespace Varnel.Ostrel.Server.Notes;

using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Server.Friends;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.Room;
using Varnel.Ostrel.Server.World;

/// <summary>A neighbour stamps a page or a comment and answers it, if they still can when the time has come.</summary>
sealed class NeighbourAnswers : AgendaEntry
{
    const int MostStamps = 8;

    /// <summary>On so many pages in a row a player hears from different neighbours, if others have something to say.</summary>
    const int PagesInTurn = 3;

    public string Page { get; set; } = "";

    /// <summary>Empty for the page itself.</summary>
    public string Comment { get; set; } = "";

    /// <summary>
    /// Sends readers to the acting player's new page, the first at once and the others within the hour. First come those who have what it
    /// asks for, then those who haven't answered lately. Of these first who knows what it speaks of, then who can say something that the
    /// player hasn't read yet, or at least not for long; and friends before strangers, unless it seeks friends.
    /// </summary>
    public static void ToPage(Call call, NotePage page)
    {
        var isPlayers = !Neighbours.IsOne(call, call.Me);
        var rules = call.Rules.Of<NoteRules>();
        var count = isPlayers ? rules.AnswersToAPage : 1;
        var seeksFriends = NoteWriter.TopicOf(call, page) == NoteTopic.Meeting;
        var said = SaidTo(call, call.Me);
        var lately = Pages.Of(call, call.Me).Where(other => other != page).OrderByDescending(other => other.Entry.CreatedAt)
            .Take(PagesInTurn - 1).SelectMany(other => other.Readers).ToHashSet();
        var readers = Neighbours
            .Pick(call, isPlayers ? int.MaxValue : count,
                one => one.Character.Temper != Temper.Closed && Pages.IsOpen(call.As(one.Owner), page))
            .Select(reader => NoteWriter.For(call, reader)).OfType<NoteWriter>()
            .OrderByDescending(reader => reader.OfferFor(page).Count > 0)
            .ThenBy(reader => lately.Contains(reader.Id))
            .ThenByDescending(reader => reader.HintsFor(page).Except(said).Any())
            .ThenByDescending(reader => reader.AnswersTo(page).Except(said).Any())
            .ThenByDescending(reader => Friendships.IsFriend(call, reader.Id) != seeksFriends)
            .ThenBy(reader => reader.AnswersTo(page).Select(line => said.LastIndexOf(line)).DefaultIfEmpty(int.MaxValue).Min())
            .ThenByDescending(reader => reader.Character.Name != "")
            .Select(reader => reader.Id).Take(count).ToList();
        if (isPlayers) call.Edit(page).Readers = readers;

        var time = call.Now;
        foreach (var (index, reader) in readers.Index())
        {
            time += Neighbours.Pause(call, index == 0 ? rules.AnswerSeconds : rules.NextAnswerSeconds);
            call.Later(time, new NeighbourAnswers { Page = page.Id }, reader);
        }
    }

    /// <summary>Whoever is mentioned answers, else the page's writer. On the chat page somebody with a new line joins in.</summary>
    public static void ToComment(Call call, NotePage page, NoteThread.Comment comment)
    {
        var other = comment.Mentioned != 0 ? comment.Mentioned
            : page.IsChat ? Neighbours.Pick(call, count: 1, HasNews).FirstOrDefault()
            : page.Writer;
        if (Neighbours.IsOne(call, other))
            call.Later(call.Now + Pause(call), new NeighbourAnswers { Page = page.Id, Comment = comment.Id }, other);

        bool HasNews(Neighbour one) => NoteWriter.For(call, one.Owner) is { } guest && Unsaid(call, page, guest.AnswersTo(page)).Count > 0;
    }

    protected internal override void Run(Call call)
    {
        if (call.Find<NotePage>(0, Page) is not { } page || !Pages.IsOpen(call, page) || NoteWriter.For(call, call.Me) is not { } writer)
            return;

        Neighbours.DropIn(call);
        if (Comment == "") AnswerPage(call, writer, page);
        else AnswerComment(call, writer, page);
    }

    /// <summary>On a neighbour's page some others do the same. A player's gets a stamp from each who answers.</summary>
    public static void Stamp(Call call, NotePage page)
    {
        var others = Neighbours.IsOne(call, page.Writer)
            ? Neighbours.Pick(call, call.Random.Next(MostStamps), one => one.Character.Temper != Temper.Closed && one.Owner != page.Writer)
            : [];
        foreach (var reader in others.Append(call.Me))
            Comments.Stamp(call.As(reader), call.Edit(page).Entry, call.Random.Pick(Comments.Stamps));
    }

    static long Pause(Call call) => Neighbours.Pause(call, call.Rules.Of<NoteRules>().AnswerSeconds);

    /// <summary>Rather than repeat what anybody has said in the thread, they leave it at the stamp.</summary>
    static List<string> Unsaid(Call call, NotePage page, IEnumerable<string> lines) =>
        [.. lines.Except(call.Get<NoteThread>(0, page.Id).Comments.Select(comment => comment.Entry.Text))];

    /// <summary>What has been said on a writer's pages, the latest last.</summary>
    static List<string> SaidTo(Call call, long writer) =>
    [
        .. Pages.Of(call, writer).SelectMany(page => call.Get<NoteThread>(0, page.Id).Comments).Select(comment => comment.Entry)
            .OrderBy(entry => entry.CreatedAt).Select(entry => entry.Text),
    ];

    static void AnswerPage(Call call, NoteWriter writer, NotePage page)
    {
        Stamp(call, page);
        var said = SaidTo(call, page.Writer);
        var hints = writer.HintsFor(page).Except(said).ToList();
        var lines = Unsaid(call, page, hints.Count > 0 ? hints : writer.AnswersTo(page));
        if (lines.Count > 0 && Comments.Obstacle(call, page) is null)
            Comments.Write(call, page, call.Random.PickUnused(lines, said), writer.OfferFor(page), mentioned: 0);
        if (Neighbours.IsOne(call, page.Writer)) return;

        // They do as they say.
        var topic = NoteWriter.TopicOf(call, page);
        if (topic is NoteTopic.Water or NoteTopic.Fruit or NoteTopic.Meeting)
            call.Later(call.Now, new NeighbourWaters { TreeOwner = page.Writer });
        if (topic == NoteTopic.Meeting) call.Later(call.Now, new NeighbourDeed { Player = page.Writer, Deed = Deed.Request });
    }

    void AnswerComment(Call call, NoteWriter writer, NotePage page)
    {
        var thread = call.Edit<NoteThread>(0, page.Id).Comments;
        if (thread.Find(one => one.Id == Comment) is not { Deleted: false } comment || Blocks.Between(call, comment.Entry.Writer)) return;

        Comments.Stamp(call, comment, call.Random.Pick(Comments.Stamps));

        var lines = Unsaid(call, page, page.IsChat ? writer.Voice.Waiting : writer.Voice.Replies);
        if (lines.Count > 0 && Comments.Obstacle(call, page) is null)
            Comments.Write(call, page, Neighbours.Say(call, lines), items: [], mentioned: page.IsChat ? 0 : comment.Entry.Writer);
    }
}
