/*
 * Turns stored pages, comments and stamps into replies for the player in call.Me. Feed and Note
 * get pages that are already chosen and sorted, cut a slice with call.Page and pass its rows
 * through Page; Thread does the same for comments with Comment. They share User for names and
 * avatars, and Stamps, on which the totals and Counts are built. The cached users and hidden words
 * last as long as the object, so it serves a single call. Hidden words only set flags here and
 * take nothing out.
 */
namespace Varnel.Ostrel.Server.Notes;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.PeloraNote;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.World;
using ReactionListReply = Proto.PeloraNote.ReactionListReply;
using ReactionNumInfo = Proto.PeloraNote.ReactionNumInfo;
using ReactionUserInfo = Proto.PeloraNote.ReactionUserInfo;

/// <summary>Puts pages, comments and stamps into one reply, as its asker sees them. Each writer is looked up once.</summary>
sealed class NoteReplies(Call call)
{
    /// <summary>
    /// Filled by User, by player id. The key 0 stands for the chat's host, who is no player.
    /// </summary>
    readonly Dictionary<long, UserInfo> users = [];
    readonly HiddenWords hidden = call.Get<HiddenWords>(call.Me);

    /// <summary>
    /// The flag tells the asker that their own search text holds one of their hidden words, which
    /// can explain a list with gaps.
    /// </summary>
    public EveryoneNoteReply Feed(List<NotePage> pages, EveryoneNoteRequestParam request)
    {
        var (rows, next) = call.Page(pages, request.ListParam);
        return new() { PageInfos = { rows.Select(Page) }, NextOffset = next, ContainsNgWord = hidden.AreIn(request.SearchText) };
    }

    /// <summary>
    /// PageNum counts the owner's pages that are open to the asker, whatever the search left out of
    /// the list. With 5 open pages and a search that finds 2, it is 5 while the list holds 2.
    /// </summary>
    public NoteReply Note(long owner, List<NotePage> pages, NoteRequestParam request)
    {
        var (rows, next) = call.Page(pages, request.ListParam);
        var user = User(owner);
        return new NoteReply
        {
            Nickname = user.Nickname,
            Avorin1 = Avatar(user, 0),
            Avorin2 = Avatar(user, 1),
            IsFriend = user.IsFriend,
            BadgeItemId = user.FruitBadgeId,
            FriendPointRank = user.FriendPointRank,
            PageNum = Pages.Of(call, owner).Count(page => Pages.IsOpen(call, page)),
            PageMax = call.Rules.Of<NoteRules>().MostPages,
            PageInfos = { rows.Select(Page) },
            NextOffset = next,
            ContainsNgWord = hidden.AreIn(request.SearchText),
        };
    }

    /// <summary>Offsets count all comments, also those of players whom the asker doesn't see, so that a block shifts nothing.</summary>
    public PageReply Thread(NotePage page, ListParam? param)
    {
        var all = call.Get<NoteThread>(0, page.Id).Comments;
        // The slice is cut before comments of unseen players are dropped. Of 10 rows with 2 by
        // such players 8 are sent, yet the next slice still starts after all 10. A negative next
        // means that nothing follows; the reload offset is then the full count, so with 12
        // comments a reload starts at 12, where the next new one will stand.
        var (rows, next) = call.Page(all, param);
        return new PageReply
        {
            PageInfo = Page(page),
            CommentInfos = { rows.Where(comment => Blocks.Sees(call, comment.Entry.Writer)).Select(Comment) },
            NextOffset = next,
            ReloadOffset = next < 0 ? all.Count : next,
        };
    }

    /// <summary>
    /// A mention is sent only if the asker sees the mentioned player; otherwise it is null, as if
    /// nobody had been named. Deleted comments are sent too, with IsDelete set, because they keep
    /// their place in the thread.
    /// </summary>
    public CommentInfo Comment(NoteThread.Comment comment)
    {
        var entry = comment.Entry;
        var user = User(entry.Writer);
        return new CommentInfo
        {
            CommentId = comment.Id,
            Mycode = user.Mycode,
            Nickname = user.Nickname,
            Avorin1 = Avatar(user, 0),
            Avorin2 = Avatar(user, 1),
            IsMine = user.IsMine,
            IsFriend = user.IsFriend,
            BadgeItemId = user.FruitBadgeId,
            FriendPointRank = user.FriendPointRank,
            CreateTime = entry.CreatedAt,
            IsDelete = comment.Deleted,
            Message = entry.Text,
            ContainsNgWord = hidden.AreIn(entry.Text),
            MentionInfo = comment.Mentioned == 0 || !Blocks.Sees(call, comment.Mentioned)
                ? null
                : new MentionInfo { ToYou = comment.Mentioned == call.Me, NickName = User(comment.Mentioned).Nickname },
            ItemIdList = { entry.Items.Select(item => item.Id) },
            ExchangeItemInfoList = { Marks(entry) },
            ReactionNum = Stamps(entry).Count(),
            ReactionNumInfos = { Counts(entry) },
            MyReaction = OwnStamp(entry),
        };
    }

