/*
 * Turns the server's pages and comments into PeloraNoteData. Each page has one record, kept by its
 * id and updated in place by every later reply, so that lists and threads share it; comments get a
 * new record each time. Lists go through CreateListedPage, which also sets the badge, while
 * threads use CreateNoteDataByPage directly. Category names come from the categories loaded
 * before, so load those first.
 */
namespace Varnel.Ostrel.Noteboard;

using Varnel.Ostrel.Master;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.PeloraNote;

// From messages to what the screens show.
partial class PeloraNoteModel
{
    /// <summary>
    /// The shared page records by page id. In CreateNoteDataListByPage the parameter of the same
    /// name hides this field.
    /// </summary>
    readonly Dictionary<string, PeloraNoteData> pages = [];

    /// <summary>Leaves out others' pages with a hidden word in the title.</summary>
    public List<PeloraNoteData> CreateNoteDataListByPage(IItemMasterHolder items, IEnumerable<PageInfo> pages) =>
        [.. pages.Where(page => page.IsMine || !page.SubjectContainsNgWord).Select(page => CreateListedPage(items, page))];

    /// <summary>The page's one record, brought up to date.</summary>
    public PeloraNoteData CreateNoteDataByPage(IItemMasterHolder items, PageInfo page)
    {
        // Only the values that stay the same for a page are set at creation; the rest is renewed
        // below for old and new records alike.
        if (!pages.TryGetValue(page.PageId, out var data))
        {
            data = pages[page.PageId] = new()
            {
                DataType = PeloraNoteDataType.Note,
                Id = page.PageId,
                MyCode = page.Mycode,
                IsMine = page.IsMine,
                CreateTime = page.CreateTime,
            };
        }
        data.PageInfo = page;
        data.Nickname = page.Nickname;
        data.AvorinThumbUrl1 = page.Avorin1?.ThumbUrl ?? "";
        data.AvorinThumbUrl2 = page.Avorin2?.ThumbUrl ?? "";
        data.BadgeItemId = page.BadgeItemId;
        data.Pinned = page.Pinned;
        data.HasNgWordSubject.Value = page.SubjectContainsNgWord;
        // This and the other plain properties raise no change, so they are set before Description
        // and CommentLimitType: whoever follows those then reads current values. On the player's
        // own page it is false even if the server reports a hidden word.
        data.HasNgWordDescription = page.DescriptionContainsNgWord && !page.IsMine;
        // A page on which only its owner may comment gives true for others and false for the
        // owner.
        data.IsCommentLimited = page.CommentLimitType == PeloraNoteCommentLimitType.CommentLimitOnlyMe && !page.IsMine;
        data.Subject.Value = page.Subject;
        data.Description.Value = page.Description;
        data.Range.Value = page.Range;
        data.CategoryId.Value = page.CategoryId;
        // Empty for id 0 and for an id that isn't among the loaded categories. Loading the
        // categories later doesn't change it until the page comes in again.
        data.CategoryName.Value = GetCategoryName(page.CategoryId);
        data.CommentLimitType.Value = page.CommentLimitType;
        // A ModifyTime of 0 means that the page was never edited.
        data.IsEdited.Value = page.ModifyTime > 0;
        data.Watching.Value = page.Watching;
        data.Locked.Value = page.Locked;
        data.CommentNum.Value = page.CommentNum;
        data.ReactionNum.Value = page.ReactionNum;
        data.MyReactionType.Value = page.MyReaction;
        data.AllReactionTypes.Init(page.ReactionNumInfos);

        // Any new value would fold up a row that the player has unfolded.
        var attached = CreateItemInfos(items, page.ItemIdList, page.ExchangeItemInfoList);
        // The list made above is a new object each time, so the contents are compared, in order,
        // by the records' value equality. The same items in another order count as a change.
        if (!attached.SequenceEqual(data.ItemInfos.Value)) data.ItemInfos.Value = attached;
        return data;
    }

    PeloraNoteData CreateListedPage(IItemMasterHolder items, PageInfo page)
    {
        var data = CreateNoteDataByPage(items, page);
        // Not part of CreateNoteDataByPage, so opening or reloading a thread leaves the badge as
        // the last listing set it.
        data.Badge = page.Badge;
        return data;
    }

    public static List<PeloraNoteData> CreateNoteDataListByComment(IItemMasterHolder items, IEnumerable<CommentInfo> comments) =>
        [.. comments.Select(comment => CreateNoteDataByComment(items, comment))];

    /// <summary>
    /// Not shared: loading a comment again gives another object, and changes made on the earlier
    /// one don't reach it. A hidden word is ignored in the player's own comment.
    /// </summary>
    public static PeloraNoteData CreateNoteDataByComment(IItemMasterHolder items, CommentInfo comment)
    {
        var data = new PeloraNoteData
        {
            CommentInfo = comment,
            DataType = PeloraNoteDataType.Comment,
            Id = comment.CommentId,
            MyCode = comment.Mycode,
            Nickname = comment.Nickname,
            AvorinThumbUrl1 = comment.Avorin1?.ThumbUrl ?? "",
            AvorinThumbUrl2 = comment.Avorin2?.ThumbUrl ?? "",
            BadgeItemId = comment.BadgeItemId,
            IsMine = comment.IsMine,
            CreateTime = comment.CreateTime,
            IsDelete = comment.IsDelete,
            HasNgWordDescription = comment.ContainsNgWord && !comment.IsMine,
            Mention = comment.MentionInfo,
            Description = { Value = comment.Message },
            ItemInfos = { Value = CreateItemInfos(items, comment.ItemIdList, comment.ExchangeItemInfoList) },
            ReactionNum = { Value = comment.ReactionNum },
            MyReactionType = { Value = comment.MyReaction },
        };
        // AllReactionTypes is made by the record itself, so it can only be filled after the record
        // exists.
        data.AllReactionTypes.Init(comment.ReactionNumInfos);
        return data;
    }

    /// <summary>Each item with its first mark. Items that the master doesn't know are left out.</summary>
    public static List<PeloraNoteItemInfo> CreateItemInfos(
        IItemMasterHolder items, IEnumerable<string> itemIds, IEnumerable<ExchangeItemInfo> marks) =>
    [
        .. from id in itemIds
           let item = items.GetOrDefault(id)
           where item != null
           select new PeloraNoteItemInfo(marks.FirstOrDefault(mark => mark.ItemId == id)?.Type ?? PeloraNoteExchangeItemType.All, item),
    ];
}
