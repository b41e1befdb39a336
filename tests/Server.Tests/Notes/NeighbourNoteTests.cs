/*
 * Drives the neighbours' side of the note board: the pages, comments, stamps and friend requests
 * that arrive without a player sending them. A test starts a TestWorld, joins a player, moves
 * test.Time.Now forward and then reads the board through Reader to see what came due. State that
 * the board cannot set, such as friendships or scheduled work, goes in through Server.World.Act,
 * which runs as the given player. Where the clock leaps by hours or days, the test signs in again
 * and builds a new Reader before reading, because the old sign-in has run out.
 */
namespace Varnel.Ostrel.Server.Tests.Notes;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Proto.PeloraNote;
using Varnel.Ostrel.Server.Notes;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.Player;
using Varnel.Ostrel.Server.Room;
using Varnel.Ostrel.Server.World;

public sealed class NeighbourNoteTests
{
    [Fact]
    public async Task Every_page_of_every_voice_can_be_posted_and_each_tree_has_its_fruit_offered()
    {
        await using var test = await TestWorld.StartAsync(options => TestWorld.Built(options) with { Population = Population.Town });
        var reader = await Reader.JoinAsync(test);

        // Composing and filling the pages happens inside the Select, so ToList has to run it
        // within Act. A lazy query handed out would post only when enumerated, after the call had
        // ended. Distinct is there because several neighbours may name the same tree.
        var trees = test.Server.World.Act(reader.Id, call => Neighbours.All(call).Select(neighbour =>
        {
            var writer = NoteWriter.For(call, neighbour.Owner)!;
            foreach (var script in writer.Voice.Pages) Pages.Fill(call, new NotePage(), writer.Compose(script));
            return writer.Tree;
        }).Distinct().ToList());

        Assert.All(trees, tree => Assert.NotEmpty(reader.Feed(new() { CategoryId = Reader.Fruit, SearchItemId = tree })));
        var pages = reader.Feed();
        Assert.Distinct(pages.Select(page => page.PageId));
        // A brace in the text that players see would mean that a placeholder of the script was
        // left unfilled.
        Assert.DoesNotContain(pages, page => (page.Subject + page.Description).Contains('{'));
        Assert.DoesNotContain(pages, page => page.CreateTime > test.Time.Now.ToUnixTimeMilliseconds());
    }

    [Fact]
    public async Task Neighbours_answer_a_request_for_water_and_come_to_water()
    {
        await using var test = await TestWorld.StartAsync();
        var reader = await Reader.JoinAsync(test);
        var page = reader.Write(Reader.Page("お水ください", category: Reader.Water));
        // The control for this test: it waits just as long as the public page, but its range is
        // OnlyMe, so it must stay without comments.
        var secret = reader.Write(Reader.Page("ないしょ", PeloraNoteRangeType.OnlyMe));

        // Long enough for all three answers, yet under the hour that a sign-in lasts, so the same
        // reader can go on reading.
        test.Time.Now += TimeSpan.FromMinutes(51);

        var thread = reader.Thread(page);
        // The same three visits are counted three ways: each leaves a comment, a stamp and water
        // on the player's tree.
        Assert.Equal(3, thread.CommentInfos.Count);
        Assert.Equal(3, thread.PageInfo.ReactionNum);
        Assert.Equal(3, test.Server.World.Act(reader.Id, call => call.Get<TreeState>(call.Me).Waterers.Count));
        Assert.Empty(reader.Thread(secret).CommentInfos);
    }

    [Fact]
    public async Task Other_friends_answer_the_next_of_a_players_pages_and_each_finds_new_words()
    {
        await using var test = await TestWorld.StartAsync();
        var reader = await Reader.JoinAsync(test);
        test.Server.World.Act(reader.Id, call => Neighbours.Befriend(call, 12));
        var answers = new List<CommentInfo>();
        for (var day = 0; day < 8; day++)
        {
            // Two turns of 51 minutes make 102, more than a sign-in lasts, so every turn begins
            // with a new one. The variable day only numbers the subjects, which also keeps the
            // pages from being taken for repeats.
            reader = await reader.AgainAsync();
            var page = reader.Write(Reader.Page($"日記 {day}"));
            test.Time.Now += TimeSpan.FromMinutes(51);
            answers.AddRange(reader.Thread(page).CommentInfos);
            // Six answers are those of the last two pages, three each, so nobody who answered one
            // page may answer the next. On the first turn there are only three to compare.
            Assert.Distinct(answers.TakeLast(6).Select(comment => comment.Mycode));
        }

        // Eight pages with three answers each. The messages are then compared over all 24, not
        // just between neighbouring pages.
        Assert.Equal(24, answers.Count);
        Assert.Distinct(answers.Select(comment => comment.Message));
    }