    /// <summary>The latest first.</summary>
    public ReactionListReply StampUsers(NoteEntry entry, ReactionType kind, ListParam? param)
    {
        // Stamps are stored oldest first, hence the reversal. Unlike in Thread, unseen players are
        // dropped before the slice is cut, so these offsets count only the visible stamps of this
        // kind.
        var (rows, next) = call.Page([.. Stamps(entry).Where(stamp => stamp.Kind == kind).Reverse()], param);
        var listed = rows.Select(stamp => User(stamp.By)).Select(user => new ReactionUserInfo
        {
            Mycode = user.Mycode,
            Nickname = user.Nickname,
            Avorin1 = Avatar(user, 0),
            Avorin2 = Avatar(user, 1),
            IsMine = user.IsMine,
            IsFriend = user.IsFriend,
            BadgeItemId = user.FruitBadgeId,
            FriendPointRank = user.FriendPointRank,
        });
        // Counts covers all kinds of stamps, not just the listed one, so the totals of the other
        // kinds come along with this list.
        return new() { Reaction = kind, ReactionUserInfos = { listed }, NextOffset = next, ReactionNumInfos = { Counts(entry) } };
    }

    /// <summary>
    /// Comment numbers come from the page itself, so a list of pages reads no threads. Watching
    /// means that the asker has clipped the page, Badge that they haven't read its latest comments.
    /// Only a chat has a picture.
    /// </summary>
    PageInfo Page(NotePage page)
    {
        var entry = page.Entry;
        var user = User(page.Writer);
        return new PageInfo
        {
            PageId = page.Id,
            Mycode = user.Mycode,
            Nickname = user.Nickname,
            Avorin1 = Avatar(user, 0),
            Avorin2 = Avatar(user, 1),
            IsMine = user.IsMine,
            IsFriend = user.IsFriend,
            BadgeItemId = user.FruitBadgeId,
            FriendPointRank = user.FriendPointRank,
            Range = page.Range,
            CategoryId = page.Category,
            Subject = page.Subject,
            Description = entry.Text,
            SubjectContainsNgWord = hidden.AreIn(page.Subject),
            DescriptionContainsNgWord = hidden.AreIn(entry.Text),
            ImageUrl = page.IsChat ? Pages.Board(call).Chat.Picture : "",
            CreateTime = entry.CreatedAt,
            ModifyTime = page.EditedAt,
            Watching = page.ClippedBy.Contains(call.Me),
            Badge = page.UnreadBy.Contains(call.Me),
            Pinned = page.Pinned,
            Locked = page.Locked,
            CommentLimitType = page.CommentLimit,
            CommentNum = page.CommentCount,
            CommentMax = call.Rules.Of<NoteRules>().MostComments,
            ItemIdList = { entry.Items.Select(item => item.Id) },
            ExchangeItemInfoList = { Marks(entry) },
            ReactionNum = Stamps(entry).Count(),
            ReactionNumInfos = { Counts(entry) },
            MyReaction = OwnStamp(entry),
        };
    }

    /// <summary>
    /// Looks a player up once and then answers from the cache, so a writer with several rows costs
    /// one call.Describe.
    /// </summary>
    UserInfo User(long player)
    {
        if (users.TryGetValue(player, out var user)) return user;
        // The game itself has no player to describe. Its user carries just the chat's nickname and
        // leaves the rest at the defaults, so Avatar falls back to empty ones for it.
        return users[player] = player == 0 ? new UserInfo { Nickname = Pages.Board(call).Chat.Nickname } : call.Describe(player);
    }

    /// <summary>
    /// A user may have fewer than two avatars. A missing one becomes an empty message, since the
    /// callers always fill both fields.
    /// </summary>
    static AvorinInfo Avatar(UserInfo user, int index) => user.AvorinInfos.ElementAtOrDefault(index) ?? new AvorinInfo();

    /// <summary>
    /// An item without a side of its own gets no mark and appears in ItemIdList alone. With item a
    /// for All and item b for another side, the ids are a and b, but the only mark is for b.
    /// </summary>
    static IEnumerable<ExchangeItemInfo> Marks(NoteEntry entry) => entry.Items
        .Where(item => item.Side != PeloraNoteExchangeItemType.All)
        .Select(item => new ExchangeItemInfo { ItemId = item.Id, Type = item.Side });

    /// <summary>
    /// ReactionNum, Counts and StampUsers all go through this filter, so the total agrees with the
    /// sum of the kinds and with the lists of players. A count taken from entry.Stamps directly
    /// would break that.
    /// </summary>
    IEnumerable<NoteEntry.Stamp> Stamps(NoteEntry entry) => entry.Stamps.Where(stamp => Blocks.Sees(call, stamp.By));

    /// <summary>
    /// Kinds come in the order of their enum values, and those without a visible stamp are left
    /// out. Stamps of kinds 2, 1 and 2 give kind 1 once, then kind 2 twice.
    /// </summary>
    IEnumerable<ReactionNumInfo> Counts(NoteEntry entry) => Stamps(entry).CountBy(stamp => stamp.Kind).OrderBy(count => count.Key)
        .Select(count => new ReactionNumInfo { Reaction = count.Key, ReactionNum = count.Value });

    /// <summary>
    /// A player has at most one stamp on an entry, so the first match is the only one.
    /// </summary>
    ReactionType OwnStamp(NoteEntry entry) => entry.Stamps.Find(stamp => stamp.By == call.Me)?.Kind ?? ReactionType.NoneReaction;
}
