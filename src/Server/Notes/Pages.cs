/*
 * Holds the rules by which pages are found, opened, written, read and deleted. Requests come in
 * with an id through Find, or through EditOwn for changes by the writer, and both let IsOpen
 * decide about access. Create checks the limit, makes the page with Add, lets Fill check and store
 * the content, and then refuses repeats before it counts the quest and notifies friends. What
 * isn't allowed is thrown as a Refusal. Pages and threads are stored for the whole world under the
 * key 0, so a player's own are found by their writer.
 */
namespace Varnel.Ostrel.Server.Notes;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Proto.PeloraNote;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.Player;
using Varnel.Ostrel.Server.World;

/// <summary>Pages, as the acting player finds, writes and deletes them.</summary>
public static class Pages
{
    /// <summary>
    /// Takes the first board, so the content must hold at least one.
    /// </summary>
    public static NoteBoard Board(Call call) => call.Content.All<NoteBoard>()[0];

    /// <summary>
    /// Goes through the pages of the whole world when enumerated. Closed pages are among them, so
    /// callers who show or count them for others must ask IsOpen.
    /// </summary>
    public static IEnumerable<NotePage> Of(Call call, long writer) => call.All<NotePage>(0).Where(page => page.Writer == writer);

    /// <summary>The page behind an id that came in a request. One that is closed to the acting player can't be found.</summary>
    public static NotePage Find(Call call, string id) =>
        (call.Find<NotePage>(0, id) ?? ChatPage.Open(call, id)) is { } page && IsOpen(call, page)
            ? page
            : throw new Refusal("ノートが見つかりませんでした。\n削除されたか、公開が終了しています。", "PeloraNotePageNotFound");

    /// <summary>
    /// Find comes first, so a page that is closed to the player is reported as missing, not as
    /// somebody else's.
    /// </summary>
    public static NotePage EditOwn(Call call, string id) =>
        Find(call, id) is var page && page.Writer == call.Me ? call.Edit(page) : throw new Refusal("ほかの人のノートは変更できません。");

    /// <summary>Whether the acting player may read the page. Hiding its writer only takes it out of the feeds.</summary>
    public static bool IsOpen(Call call, NotePage page)
    {
        // A chat's writer is 0, which is no player, so it must be settled before blocks, accounts
        // and friends are looked up.
        if (page.IsChat) return ChatPage.IsRunning(call, page.Id);
        // Must come before the range, which would close an OnlyMe page to its own writer.
        if (page.Writer == call.Me) return true;
        // A block or a withdrawn account closes the page whatever its range, even a public one.
        if (Blocks.Between(call, page.Writer) || call.Get<AccountState>(page.Writer).Withdrawn) return false;

        // OnlyMe ends in the last case, and so does a value that isn't known: in doubt the page
        // stays closed.
        return page.Range switch
        {
            PeloraNoteRangeType.Public => true,
            PeloraNoteRangeType.Friends => Friendships.IsFriend(call, page.Writer),
            PeloraNoteRangeType.ExcludeFriends => !Friendships.IsFriend(call, page.Writer),
            _ => false,
        };
    }

    public static NotePage Create(Call call, CreatePageParam content)
    {
        var rules = call.Rules.Of<NoteRules>();
        // Listed before the new page is added, so that it neither counts towards the limit nor
        // matches itself below. With a limit of 3, a player with 2 pages may write and one with 3
        // may not.
        var own = Of(call, call.Me).ToList();
        if (own.Count >= rules.MostPages) throw new Refusal("ノートがいっぱいです。\nいらないノートを削除してください。");

        var page = Add(call, call.Now);
        Fill(call, page, content);
        // Compared after Fill, when line breaks in the subject and doubled items have been evened
        // out just as in the stored pages.
        if (own.Exists(other => call.Now < call.EndOf(other.Entry.CreatedAt, rules.RepeatSeconds * Time.Second) && AreAlike(page, other)))
            throw new Refusal("同じ内容のノートを投稿したばかりです。");

        call.Count(QuestTask.PeloranotePost);
        // The notice goes to friends who are players, as neighbours read none.
        var readers = Friendships.All(call).Select(side => side.Other).Where(friend => !Neighbours.IsOne(call, friend));
        // Each friend is asked as themselves, so their own blocks and hidden words decide as well
        // as the range. An OnlyMe page notifies nobody.
        foreach (var friend in readers.Where(friend => NoteLists.Shows(call.As(friend), page))) call.Notify(friend, NoticeKey.PnFriend);
        return page;
    }

