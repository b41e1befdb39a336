/*
 * Checks the rules that the note board holds players to: who sees a page, who may change it, which
 * limits apply, and how repeats, blocks, stamps, searches and hidden words behave. Each test
 * starts a world without neighbours and joins one Reader per role, then calls the board as those
 * players. Calls that must fail go through Refused, which yields the reason so that a test can
 * look for a certain one. Limits are lowered with ChangeRule so that a few posts reach them, and
 * friendships and blocks are set directly through Server.World.Act.
 */
namespace Varnel.Ostrel.Server.Tests.Notes;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.PeloraNote;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.World;
using static Refusals;

public sealed class NoteTests
{
    /// <summary>
    /// The two flags say whether a friend and a stranger may open a page of that range. Friends and
    /// ExcludeFriends are opposites, while OnlyMe shuts out both. The blocked player has no flag,
    /// because the answer is no in all four cases.
    /// </summary>
    [Theory]
    [InlineData(PeloraNoteRangeType.Public, true, true)]
    [InlineData(PeloraNoteRangeType.Friends, true, false)]
    [InlineData(PeloraNoteRangeType.ExcludeFriends, false, true)]
    [InlineData(PeloraNoteRangeType.OnlyMe, false, false)]
    public async Task A_page_is_open_to_its_range_and_never_to_a_blocked_player(PeloraNoteRangeType range, bool toFriend, bool toStranger)
    {
        await using var test = await StartAsync();
        var writer = await Reader.JoinAsync(test);
        var friend = await Reader.JoinAsync(test);
        var stranger = await Reader.JoinAsync(test);
        var blocked = await Reader.JoinAsync(test);
        // Friendship and block must stand before the page is written, since the friend's badge is
        // expected to come from that writing.
        test.Server.World.Act(writer.Id, call =>
        {
            Friendships.Set(call, friend.Id, FriendStatus.Friend);
            Blocks.Block(call, blocked.Id);
        });

        var page = writer.Write(Reader.Page("ないしょ", range));

        // The writer finds the page in their own note whatever its range, OnlyMe included.
        Assert.Single(writer.NoteOf(writer).PageInfos);
        Assert.Equal(toFriend, friend.Badges.Contains("pn_friend"));
        Assert.Equal(toStranger ? 1 : 0, stranger.NoteOf(writer).PageNum);
        foreach (var (reader, isOpen) in new[] { (friend, toFriend), (stranger, toStranger), (blocked, false) })
        {
            Assert.Equal(isOpen, reader.Feed().Count == 1);
            // Kept as delegates so that one list serves both outcomes: for an open page all five
            // must succeed, for a closed one all five must be refused.
            Action[] calls =
            [
                () => reader.Thread(page),
                () => reader.Comment(page, "みたよ"),
                () => reader.Board.WatchPage(new() { PageId = page }),
                () => reader.Board.ReactPage(new() { PageId = page, Reaction = ReactionType.Star }),
                () => reader.Board.GetPageReactions(new() { PageId = page, Reaction = ReactionType.Star }),
            ];
            // A closed page is refused with the same reason as a page that does not exist, so a
            // reader cannot tell from the refusal that it is there.
            Assert.All(calls, isOpen ? call => call() : call => Assert.Contains("PeloraNotePageNotFound", Refused(call)));
        }
    }

    [Fact]
    public async Task Below_the_level_of_the_board_nobody_writes()
    {
        await using var test = await StartAsync();
        var writer = await Reader.JoinAsync(test, level: 3);
        var beginner = await Reader.JoinAsync(test, level: 2);
        var page = writer.Write(Reader.Page("こんにちは"));

        Assert.Contains("Lv3", Refused(() => beginner.Write(Reader.Page("はじめまして"))));
        Assert.Contains("Lv3", Refused(() => beginner.Comment(page, "はじめまして")));
        // One page with no comments shows that neither refused call left anything behind.
        Assert.Equal(0, Assert.Single(writer.Feed()).CommentNum);
    }

