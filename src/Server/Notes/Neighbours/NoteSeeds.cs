namespace Varnel.Ostrel.Server.Notes;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.World;

/// <summary>
/// What the neighbours have written before. It is made when the board is first read and not when they move in, so that it costs
/// the first sign-in nothing and is only days old whenever the player comes.
/// </summary>
sealed class NoteSeeds
{
    const int DaysBack = 5, MostAnswers = 4, MostStamps = 14, TradersAsked = 14, ChatComments = 12;
    const int PagesInCrowd = 4, CommentsInCrowd = 1100;

    static readonly int[] freshPageMinutes = [4, 11, 25, 50];

    // A word chain whose last word leads back to the first.
    static readonly string[] wordChain =
        ["くるみパン…あっ、くるみ！", "みかづき[:star:]", "きのみ[:nuts:]", "みつばち", "ちょうちょ", "よぞら\n今夜はよく晴れています", "らくだ", "だいふく[:heart:]"];

    readonly Call call;
    readonly Random random;
    readonly List<NoteWriter> writers;
    readonly HashSet<string> subjects = [];

    NoteSeeds(Call call)
    {
        this.call = call;
        random = new Random(call.Today.DayNumber);
        writers = [.. Neighbours.All(call).Select(neighbour => NoteWriter.For(call, neighbour.Owner)).OfType<NoteWriter>()];
    }

    List<NoteWriter> Sociable => field ??= [.. writers.Where(writer => writer.Character.Temper != Temper.Closed)];

    public static void Plant(Call call)
    {
        if (call.Find<NotesPlanted>(0) is not null) return;

        call.Edit<NotesPlanted>(0);
        new NoteSeeds(call).WriteAll();
    }

    public static void FillChat(Call call, NotePage page)
    {
        var seeds = new NoteSeeds(call);
        seeds.Converse(page, seeds.Answers(page, seeds.Some(ChatComments)));
        seeds.Stamp(page.Entry, MostStamps * 3);
    }

    void WriteAll()
    {
        var treesOffered = new HashSet<string>();
        foreach (var writer in writers)
        {
            // The tutorial ends in a search for the fruit of the player's tree, so each kind of tree has such a page.
            var isFirstOfItsTree = writer.Character.Temper != Temper.Closed && treesOffered.Add(writer.Tree);
            var fruit = writer.Voice.Pages.Where(script => isFirstOfItsTree && script.Topic == NoteTopic.Fruit).Take(1);
            foreach (var script in ScriptsOf(writer).Union(fruit)) Write(writer, script);
        }
        if (call.Options.Population == Population.Crowd) WriteWordChain();

        foreach (var (writer, minutes) in Some(freshPageMinutes.Length).Zip(freshPageMinutes))
            call.Later(call.Now + minutes * Time.Minute, new NeighbourWrites(), writer.Id);
    }

    /// <summary>The characters' first stories, and for everybody a page that nobody else has written. The rest is still to come.</summary>
    IEnumerable<NoteScript> ScriptsOf(NoteWriter writer)
    {
        var isCrowd = call.Options.Population == Population.Crowd;
        var isCharacter = writer.Character.Name != "";
        var possible = writer.Voice.Pages.Where(script => writer.Fits(script)
            && (isCrowd ? script.Thread.Count == 0 : !ToldStories.IsStory(script.Topic) || script.Early && !isCharacter)).ToArray();
        random.Shuffle(possible);
        var chosen = isCrowd ? possible.Take(PagesInCrowd) : possible.Where(script => !subjects.Contains(script.Subject)).Take(1);
        return isCharacter ? writer.Voice.Pages.Where(script => script.Early || script.Pinned).Union(chosen) : chosen;
    }

