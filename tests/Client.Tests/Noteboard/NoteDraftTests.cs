/*
 * Tests the drafts of notes and comments: attaching items, filling from templates, choosing whom
 * to mention, and storing and restoring. The first tests work on plain objects without a server.
 * The last two start a game, because restoring needs its item master and the editor needs its
 * layers. Said builds the comments that make up a thread.
 */
namespace Client.Tests.Noteboard;

using Engine;
using Varnel.Ostrel.Noteboard;
using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Proto.PeloraNote;
using Side = Varnel.Ostrel.Proto.PeloraNoteExchangeItemType;

public sealed class NoteDraftTests
{
    static readonly ClientItemMst hat = new() { Id = "hat", Name = "ぼうし" };

    [Fact]
    public void An_item_attached_anew_has_only_its_new_mark_and_a_template_keeps_its_own_text()
    {
        var draft = new PeloraNoteDraftData { IsSetItemName = { Value = true } };
        draft.Override(new("求む", "本文", Category: null, [new(Side.Wish, hat)]));
        Assert.Equal("本文", draft.Comment.Value);

        // The same item on the other side replaces its Wish mark instead of adding a second. As
        // IsSetItemName is on, its name is appended to the text, which Override did not do for the
        // template's item.
        draft.Attach(new(Side.Give, hat));

        Assert.Equal(Side.Give, Assert.Single(draft.ExchangeItemInfos).Type);
        Assert.Equal("本文 ぼうし ", draft.Comment.Value);
    }

    [Fact]
    public void Templates_do_without_a_fruit_record_and_take_fifteen_known_items()
    {
        // Number 3 is null and is passed over, so the fifteen items taken are 0 to 15 without 3,
        // and the last is "15". Had the null counted, it would be "14".
        var stall = Enumerable.Range(0, 20).Select(number => number == 3 ? null : new ClientItemMst { Id = $"{number}" });

        Assert.Equal("木の実どうぞ", PeloraNoteContent.HarvestNotice(hat, fruit: null).Title);
        Assert.Equal("15", PeloraNoteContent.FleaMarketAdvert("お店", stall).Items.Last().ItemMst.Id);
    }

    [Theory]
    [InlineData("", PeloraNoteMentionSortType.CommentDesc, "Ben ann Ann")]
    [InlineData("", PeloraNoteMentionSortType.CommentAsc, "Ann Ben ann")]
    [InlineData("A", PeloraNoteMentionSortType.CommentDesc, "Ann")]
    public void Each_other_writer_can_be_mentioned_once_by_the_time_of_their_first_entry(
        string search, PeloraNoteMentionSortType order, string expected)
    {
        // "Me" is left out as the reader and Cy as deleted. Ann counts from time 1, not 5. Ben and
        // "ann" share time 3 and keep the thread's order in both directions. Names are
        // case-sensitive, so the search for "A" finds Ann but not "ann".
        PeloraNoteData[] thread =
            [Said("Ann", 1), Said("Me", 2), Said("Ben", 3), Said("ann", 3), Said("Cy", 4, isDeleted: true), Said("Ann", 5)];
        var filter = new PeloraNoteMentionFilterData { Name = { Value = search }, SortType = { Value = order } };

        var shown = PeloraNoteModel.ApplyFilterMentionUserInfos(PeloraNoteModel.GetMentionLayoutDataBy(thread, "Me", "Ann"), filter);

        Assert.Equal(expected, string.Join(' ', shown.Select(user => user.FriendLayoutData.User.Nickname)));
    }

    [Fact]
    public async Task A_stored_comment_keeps_its_marks_and_mentions_only_somebody_still_in_the_thread()
    {
        using var game = await Play.InRoomAsync();
        var items = game.App.Master.Item;
        var model = new PeloraNoteModel(game.App.Network, game.App.LocalData);
        var draft = new PeloraNoteCommentDraftData { MentionUserInfo = { Value = PeloraNoteModel.WriterOf(Said("Ann", 1), "").User } };
        draft.Attach(new(Side.Give, items.GetOrDefault("1043-1-001-P")!));
        draft.Attach(new(Side.Wish, hat));

        model.SaveCommentDraft("page", draft);

        var restored = model.GetCommentDraftJson([Said("Ann", 1)], "page", "Me", items);
        Assert.Equal("Ann", restored.MentionUserInfo.Value?.MyCode);
        // The item from the game's master comes back; the hat, which this test class made up, does
        // not.
        Assert.Equal(draft.Items.Value[0], Assert.Single(restored.Items.Value));
        // The same stored draft, read against a thread without Ann, loses its mention.
        Assert.Null(model.GetCommentDraftJson([Said("Ben", 1)], "page", "Me", items).MentionUserInfo.Value);
        // A page with no stored draft gives an empty draft, not null.
        Assert.False(model.GetCommentDraftJson([], "other", "Me", items).IsEditing);
    }

    [Fact]
    public async Task A_draft_that_cant_be_written_stays_in_the_open_editor()
    {
        using var game = await Play.InRoomAsync();
        // Created only once the game runs, so that just the later saves fail.
        var next = Directory.CreateDirectory(Path.Combine(Files.Data, "prefs.json.next"));  // fails each write, as a full disk does
        new PeloraNoteHandler(game.App, inventoryHandler: null!, treeObject: null).OpenWaterNote(new() { Name = "りんご" });
        game.Phone.Run(2);

        // Close, choose to keep a draft, dismiss the notice that follows the failed save, close
        // again and leave without saving. The editor must still be open before each tap, so only
        // the last may close it.
        foreach (var button in (string[])["closeButton", "draft_button", "とじる", "closeButton", "保存しない"])
        {
            Assert.NotNull(game.App.LayerHandler.Find<PeloraNoteCreateLayer>());
            game.Phone.Tap(button);
            game.Phone.Run(1);
        }

        Assert.Null(game.App.LayerHandler.Find<PeloraNoteCreateLayer>());
        // Frees the path before the game is disposed.
        next.Delete();
    }

    /// <summary>
    /// Code and nickname are the same, so tests can compare writers by either.
    /// </summary>
    static PeloraNoteData Said(string name, long time, bool isDeleted = false) => new()
    {
        DataType = PeloraNoteDataType.Comment,
        MyCode = name,
        CreateTime = time,
        IsDelete = isDeleted,
        CommentInfo = new CommentInfo { Mycode = name, Nickname = name },
    };
}