    [Fact]
    public async Task Strangers_answer_whoever_seeks_friends_and_ask()
    {
        await using var test = await TestWorld.StartAsync();
        var reader = await Reader.JoinAsync(test);
        test.Server.World.Act(reader.Id, call => Neighbours.Befriend(call, 10));
        var page = reader.Write(Reader.Page("フレンド募集", category: Reader.Meeting));

        test.Time.Now += TimeSpan.FromMinutes(51);

        Assert.All(reader.Thread(page).CommentInfos, comment => Assert.False(comment.IsFriend));
        // Besides commenting, at least one neighbour must have sent a friend request that waits
        // for the player to accept it.
        Assert.NotEmpty(test.Server.World.Act(reader.Id, call => Friendships.All(call, FriendStatus.Accepting).ToList()));
    }

    [Fact]
    public async Task A_neighbour_replies_in_their_own_voice_unless_the_comment_is_gone()
    {
        await using var test = await TestWorld.StartAsync();
        var reader = await Reader.JoinAsync(test);
        // The phrase has to occur in one page only, or Assert.Single fails. The page must be by
        // "kaeru", since the reply is looked up among that voice's lines below.
        var page = Assert.Single(reader.Feed(new() { SearchText = "降水確率" })).PageId;
        var before = reader.Thread(page).ReloadOffset;

        reader.Comment(page, "晴れるといいね");
        // The inner Comment call runs first and supplies the id to delete, so two comments are
        // posted and one of them is gone before the clock moves.
        reader.Board.DeleteComment(new() { PageId = page, CommentId = reader.Comment(page, "まちがえた").CommentId });
        test.Time.Now += TimeSpan.FromMinutes(1);

        // Both comments of the player keep their places, the deleted one too, so before + 2 starts
        // right after them. A single comment from there on means that the deleted one got no
        // reply.
        var reply = Assert.Single(reader.Thread(page, before + 2).CommentInfos);
        Assert.Contains(reply.Message, test.Server.World.Content.Get<NoteVoice>("kaeru").Replies);
        Assert.True(reply.MentionInfo.ToYou);
    }

    /// <summary>
    /// The number is a zero-based index into the page's comments, and the flag says whether that
    /// comment must carry a mention. On the first page the comment at index 1 names the guest; on
    /// the second the one at index 2 names nobody.
    /// </summary>
    [Theory]
    [InlineData("はじめてクロワッサンを任されました", 1, true)]
    [InlineData("新作パンの名前を考えてください", 2, false)]
    public async Task A_pages_writer_calls_a_guest_by_name_but_not_one_of_several(string subject, int reply, bool calls)
    {
        await using var test = await TestWorld.StartAsync();
        var reader = await Reader.JoinAsync(test);

        var comments = reader.Thread(Assert.Single(reader.Feed(new() { SearchText = subject })).PageId).CommentInfos;

        Assert.Equal(calls, comments[reply].MentionInfo != null);
    }

