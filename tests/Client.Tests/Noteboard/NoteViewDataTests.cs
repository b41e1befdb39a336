/*
 * Feeds hand-made pages, stamps, comments and scroll places to the noteboard classes and compares
 * what comes back with lists worked out by hand. The page test starts a whole game, since it needs
 * items from the master data; the tests of stored places and sort orders make do with an
 * OnlinePhone, whose network and preferences go into a PeloraNoteModel. The other two build their
 * objects directly.
 */
namespace Client.Tests.Noteboard;

using Client.Tests.Master;
using Varnel.Ostrel;
using Varnel.Ostrel.Noteboard;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.PeloraNote;
using Varnel.Ostrel.Reactions;
using static Varnel.Ostrel.Noteboard.PeloraNoteOptionType;

public sealed class NoteViewDataTests
{
    /// <summary>
    /// Three pages go in and two come out, although the player's own page carries the subject flag
    /// too. The description flag and the comment limit are likewise set on both pages that stay,
    /// but take effect on the first alone, because the second is the player's own.
    /// </summary>
    [Fact]
    public async Task Hidden_words_and_comment_limits_bind_others_only_and_unknown_items_are_left_out()
    {
        using var game = await Play.InRoomAsync();
        var items = game.App.Master.Item;
        var ids = items.Settings.Take(3).Select(item => item.Id).ToList();
        var other = new PageInfo
        {
            DescriptionContainsNgWord = true,
            CommentLimitType = PeloraNoteCommentLimitType.CommentLimitOnlyMe,
            ItemIdList = { ids[0], "unknown", ids[1], ids[2] },
            ExchangeItemInfoList = { Mark(ids[2], isWish: false), Mark(ids[0], isWish: true), Mark(ids[0], isWish: false) },
        };
        var own = new PageInfo(other) { PageId = "own", IsMine = true, SubjectContainsNgWord = true };

        var pages = new PeloraNoteModel(game.App.Network, game.App.LocalData)
            .CreateNoteDataListByPage(items, [new PageInfo(other) { SubjectContainsNgWord = true }, other, own]);

        Assert.Equal([false, true], pages.Select(page => page.IsMine));
        Assert.Equal([true, false], pages.Select(page => page.HasNgWordDescription));
        Assert.Equal([true, false], pages.Select(page => page.IsCommentLimited));
        Assert.Equal(ids, pages[0].ItemInfos.Value.Select(info => info.ItemMst.Id));
        // The infos follow ItemIdList, not the marks. ids[0] has two marks and the earlier one,
        // Wish, counts; ids[1] has none and becomes All; ids[2] is Give.
        Assert.Equal("Wish All Give", string.Join(' ', pages[0].ItemInfos.Value.Select(info => info.ExchangeItemType)));
    }

    /// <summary>
    /// Good falls from 1 to 0 and drops out of the list, yet its place is remembered: one more Good
    /// puts it before Star again. The total is then 1 + 2 + 1 = 4.
    /// </summary>
    [Fact]
    public void A_withdrawn_stamp_keeps_its_place_and_a_new_kind_comes_last()
    {
        var stamps = new ReactionList();
        stamps.Init([new() { Reaction = ReactionType.Good, ReactionNum = 1 }, new() { Reaction = ReactionType.Star, ReactionNum = 2 }]);

        stamps.RemoveTempraryMyReaction(ReactionType.Good);
        stamps.AddTempraryMyReaction(ReactionType.MusicalNote);
        Assert.Equal([ReactionType.Star, ReactionType.MusicalNote], stamps.GetAllReactionType());

        stamps.AddTempraryMyReaction(ReactionType.Good);
        Assert.Equal([ReactionType.Good, ReactionType.Star, ReactionType.MusicalNote], stamps.GetAllReactionType());
        Assert.Equal(4, stamps.GetTotalCount());
    }

    /// <summary>
    /// Owning the page is enough for DeleteComment, while ReportComment goes when the comment is
    /// the player's own. The order of the options counts as well.
    /// </summary>
    [Theory]
    [InlineData(true, true, new[] { DeleteComment, AddConcealmentWordFromText, CopyComment })]
    [InlineData(true, false, new[] { DeleteComment, ReportComment, AddConcealmentWordFromText, CopyComment })]
    [InlineData(false, false, new[] { ReportComment, AddConcealmentWordFromText, CopyComment })]
    public void A_comment_can_be_deleted_by_its_writer_and_the_page_s(bool isMyPage, bool isMyComment, PeloraNoteOptionType[] expected)
    {
        var comment = new PeloraNoteData { DataType = PeloraNoteDataType.Comment, IsMine = isMyComment };

        Assert.Equal(expected, AbstractPeloraNoteThreadLayer.GetOptionTypes(new() { IsMine = isMyPage }, comment));
    }

    [Fact]
    public void The_device_forgets_the_place_in_the_first_of_31_threads_although_it_was_read_again()
    {
        using var phone = new OnlinePhone();
        var model = new PeloraNoteModel(phone.Network, phone.Prefs);
        for (var page = 1; page <= 30; page++) model.SaveScrollPos($"{page}", page);
        // A negative place is stored as 0. This second save doesn't renew the age of page 1, so it
        // is still the oldest of the 30 when page 31 comes.
        model.SaveScrollPos("1", -5);
        Assert.Equal(0, model.GetScrollPos("1")!.ScrollPos);

        model.SaveScrollPos("31", 2.5f);

        Assert.Null(model.GetScrollPos("1"));
        Assert.Equal(2, model.GetScrollPos("2")!.ScrollPos);
        Assert.Equal(2.5f, model.GetScrollPos("31")!.ScrollPos);
    }

    [Fact]
    public void Feeds_and_notes_keep_their_orders_apart()
    {
        using var phone = new OnlinePhone();
        var model = new PeloraNoteModel(phone.Network, phone.Prefs);

        // isNoteAll chooses which of two settings is written: true changes the filter for many
        // notes, while a single note keeps CommentUpdateDesc.
        model.SetNoteSortType(PeloraNoteSortType.PageCreateDesc, isNoteAll: true);

        Assert.Equal(PeloraNoteSortType.PageCreateDesc, model.CreateMultipleNoteFilter(PeloraNoteFilterType.Friend).SortType.Value);
        Assert.Equal(PeloraNoteSortType.CommentUpdateDesc, model.CreateSingleNoteFilter("code").SortType.Value);
    }

    static ExchangeItemInfo Mark(string id, bool isWish) =>
        new() { ItemId = id, Type = isWish ? PeloraNoteExchangeItemType.Wish : PeloraNoteExchangeItemType.Give };
}
