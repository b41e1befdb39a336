/*
 * Scrolls through the note feed of a crowded server with the wheel alone and compares the client's
 * list with an order worked out from the server's own pages. LoadMore fetches one batch after
 * another and checks the rows in each frame, while the test deletes and adds pages between
 * batches. At the end a pull at the top must replace the list with the feed as it then stands.
 * OnServer runs the server-side steps as the current player.
 */
namespace Client.Tests.Noteboard;

using Client.Tests.Framework;
using Engine;
using Varnel.Ostrel;
using Varnel.Ostrel.Noteboard;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server;
using Varnel.Ostrel.Server.Notes;
using Varnel.Ostrel.Server.World;

public sealed class FeedPagingTests
{
    [Fact]
    public async Task The_wheel_alone_reads_the_whole_feed_of_the_crowd_and_reloads_it_while_pages_come_and_go()
    {
        using var game = await Play.InRoomAsync(population: Population.Crowd);
        var feed = Open(game);
        var list = feed.NoteList;
        var atFirst = OnServer(game, FeedOf);
        Assert.True(atFirst.Count > 1000, $"The crowd has only {atFirst.Count} pages");

        // NextOffset turns negative when the feed has no more pages.
        for (var batch = 1; list.NextOffset >= 0; batch++)
        {
            // Changes pages above those still to come, which shifts every later position on the
            // server: three fewer before batch 3, three more before batch 5.
            if (batch == 3) OnServer(game, call => Delete(call, atFirst.Take(3)));
            if (batch == 5) OnServer(game, call => Write(call, like: atFirst.Skip(10).Take(3)));
            LoadMore(game, feed);
        }
        // The list keeps the order of the start, deleted pages included and new ones left out, so
        // the shifts made it neither skip nor repeat a page.
        Assert.Equal(atFirst, list.GetNoteDataList().Select(page => page.Id));

        list.ScrollTop();
        game.Phone.Run(0.5);
        game.Phone.Wheel(3);
        game.Phone.Run(1.5);
        var now = OnServer(game, FeedOf);
        // Makes sure that a page written meanwhile leads the feed; otherwise the old list could
        // pass for a reloaded one.
        Assert.DoesNotContain(now[0], atFirst);
        Assert.Equal(now.Take(50), list.GetNoteDataList().Select(page => page.Id));
        Assert.Equal(now[0], Rows(feed).MaxBy(row => row.Value.Top).Key);
    }

    /// <summary>In every frame the rows follow one another in the list's order, and move as one by no more than the notch does.</summary>
    static void LoadMore(Play game, PeloraNoteMultiLayer feed)
    {
        var entries = feed.NoteList.GetNoteDataList();
        // Taken now because entries is the live list, which grows as the batch arrives.
        var count = entries.Count;
        feed.NoteList.ScrollBottom();
        game.Phone.Step();
        var before = Rows(feed);

        game.Phone.Wheel(-1);
        for (var frame = 0; frame < 30; frame++)
        {
            game.Phone.Step();
            var now = Rows(feed);
            // Rows enter and leave the view, so only those present in both frames can be compared.
            var moves = now.Keys.Intersect(before.Keys).Select(id => now[id].Top - before[id].Top).ToList();
            // Y grows upwards, so scrolling on raises the rows: by at most 30 a frame, with half a
            // unit of play downwards.
            Assert.InRange(moves[0], -0.5f, 30);
            Assert.All(moves, move => Assert.Equal(moves[0], move, tolerance: 0.5));

            // Takes as many pages as there are rows, from the first one shown. A gap in the rows
            // would bring in an id that now lacks, and the lookup below would throw.
            var shown = entries.Select(page => page.Id).SkipWhile(id => !now.ContainsKey(id)).Take(now.Count).ToList();
            Assert.All(shown.Zip(shown.Skip(1)), pair => Assert.Equal(now[pair.First].Bottom, now[pair.Second].Top, tolerance: 0.5));
            before = now;
        }
        Assert.True(entries.Count > count, $"Nothing came after {count} pages");
    }

    /// <summary>
    /// Measured within the feed's box, so frames compare. ToDictionary throws if two rows show the
    /// same page.
    /// </summary>
    static Dictionary<string, (float Top, float Bottom)> Rows(PeloraNoteMultiLayer feed) =>
        feed.Node.Below<PeloraNotePageLayout>().ToDictionary(
            row => row.Entry.Id, row => (feed.Box.ToLocal(row.Box.Corner(1)).Y, feed.Box.ToLocal(row.Box.Corner(0)).Y));

    static PeloraNoteMultiLayer Open(Play game)
    {
        game.App.UserModel.Account.UpdateLevel(new() { Level = 3, NeedExp = 1 }, exp: null, energy: 0);
        new PeloraNoteModel(game.App.Network, game.App.LocalData).UpdateOpenAttentionTime();
        new PeloraNoteHandler(game.App, inventoryHandler: null!, treeObject: null).OpenMultiNoteLayer(PeloraNoteFilterType.All);
        Assert.True(game.Phone.Until(() => game.Phone.Find("さんの投稿") != null));
        game.Phone.Run(1);
        return Sight.Of("PeloraNoteMultiLayer").Single().Node.Get<PeloraNoteMultiLayer>()!;
    }

    static List<string> OnServer(Play game, Func<Call, List<string>> act) =>
        game.Server.World.Act((long)game.App.UserModel.Account.Mid, act);

    /// <summary>
    /// The expected order, newest first by creation or last comment, whichever is later. Equal
    /// times are settled by id in descending ordinal order.
    /// </summary>
    static List<string> FeedOf(Call call) =>
    [
        .. call.All<NotePage>(0).Where(page => Pages.IsOpen(call, page))
            .OrderByDescending(page => Math.Max(page.Entry.CreatedAt, page.CommentedAt))
            .ThenByDescending(page => page.Id, StringComparer.Ordinal).Select(page => page.Id),
    ];

    static List<string> Delete(Call call, IEnumerable<string> ids)
    {
        foreach (var id in ids) Pages.Delete(call, Pages.Find(call, id));
        return [.. ids];
    }

    static List<string> Write(Call call, IEnumerable<string> like) =>
        [.. like.Select(id => Pages.Add(call.As(Pages.Find(call, id).Writer), call.Now).Id)];
}