    [Fact]
    public async Task The_chat_page_answers_any_number_of_comments_without_repeating_is_in_no_feed_and_ends_when_the_store_opens()
    {
        await using var test = await TestWorld.StartAsync(TestWorld.Built);
        test.Time.Now = new DateTimeOffset(2027, 1, 13, 3, 0, 0, TimeSpan.Zero);
        // With a limit of one comment, the ten turns below can only succeed if this page is exempt
        // from the rule.
        test.Server.World.ChangeRule("note.mostComments", "1");
        var player = await test.JoinAsync();
        var reader = new Reader(test, player);
        var opening = new PremiumOpen.PremiumOpenClient(player.Connection).PremiumOpenRefresh(new());

        // The text counts down from あと10 to あと1 so that the player's own comments differ. The
        // Distinct check covers both sides of the chat and would otherwise fail on them. Each half
        // minute gives the page time to answer.
        for (var turn = 0; turn < 10; turn++)
        {
            reader.Comment(opening.PageId, $"あと{10 - turn}");
            test.Time.Now += TimeSpan.FromSeconds(30);
        }

        var comments = reader.Thread(opening.PageId).CommentInfos;
        Assert.Distinct(comments.Select(comment => comment.Message));
        Assert.False(comments[^1].IsMine);
        Assert.NotEmpty(reader.Thread(opening.PageId).PageInfo.ItemIdList);
        // Commenting on an ordinary page clips it, so an empty Watching feed after ten comments
        // shows that this page is kept out even there.
        Assert.Empty(reader.Feed(new() { Filter = PeloraNoteFilterType.Watching }));
        // The clock stands exactly on EndTime, so the page must already be gone at that moment and
        // not just after it.
        test.Time.Now = DateTimeOffset.FromUnixTimeMilliseconds(opening.EndTime);
        reader = new Reader(test, await test.SignInAsync(player.SignIn.Uid));
        Assert.Contains("PeloraNotePageNotFound", Assert.Throws<RpcException>(() => reader.Thread(opening.PageId)).Status.Detail);
    }

    [Fact]
    public async Task Friends_go_on_writing_for_weeks_tell_no_story_twice_and_keep_the_page_that_the_player_clipped()
    {
        await using var test = await TestWorld.StartAsync();
        var player = await test.JoinAsync();
        var reader = new Reader(test, player);
        var clipped = Assert.Single(reader.Feed(new() { SearchText = "降水確率" }));
        reader.Board.WatchPage(new() { PageId = clipped.PageId });
        test.Server.World.Act(player.Id, call =>
        {
            // Friendship comes before NoteDay arrives, so that the round of writing it sets off
            // finds the player with a friend.
            Friendships.Set(call, Neighbours.Named(call, "kaeru"), FriendStatus.Friend);
            new NoteDay().Arrive(call);
        });

        // Keyed by page id, so a page that is still in the feed on a later turn counts once. Two
        // equal values therefore mean two different pages with the same story.
        var stories = new Dictionary<string, string>();
        for (var day = 0; day < 40; day += 2)
        {
            test.Time.Now += TimeSpan.FromDays(2);
            reader = new Reader(test, await test.SignInAsync(player.SignIn.Uid));
            foreach (var page in reader.Feed(new() { Filter = PeloraNoteFilterType.Friend, CategoryId = Reader.Diary }))
                stories[$"{page.PageId}"] = page.Subject;
        }
        Assert.Distinct(stories.Values);
        Assert.InRange(stories.Count, 3, int.MaxValue);

        var pages = reader.Feed(new() { Filter = PeloraNoteFilterType.Friend });
        // After forty days the first page of the feed must be at most six days old, which shows
        // that the friend has not fallen silent.
        Assert.InRange(pages[0].CreateTime, test.Time.Now.AddDays(-6).ToUnixTimeMilliseconds(), long.MaxValue);
        Assert.Distinct(pages.Select(page => page.Subject));
        Assert.Contains(pages, page => page.PageId == clipped.PageId);
        Assert.Contains("pn_friend", reader.Badges);
    }

