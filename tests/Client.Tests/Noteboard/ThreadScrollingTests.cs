/*
 * Opens a thread of 1000 comments, scrolls it and measures where the rows stand. Open builds the
 * thread, Comment makes its entries, and Rows reads the screen back into a table keyed by comment
 * number, which works because the number is also the nickname. Scroll places go to the saved
 * dictionary, which outlives a closed thread within a test. Frames must be run by hand between an
 * action and a measurement.
 */
namespace Client.Tests.Noteboard;

using Client.Tests.Framework;
using Engine;
using Varnel.Ostrel.Noteboard;

public sealed class ThreadScrollingTests
{
    const int Comments = 1000;

    readonly Dictionary<string, float> saved = [];

    [Fact]
    public async Task Scrolling_back_from_the_end_moves_rows_of_unknown_heights_as_one_sheet()
    {
        using var game = await Play.InRoomAsync();
        var thread = Open(game);

        thread.NoteList.ScrollBottom();
        game.Phone.Step();
        var before = Rows(thread);
        Assert.Equal(Comments, before.Keys.Max());
        Assert.NotNull(game.Phone.Find("コメントはここまでです"));

        game.Phone.Wheel(40, new(375, 700));
        for (var frame = 0; frame < 40; frame++)
        {
            game.Phone.Step();
            var now = Rows(thread);
            // Rows come and go at the edges, so a move is measured for the numbers present in both
            // frames. Y grows upwards, hence scrolling back lowers the rows and gives moves of
            // zero or less; the 0.5 leaves room for rounding.
            var moves = now.Keys.Intersect(before.Keys).Select(number => now[number].Top - before[number].Top).ToList();
            Assert.All(moves, move => Assert.Equal(moves[0], move, tolerance: 0.5));
            Assert.All(moves, move => Assert.True(move <= 0.5f, $"A row jumped back by {move}"));
            Assert.All(now.Keys.Order().Skip(1), number => Assert.Equal(now[number - 1].Bottom, now[number].Top, tolerance: 0.5));
            before = now;
        }
        // The view has left the end by at least five comments, without a leap of more than fifty.
        Assert.InRange(before.Keys.Max(), 950, Comments - 5);
        // Sleeping rows are counted too, which shows that rows are reused: 12 at most serve 1000
        // comments.
        Assert.InRange(thread.Node.Below<PeloraNoteCommentLayout>(sleeping: true).Count(), 1, 12);
    }

    [Fact]
    public async Task A_batch_that_overlaps_the_last_adds_no_double_and_moves_nothing()
    {
        using var game = await Play.InRoomAsync();
        var thread = Open(game);
        thread.NoteList.ScrollBottom();
        game.Phone.Step();
        var before = Rows(thread)[Comments];

        // The batch runs from 999 to 1008 and so repeats 999 and 1000, which the list already
        // holds.
        thread.NoteList.AddSource([.. Enumerable.Range(Comments - 1, 10).Select(Comment)], nextOffset: -1, reloadOffset: 1008);
        game.Phone.Run(0.5);

        Assert.Equal(before, Rows(thread)[Comments]);
        // The first entry is the page itself, whose Id can't be parsed as a number.
        Assert.Equal(Enumerable.Range(1, 1008), thread.NoteList.GetNoteDataList().Skip(1).Select(entry => int.Parse(entry.Id)));
    }

    [Fact]
    public async Task A_thread_opens_again_with_the_same_comment_at_the_same_place()
    {
        using var game = await Play.InRoomAsync();
        var thread = Open(game);
        thread.NoteList.ScrollBottom();
        game.Phone.Wheel(15, new(375, 700));
        game.Phone.Run(2);
        var before = Rows(thread);
        var number = before.Keys.Order().ElementAt(2);

        thread.Close(force: true);
        // The second thread gets the same saved dictionary and has to find its place from what the
        // first one left there.
        var again = Open(game);

        Assert.Equal(before[number].Top, Rows(again)[number].Top, tolerance: 1);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task The_stamps_unfold_only_after_the_tutorial(bool isTutorial)
    {
        using var game = await Play.InRoomAsync();
        Open(game, isTutorial);

        game.Phone.Tap("openButton");
        game.Phone.Run(0.3);

        Assert.Equal(isTutorial, game.Phone.Find("Star") == null);
    }

    /// <summary>
    /// The number of lines goes from 1 to 6, so that one row's height says nothing about the next:
    /// comment 5 has 1 + 35 % 6 = 6 lines, comment 6 has 1 + 42 % 6 = 1.
    /// </summary>
    static PeloraNoteData Comment(int number) => new()
    {
        DataType = PeloraNoteDataType.Comment,
        Id = $"{number}",
        Nickname = $"{number}",
        Description = { Value = string.Join('\n', Enumerable.Repeat("りんご", 1 + number * 7 % 6)) },
    };

    /// <summary>Where the comments that have a row stand on the screen, by their numbers.</summary>
    static Dictionary<int, (float Top, float Bottom)> Rows(PeloraNoteThreadLayer thread) =>
        thread.Node.Below<PeloraNoteCommentLayout>().ToDictionary(
            row => int.Parse(row.Node.Below<Label>().First(label => label.Name == "nickname").Text),
            row => (thread.Box.ToLocal(row.Box.Corner(1)).Y, thread.Box.ToLocal(row.Box.Corner(0)).Y));

    PeloraNoteThreadLayer Open(Play game, bool isTutorial = false)
    {
        var page = new PeloraNoteData { Id = "page", Nickname = "0" };
        var thread = game.Phone.Result(game.App.LayerHandler.OpenAsync<PeloraNoteThreadLayer>());
        thread.Setup(page);
        // An id without a saved place answers null, as at the first opening in a test.
        thread.SetScrollFunc(id => saved.TryGetValue(id, out var at) ? new() { ScrollPos = at } : null, (id, at) => saved[id] = at);
        thread.NoteList.Setup(new([page, .. Enumerable.Range(1, Comments).Select(Comment)], -1, Comments), new(), isTutorial);
        game.Phone.Run(0.5);
        return thread;
    }
}