    /// <summary>An empty page of the acting player, without checks and notices.</summary>
    public static NotePage Add(Call call, long time)
    {
        // The range is Public until it is set, so Fill or the caller must choose it.
        var page = call.Edit<NotePage>(0, call.NewId());
        page.Entry = new NoteEntry { Writer = call.Me, CreatedAt = time };
        return page;
    }

    /// <summary>Replaces all that the writer chooses.</summary>
    public static void Fill(Call call, NotePage page, CreatePageParam content)
    {
        if (Board(call).Categories.All(category => category.Id != content.CategoryId)) throw new Refusal("カテゴリを選択してください。");
        // None is a defined value and needs its own check. Other numbers can arrive too, since
        // protobuf enums accept unknown ones.
        if (content.Range == PeloraNoteRangeType.None || !Enum.IsDefined(content.Range)) throw new Refusal("公開範囲を選択してください。");
        if (!Enum.IsDefined(content.CommentLimitType)) throw new Refusal("コメントできる範囲を選択してください。");

        var rules = call.Rules.Of<NoteRules>();
        // A subject is a single line, so each line break becomes one space before the length is
        // measured. The text below keeps its breaks.
        page.Subject = NoteText.Checked(content.Subject.ReplaceLineEndings(" "), rules.LongestSubject, "タイトル");
        page.Entry.Text = NoteText.Checked(content.Description, rules.LongestText, "本文");
        page.Entry.Items = Attach(call, content.ItemIdList, content.ExchangeItemInfoList);
        page.Category = content.CategoryId;
        page.Range = content.Range;
        page.CommentLimit = content.CommentLimitType;
    }

    /// <summary>Each item once, with the first mark that names it.</summary>
    public static List<NoteEntry.Attachment> Attach(Call call, IReadOnlyList<string> ids, IReadOnlyList<ExchangeItemInfo> marks)
    {
        var most = call.Rules.Of<NoteRules>().MostItems;
        // Counts the ids as sent, before doubles are dropped.
        if (ids.Count > most) throw new Refusal($"アイテムは{most}個までつけられます。");

        return [.. ids.Distinct().Select(id => new NoteEntry.Attachment(call.Item(id).Id, SideOf(id)))];

        // Marks of an undefined type are passed over, and an item without a usable one gets All.
        // Ids a, b, a with a mark for b give a with All and b with its mark. Marks for items that
        // aren't attached have no effect.
        PeloraNoteExchangeItemType SideOf(string id) =>
            marks.FirstOrDefault(mark => mark.ItemId == id && Enum.IsDefined(mark.Type))?.Type ?? PeloraNoteExchangeItemType.All;
    }

    /// <summary>
    /// Whose page it is isn't asked here, so the caller must settle that first. The thread shares
    /// the page's id and goes with it.
    /// </summary>
    public static void Delete(Call call, NotePage page)
    {
        if (page.Locked) throw new Refusal("このノートはロックされています。\nロックを解除してから削除してください。");

        call.Delete<NoteThread>(0, page.Id);
        call.Delete(page);
    }

    /// <summary>With the last unread page goes the badge, be it for the reader's own pages or for those that they have clipped.</summary>
    public static void MarkRead(Call call, NotePage page)
    {
        // The player must be taken off before the search below, or this page would keep its own
        // badge alive.
        call.Edit(page).UnreadBy.Remove(call.Me);
        var isOwn = page.Writer == call.Me;
        // The last comparison reads as (other.Writer == call.Me) == isOwn, so only pages of the
        // same sort count. Reading the last unread clipped page withdraws PnWatch, even while an
        // own page is still unread.
        if (!call.All<NotePage>(0).Any(other => other.UnreadBy.Contains(call.Me) && other.Writer == call.Me == isOwn))
            call.Withdraw(call.Me, isOwn ? NoticeKey.PnMypage : NoticeKey.PnWatch);
    }

    public static void Clip(Call call, NotePage page)
    {
        // Asked first so that a player is listed once and a repeated request edits nothing.
        if (!page.ClippedBy.Contains(call.Me)) call.Edit(page).ClippedBy.Add(call.Me);
    }

    /// <summary>
    /// Attachments are records and compare by id and side, in their order. The comment limit isn't
    /// compared, so pages that differ only there are alike.
    /// </summary>
    static bool AreAlike(NotePage one, NotePage other) =>
        (one.Subject, one.Entry.Text, one.Category, one.Range) == (other.Subject, other.Entry.Text, other.Category, other.Range)
        && one.Entry.Items.SequenceEqual(other.Entry.Items);
}