    [Fact]
    public async Task Only_writers_change_pages_and_delete_comments()
    {
        await using var test = await StartAsync();
        var writer = await Reader.JoinAsync(test);
        var guest = await Reader.JoinAsync(test);
        var page = new PageParam { PageId = writer.Write(Reader.Page("わたしの")) };
        var writers = new CommentParam { PageId = page.PageId, CommentId = writer.Comment(page.PageId, "ようこそ").CommentId };
        var guests = new CommentParam { PageId = page.PageId, CommentId = guest.Comment(page.PageId, "どうも").CommentId };
        // The request names the guest as author of a comment that the writer made. The guest's
        // attempt to delete it below must still be refused, so the server cannot rely on the code
        // sent along.
        writers.CommentMycode = guest.Code;

        Refused(() => guest.Board.DeletePage(page));
        Refused(() => guest.Board.PinPage(page));
        Refused(() => guest.Board.LockPage(page));
        Refused(() => guest.Board.UpdatePage(
            new() { PageId = page.PageId, Subject = "乗っとり", Description = "本文", CategoryId = 1, Range = PeloraNoteRangeType.Public }));
        Refused(() => guest.Board.DeleteComment(writers));
        // The writer of a page may delete a guest's comment on it, though not the other way round.
        writer.Board.DeleteComment(guests);
        // A deleted comment keeps its place with an empty message, so the positions of the
        // comments around it do not shift.
        Assert.Equal(["ようこそ", ""], guest.Thread(page.PageId).CommentInfos.Select(comment => comment.Message));

        writer.Board.LockPage(page);
        // A lock holds against the writer as well: the same call succeeds only after UnLockPage.
        Refused(() => writer.Board.DeletePage(page));
        writer.Board.UnLockPage(page);
        writer.Board.DeletePage(page);
        Assert.Empty(guest.Feed());
    }

    [Fact]
    public async Task Limits_hold_and_an_icon_counts_as_one_character()
    {
        await using var test = await StartAsync();
        test.Server.World.ChangeRule("note.mostPages", "2");
        test.Server.World.ChangeRule("note.mostComments", "2");
        var writer = await Reader.JoinAsync(test);
        var guest = await Reader.JoinAsync(test);
        var closed = Reader.Page("しめきり");
        closed.CommentLimitType = PeloraNoteCommentLimitType.CommentLimitOnlyMe;

        // The longest subject is 40 characters: 41 are refused here and exactly 40 are accepted
        // below.
        Refused(() => writer.Write(Reader.Page(new string('あ', 41))));
        // A full-width and an ordinary space together still count as an empty subject.
        Refused(() => writer.Write(Reader.Page("　 ")));
        Refused(() => writer.Write(Reader.Page("カテゴリなし", category: 0)));
        var page = writer.Write(closed);
        // Refused as a repeat of the page just written, not for the limit: only one of two pages
        // is in use, and the next, different one is accepted.
        Refused(() => writer.Write(closed));
        writer.Write(Reader.Page(new string('あ', 40)));
        // The third page goes over the lowered limit of two. The posts refused earlier did not
        // count towards it.
        Refused(() => writer.Write(Reader.Page("三つめ")));

        Refused(() => guest.Comment(page, "いれて"));
        // An icon counts as one character although its code has eight. 300 letters and a star make
        // 301 and are refused; 299 and a star make 300, the most allowed.
        Refused(() => writer.Comment(page, new string('あ', 300) + "[:star:]"));
        // The guest's only comment was refused, so they are not in this thread and cannot be
        // mentioned in it.
        Refused(() => writer.Board.WriteComment(new() { PageId = page, Comment = "いない人へ", MentionMycode = guest.Code }));
        writer.Comment(page, new string('あ', 299) + "[:star:]");
        writer.Comment(page, "二つめ");
        Refused(() => writer.Comment(page, "三つめ"));
    }

    [Fact]
    public async Task A_comment_clips_the_page_raises_badges_and_is_fetched_once_from_the_reload_offset()
    {
        await using var test = await StartAsync();
        var writer = await Reader.JoinAsync(test);
        var guest = await Reader.JoinAsync(test);
        var page = writer.Write(Reader.Page("おしゃべり"));

        guest.Comment(page, "いち");
        // This read fixes the offset after the first comment. Fetching from there later must
        // return the second comment alone.
        var read = guest.Thread(page);
        writer.Board.WriteComment(new() { PageId = page, Comment = "に", MentionMycode = guest.Code });

        Assert.Contains("pn_mypage", writer.Badges);
        Assert.Contains("pn_watch", guest.Badges);
        // The badge must be checked before the thread is read again, because that read puts it
        // out, both on the page and in the notices.
        Assert.True(Assert.Single(guest.Feed(new() { Filter = PeloraNoteFilterType.Watching })).Badge);
        Assert.True(Assert.Single(guest.Thread(page, read.ReloadOffset).CommentInfos).MentionInfo.ToYou);
        Assert.False(Assert.Single(guest.Feed()).Badge);
        Assert.DoesNotContain("pn_watch", guest.Badges);
        Assert.Single(writer.Board.GetNoteWithPartner(new() { MycodeRequest = new() { Mycode = guest.Code } }).PageInfos);
    }

