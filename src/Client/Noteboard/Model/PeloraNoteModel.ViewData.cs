namespace Varnel.Ostrel.Noteboard;

using Varnel.Ostrel.Master;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.PeloraNote;

// From messages to what the screens show.
partial class PeloraNoteModel
{
    /// <summary>Leaves out others' pages with a hidden word in the title.</summary>
    public List<PeloraNoteData> CreateNoteDataListByPage(IItemMasterHolder items, IEnumerable<PageInfo> pages) =>
        [.. pages.Where(page => page.IsMine || !page.SubjectContainsNgWord).Select(page => CreateNoteDataByPage(items, page))];

    public PeloraNoteData CreateNoteDataByPage(IItemMasterHolder items, PageInfo page)
    {
        var data = new PeloraNoteData
        {
            PageInfo = page,
            DataType = PeloraNoteDataType.Note,
            Id = page.PageId,
            MyCode = page.Mycode,
            Nickname = page.Nickname,
            AvorinThumbUrl1 = page.Avorin1?.ThumbUrl ?? "",
            AvorinThumbUrl2 = page.Avorin2?.ThumbUrl ?? "",
            BadgeItemId = page.BadgeItemId,
            IsMine = page.IsMine,
            CreateTime = page.CreateTime,
            Pinned = page.Pinned,
            HasNgWordSubject = page.SubjectContainsNgWord,
            HasNgWordDescription = page.DescriptionContainsNgWord && !page.IsMine,
            IsCommentLimited = page.CommentLimitType == PeloraNoteCommentLimitType.CommentLimitOnlyMe && !page.IsMine,
            Subject = { Value = page.Subject },
            Description = { Value = page.Description },
            ItemInfos = { Value = CreateItemInfos(items, page.ItemIdList, page.ExchangeItemInfoList) },
            Range = { Value = page.Range },
            CategoryId = { Value = page.CategoryId },
            CategoryName = { Value = GetCategoryName(page.CategoryId) },
            CommentLimitType = { Value = page.CommentLimitType },
            IsEdited = { Value = page.ModifyTime > 0 },
            Watching = { Value = page.Watching },
            Locked = { Value = page.Locked },
            Badge = { Value = page.Badge },
            CommentNum = { Value = page.CommentNum },
            ReactionNum = { Value = page.ReactionNum },
            MyReactionType = { Value = page.MyReaction },
        };
        data.AllReactionTypes.Init(page.ReactionNumInfos);
        return data;
    }

    public static List<PeloraNoteData> CreateNoteDataListByComment(IItemMasterHolder items, IEnumerable<CommentInfo> comments) =>
        [.. comments.Select(comment => CreateNoteDataByComment(items, comment))];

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