    void Write(NoteWriter writer, NoteScript script)
    {
        // Water and fruit are today's matters, and the characters' stories should be the first thing to read.
        var isNews = script.Topic is NoteTopic.Water or NoteTopic.Fruit && writer.Fits(script)
            || script.Thread.Count > 0 && random.Next(2) == 0;
        var lastSeen = call.Get<Neighbour>(writer.Id).LastSeen(call.Now);
        var time = lastSeen - (isNews ? 0 : random.Next(1, DaysBack)) * Time.Day - random.Next(5, 50) * Time.Minute;
        var page = Pages.Add(writer.Call, time);
        Pages.Fill(writer.Call, page, writer.Compose(script));
        page.Pinned = script.Pinned;
        subjects.Add(script.Subject);
        ToldStories.Note(call, script);
        if (writer.Character.Temper == Temper.Closed) return;

        Stamp(page.Entry, random.Next(script.Thread.Count > 0 ? MostStamps / 2 : 0, MostStamps + 1));
        if (script.Thread.Count > 0) Converse(page, [.. script.Thread.Select(line => (Named(line.By), line.Text))]);
        else if (!script.NoComments) Answer(writer, page);
    }

    void Answer(NoteWriter writer, NotePage page)
    {
        var guests = NoteWriter.TopicOf(call, page) == NoteTopic.Trade
            ? Some(TradersAsked).Where(guest => guest.AnswersTo(page).Count > 0).Take(1)
            : Some(random.Next(MostAnswers));
        var lines = Answers(page, guests.Where(guest => guest.Id != writer.Id));
        if (lines.Count > 0 && random.Next(2) == 0) lines.Add((writer, random.Pick(writer.Voice.Replies)));
        Converse(page, lines);
    }

    /// <summary>A line of each guest, and none twice: townsfolk of one manner share theirs.</summary>
    List<(NoteWriter Speaker, string Text)> Answers(NotePage page, IEnumerable<NoteWriter> guests)
    {
        List<(NoteWriter Speaker, string Text)> lines = [];
        foreach (var guest in guests)
        {
            List<string> unsaid = [.. guest.AnswersTo(page).Except(lines.Select(line => line.Text))];
            if (unsaid.Count > 0) lines.Add((guest, random.Pick(unsaid)));
        }
        return lines;
    }

    /// <summary>Spreads the lines over the first hours of the page, as far as they have passed.</summary>
    void Converse(NotePage page, List<(NoteWriter Speaker, string Text)> lines)
    {
        var step = Math.Min((call.Now - page.Entry.CreatedAt) / (lines.Count + 1), page.IsChat ? Time.Day : Time.Hour);
        var addressed = NeighbourTalks.Addressed(page, lines.Select(line => line.Speaker.Id));
        foreach (var (index, ((speaker, text), mentioned)) in lines.Zip(addressed).Index())
        {
            var time = page.Entry.CreatedAt + (index + 1) * step - random.NextInt64(step / 2);
            var entry = new NoteEntry { Writer = speaker.Id, CreatedAt = time, Text = text, Items = speaker.OfferFor(page) };
            Stamp(entry, random.Next(-2, 4));
            Comments.Add(call, page, entry, mentioned);
        }
    }

    /// <summary>A thread of more than one slice, and a stamp with more than one slice of players.</summary>
    void WriteWordChain()
    {
        var host = Named("komugi");
        var page = Pages.Add(host.Call, call.Now - 2 * Time.Day);
        Pages.Fill(host.Call, page, host.Compose(new NoteScript { Subject = "みんなでしりとり", Text = "発酵を待つあいだに。まずは「ミルク」から！" }));
        page.Pinned = true;
        page.Entry.Stamps = [.. Sociable.Select(guest => new NoteEntry.Stamp(guest.Id, ReactionType.MusicalNote))];
        Converse(page,
            [.. Enumerable.Range(0, CommentsInCrowd).Select(turn => (random.Pick(Sociable), wordChain[turn % wordChain.Length]))]);
    }

    /// <summary>An entry draws a few kinds of stamps, not all.</summary>
    void Stamp(NoteEntry entry, int count)
    {
        if (count <= 0) return;

        var kinds = random.GetItems(Comments.Stamps, 3);
        entry.Stamps = [.. Some(count).Where(fan => fan.Id != entry.Writer).Select(fan => new NoteEntry.Stamp(fan.Id, random.Pick(kinds)))];
    }

    /// <summary>Different neighbours, up to so many.</summary>
    List<NoteWriter> Some(int count) =>
        Sociable.Count == 0 ? [] : [.. Enumerable.Range(0, count).Select(_ => random.Pick(Sociable)).DistinctBy(writer => writer.Id)];

    NoteWriter Named(string name) => writers.First(writer => writer.Character.Name == name);
}