    [Fact]
    public async Task Only_the_very_same_post_is_taken_for_a_repeat()
    {
        await using var test = await StartAsync();
        var writer = await Reader.JoinAsync(test);
        var page = writer.Write(Reader.Page("下書き", PeloraNoteRangeType.OnlyMe));
        var offer = new WriteCommentParam { PageId = page, Comment = "どうぞ", ItemIdList = { TestContent.Hat } };

        // The same subject and text with another range is a different page. Only the third
        // attempt, alike in everything, is refused.
        writer.Write(Reader.Page("下書き"));
        Refused(() => writer.Write(Reader.Page("下書き")));
        writer.Comment(page, "どうぞ");
        // The attached item sets this comment apart from the one with the same words before it.
        writer.Board.WriteComment(offer);
        Refused(() => writer.Board.WriteComment(offer));

        // The clock is set back.
        test.Time.Now -= TimeSpan.FromDays(30);
        // The earlier posts now lie thirty days ahead of the clock. They must not make this page
        // or the comment after it count as a repeat.
        writer.Write(Reader.Page("下書き"));
        writer.Board.WriteComment(offer);
        Assert.Equal(3, writer.NoteOf(writer).PageNum);
        // The head of the note carries the time of the clock as it now stands, so pages dated
        // thirty days ahead do not stay above the new one.
        Assert.Equal(test.Time.Now.ToUnixTimeMilliseconds(), writer.NoteOf(writer).PageInfos[0].CreateTime);

        // A small correction moves no page.
        test.Time.Now += TimeSpan.FromMinutes(5);
        writer.Write(Reader.Page("最新"));
        test.Time.Now -= TimeSpan.FromMinutes(1);
        // The newest page is now dated one minute ahead of the clock and still keeps its place at
        // the top.
        Assert.Equal("最新", writer.NoteOf(writer).PageInfos[0].Subject);
    }

    [Fact]
    public async Task A_blocked_player_leaves_no_name_in_a_thread_and_their_comment_can_still_be_reported_and_deleted()
    {
        await using var test = await StartAsync();
        var writer = await Reader.JoinAsync(test);
        var pest = await Reader.JoinAsync(test);
        var guest = await Reader.JoinAsync(test);
        var page = writer.Write(Reader.Page("おしゃべり"));
        var rude = new CommentParam { PageId = page, CommentId = pest.Comment(page, "へたくそ").CommentId };
        guest.Board.WriteComment(new() { PageId = page, Comment = "やめなよ", MentionMycode = pest.Code });
        test.Server.World.Act(writer.Id, call => Blocks.Block(call, pest.Id));

        // Two comments were written, but the writer sees one: that of the blocked player is left
        // out, and the guest's loses the mention that would name them.
        Assert.Null(Assert.Single(writer.Thread(page).CommentInfos).MentionInfo);
        Refused(() => writer.Board.WriteComment(new() { PageId = page, Comment = "ねえ", MentionMycode = pest.Code }));
        // Stamping the hidden comment is refused, while reporting and deleting it still work with
        // the id known from before the block.
        Refused(() => writer.Board.ReactComment(new() { PageId = page, CommentId = rude.CommentId, Reaction = ReactionType.Star }));
        writer.Board.ReportComment(rude);
        writer.Board.DeleteComment(rude);

        // The guest has not blocked anyone, so they still see the first place in the thread, now
        // marked as deleted.
        Assert.True(guest.Thread(page).CommentInfos[0].IsDelete);
    }

    [Fact]
    public async Task A_new_stamp_replaces_the_old_one()
    {
        await using var test = await StartAsync();
        var reader = await Reader.JoinAsync(test);
        var page = reader.Write(Reader.Page("スタンプ"));

        reader.Board.ReactPage(new() { PageId = page, Reaction = ReactionType.Star });
        reader.Board.ReactPage(new() { PageId = page, Reaction = ReactionType.Good });
        // This stamp is not accepted on the page, and the refused call must leave the Good stamp
        // standing.
        Refused(() => reader.Board.ReactPage(new() { PageId = page, Reaction = ReactionType.CryingFace }));
        Assert.Equal(ReactionType.Good, Assert.Single(reader.Thread(page).PageInfo.ReactionNumInfos).Reaction);

        reader.Board.CancelReactPage(new() { PageId = page });
        Assert.Empty(reader.Thread(page).PageInfo.ReactionNumInfos);
    }