    [Fact]
    public async Task A_feast_is_told_while_it_lasts_with_its_conversation_and_a_friends_badge_by_the_friends_name()
    {
        await using var test = await TestWorld.StartAsync();
        test.Time.Now = new DateTimeOffset(2027, 7, 1, 3, 0, 0, TimeSpan.Zero);
        var player = await test.JoinAsync();
        var writers = new[] { "hinata", "komugi" };
        test.Server.World.Act(player.Id, call =>
        {
            // The greeting uses only the part before the ＠: ゆず＠はじめて becomes ゆずさん in the subject
            // expected below.
            call.Edit<ProfileState>(call.Me).Nickname = "ゆず＠はじめて";
            // Counting this task stands in for earning a badge, which is the event that the
            // celebration page tells of.
            call.Count(QuestTask.OwnBadge);
            // Now and then the dice choose an everyday page.
            foreach (var name in writers)
                for (var hour = 0; hour < 4; hour++)
                    call.Later(call.Now + hour * Time.Hour, new NeighbourWrites { Friend = call.Me }, Neighbours.Named(call, name));
        });

        // The last attempts are due at three hours, so after five hours all eight, four for each
        // writer, have come due.
        test.Time.Now += TimeSpan.FromHours(5);

        var reader = new Reader(test, await test.SignInAsync(player.SignIn.Uid));
        var wishes = Assert.Single(reader.Feed(new() { SearchText = "短冊に書きすぎました" }));
        Assert.Equal("入っています。ちゃんと、まんなかに", Assert.Single(reader.Thread(wishes.PageId).CommentInfos).Message);
        Assert.Equal("ゆずさんのバッジのお祝いパンを焼きました！", Assert.Single(reader.Feed(new() { SearchText = "お祝いパン" })).Subject);
        // A page about the first sunrise of the year belongs to another season and must not turn
        // up in July.
        Assert.Empty(reader.Feed(new() { SearchText = "初日の出" }));
    }

    [Fact]
    public async Task Who_knows_about_a_pages_matter_speaks_of_it()
    {
        await using var test = await TestWorld.StartAsync();
        var reader = await Reader.JoinAsync(test);
        var page = reader.Write(Reader.Page("きょうは雨でした"));

        test.Time.Now += TimeSpan.FromMinutes(2);

        // The expected text is looked up in the content by its trigger word, so rewording the hint
        // does not break the test as long as 雨 stays among its words.
        var hint = test.Server.World.Content.Get<NoteVoice>("kaeru").Hints.First(hint => hint.Words.Contains("雨"));
        Assert.Contains(reader.Thread(page).CommentInfos, comment => comment.Message == hint.Text);
    }

    [Fact]
    public async Task Townsfolk_who_share_a_voice_dont_write_the_same_page_on_one_day()
    {
        await using var test = await TestWorld.StartAsync(options => TestWorld.Built(options) with { Population = Population.Town });
        var player = await test.JoinAsync();
        new Reader(test, player).Feed();
        test.Server.World.Act(player.Id, call => new NoteDay().Arrive(call));
        for (var day = 0; day < 12; day++)
        {
            test.Time.Now += TimeSpan.FromDays(1);
            // Only pages newer than one day are compared, so a subject may come back on a later
            // day without failing the test.
            var since = test.Time.Now.AddDays(-1).ToUnixTimeMilliseconds();
            var pages = new Reader(test, await test.SignInAsync(player.SignIn.Uid)).Feed().Where(page => page.CreateTime > since);
            Assert.Distinct(pages.Select(page => page.Subject));
        }
    }

    [Fact]
    public async Task A_friend_whose_every_page_is_answered_goes_on_writing_even_with_a_full_note()
    {
        await using var test = await TestWorld.StartAsync();
        test.Server.World.ChangeRule("note.mostPages", "20");
        var player = await test.JoinAsync();
        test.Server.World.Act(player.Id, call =>
        {
            // Level 3 is the lowest at which the board lets a player comment, and the loop below
            // comments on the friend's pages.
            call.Edit<Growth>(call.Me).Level = 3;
            Friendships.Set(call, Neighbours.Named(call, "kaeru"), FriendStatus.Friend);
            new NoteDay().Arrive(call);
        });

        for (var week = 0; week < 20; week++)
        {
            test.Time.Now += TimeSpan.FromDays(7);
            var reader = new Reader(test, await test.SignInAsync(player.SignIn.Uid));
            var since = test.Time.Now.AddDays(-7).ToUnixTimeMilliseconds();
            var news = reader.Feed(new() { Filter = PeloraNoteFilterType.Friend }).FindAll(page => page.CreateTime > since);
            Assert.NotEmpty(news);
            // Commenting also clips the page, and the clipped page of the test above was kept for
            // weeks. Answered pages can thus fill the note up to its limit of 20, and new ones
            // must still appear in each of the twenty weeks.
            foreach (var page in news) reader.Comment(page.PageId, "ケロ");
        }
        // Trouble in work that runs on the clock need not reach a board call, so the log is
        // searched for it as well.
        Assert.DoesNotContain(test.Log, line => line.Contains("failed"));
    }
}