    [Fact]
    public async Task Stamping_again_after_taking_back_counts_once_for_the_writers_quests()
    {
        await using var test = await StartAsync();
        var writer = await Reader.JoinAsync(test);
        var fan = await Reader.JoinAsync(test);
        var stamp = new ReactionPageParam { PageId = writer.Write(Reader.Page("スタンプ")), Reaction = ReactionType.Star };

        fan.Board.ReactPage(stamp);
        fan.Board.CancelReactPage(new() { PageId = stamp.PageId });
        fan.Board.ReactPage(stamp);

        // The count is read from the writer's state, since receiving stamps is the writer's task.
        // Two stamps from one fan on one page add up to 1.
        var counts = test.Server.World.Act(writer.Id, call => call.Get<TaskCounts>(call.Me));
        Assert.Equal(1, counts.Ever(QuestTask.PeloranoteReceiveReactionComment));
    }

    /// <summary>
    /// Katakana with a trailing space finds the hiragana subject, "star" does not find the code of
    /// an icon, and "%" is a plain character: as a wildcard it would return both pages. A search by
    /// item finds pages on either side under All, none under Give, as the hat is only wished for,
    /// and Wish works without an item too.
    /// </summary>
    [Theory]
    [InlineData("ぼうし", "", PeloraNoteExchangeItemType.All, "ぼうし求む")]
    [InlineData("ボウシ ", "", PeloraNoteExchangeItemType.All, "ぼうし求む")]
    [InlineData("star", "", PeloraNoteExchangeItemType.All, "")]
    [InlineData("%", "", PeloraNoteExchangeItemType.All, "100%[:star:]")]
    [InlineData("", TestContent.Hat, PeloraNoteExchangeItemType.All, "100%[:star:] ぼうし求む")]
    [InlineData("", TestContent.Hat, PeloraNoteExchangeItemType.Give, "")]
    [InlineData("", "", PeloraNoteExchangeItemType.Wish, "ぼうし求む")]
    public async Task Searches_find_texts_in_either_kana_and_items_by_side(string text, string item, PeloraNoteExchangeItemType side, string found)
    {
        await using var test = await StartAsync();
        var reader = await Reader.JoinAsync(test);
        var wish = Reader.Page("ぼうし求む", category: Reader.Trade);
        wish.ItemIdList.Add(TestContent.Hat);
        wish.ExchangeItemInfoList.Add(new ExchangeItemInfo { ItemId = TestContent.Hat, Type = PeloraNoteExchangeItemType.Wish });
        // This page lists the hat but names no side for it, so it matches the item under All and
        // drops out once a side is asked for.
        var plain = Reader.Page("100%[:star:]");
        plain.ItemIdList.Add(TestContent.Hat);
        reader.Write(wish);
        reader.Write(plain);

        var pages = reader.Feed(new() { SearchText = text, SearchItemId = item, SearchItemType = side });

        // Subjects are joined in feed order, newest first, which is why the page written last
        // leads where both are found.
        Assert.Equal(found, string.Join(' ', pages.Select(page => page.Subject)));
    }

    [Fact]
    public async Task Hidden_words_keep_their_places_and_hide_only_the_pages_of_others()
    {
        await using var test = await StartAsync();
        test.Server.World.ChangeRule("note.mostHiddenWords", "2");
        var reader = await Reader.JoinAsync(test);
        var other = await Reader.JoinAsync(test);
        other.Write(Reader.Page("ピーマンの話"));
        var own = reader.Write(Reader.Page("ピーマンきらい"));
        other.Comment(own, "ピーマンおいしいよ");

        reader.Board.AddNgWord(new() { NgWord = "なす" });
        Assert.Contains("AlreadyRegistered", Refused(() => reader.Board.AddNgWord(new() { NgWord = "なす" })));
        reader.Board.AddNgWord(new() { NgWord = "セロリ" });
        Assert.Contains("TooMany", Refused(() => reader.Board.AddNgWord(new() { NgWord = "パセリ" })));
        // Replacing a word adds none, so it works with the list full, and the new word takes the
        // first place from なす.
        var setting = reader.Board.UpdateNgWord(new() { TargetNgWord = "なす", NewNgWord = "ピーマン" }).Setting;

        Assert.Equal(["ピーマン", "セロリ"], setting.NgWordList);
        Assert.Equal(own, Assert.Single(reader.Feed()).PageId);
        // A comment with a hidden word is not left out of the thread but flagged, unlike the other
        // player's page, which is missing from the feed.
        Assert.True(Assert.Single(reader.Thread(own).CommentInfos).ContainsNgWord);
        // The search text is checked too, and a hidden word inside a longer one is enough: 赤ピーマン
        // contains ピーマン.
        Assert.True(reader.Board.GetEveryoneNote(new() { SearchText = "赤ピーマン" }).ContainsNgWord);
    }

    /// <summary>
    /// Checks such as one page in a feed or no comments on it hold only while nobody but the test's
    /// own players posts.
    /// </summary>
    static Task<TestWorld> StartAsync() => TestWorld.StartAsync(options => options with { Population = Population.Nobody });
}
