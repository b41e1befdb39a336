namespace Varnel.Ostrel.Server.Notes;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.Daily;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.World;

/// <summary>Comments and stamps, as the acting player leaves them on a page that is open to them.</summary>
public static class Comments
{
    /// <summary>The kinds that clients have pictures for.</summary>
    public static readonly ReactionType[] Stamps =
        [ReactionType.MusicalNote, ReactionType.Star, ReactionType.Clover, ReactionType.Fruits2, ReactionType.Good, ReactionType.Love2];

    /// <summary>How a reader hears of a comment that mentions nobody, them, or somebody else.</summary>
    static readonly PushType[]
        ownPushes = [PushType.MyNoteComment, PushType.MyNoteCommentSelfMention, PushType.MyNoteCommentOtherMention],
        clippedPushes = [PushType.ClippedNoteComment, PushType.ClippedNoteCommentSelfMention, PushType.ClippedNoteCommentOtherMention];

    /// <summary>Why the acting player can't comment; null when they can.</summary>
    public static string? Obstacle(Call call, NotePage page) =>
        page.CommentLimit == PeloraNoteCommentLimitType.CommentLimitOnlyMe && page.Writer != call.Me ? "このノートにはコメントできません。"
        : page.CommentCount >= call.Rules.Of<NoteRules>().MostComments && !page.IsChat ? "これ以上コメントできません。"
        : null;

    /// <param name="mentioned">The page's writer or a commenter; 0 for nobody.</param>
    public static NoteThread.Comment Write(Call call, NotePage page, string text, List<NoteEntry.Attachment> items, long mentioned)
    {
        if (Obstacle(call, page) is { } obstacle) throw new Refusal(obstacle);
        if (mentioned != 0 && (mentioned != page.Writer && !page.Commenters.Contains(mentioned) || Blocks.Between(call, mentioned)))
            throw new Refusal("この相手にはメンションできません。");

        var entry = new NoteEntry
        {
            Writer = call.Me,
            CreatedAt = call.Now,
            Text = NoteText.Checked(text, call.Rules.Of<NoteRules>().LongestComment, "コメント"),
            Items = items,
        };
        var comment = Add(call, page, entry, mentioned);
        Announce(call, page, mentioned);
        if (page.Writer == call.Me) return comment;

        if (!Neighbours.IsOne(call, call.Me)) Pages.Clip(call, page);
        if (page.IsChat) return comment;

        Friendships.Earn(call, page.Writer, FriendPointKind.Note);
        call.As(page.Writer).Count(QuestTask.PeloranoteReceiveReactionComment);
        return comment;
    }

    /// <summary>Whether the acting player has just written this, as they would again after a lost reply.</summary>
    public static bool IsRepeat(Call call, NotePage page, string text, List<NoteEntry.Attachment> items, long mentioned) =>
        call.Get<NoteThread>(0, page.Id).Comments.FindLast(comment => comment.Entry.Writer == call.Me) is { Deleted: false } last
        && last.Entry.Text == text && last.Entry.Items.SequenceEqual(items) && last.Mentioned == mentioned
        && call.Now < call.EndOf(last.Entry.CreatedAt, call.Rules.Of<NoteRules>().RepeatSeconds * Time.Second);

    /// <summary>Appends a comment without checks and notices.</summary>
    public static NoteThread.Comment Add(Call call, NotePage page, NoteEntry entry, long mentioned = 0)
    {
        var comment = new NoteThread.Comment { Id = call.NewId(), Entry = entry, Mentioned = mentioned };
        call.Edit<NoteThread>(0, page.Id).Comments.Add(comment);
        call.Edit(page).CommentCount++;
        page.CommentedAt = entry.CreatedAt;
        if (!page.Commenters.Contains(entry.Writer)) page.Commenters.Add(entry.Writer);
        return comment;
    }

    /// <param name="despiteBlocks">For deleting and reporting, which mustn't end with blocking the writer.</param>
    public static NoteThread.Comment Find(Call call, NotePage page, string id, bool despiteBlocks = false) =>
        call.Get<NoteThread>(0, page.Id).Comments.Find(comment => comment.Id == id) is { Deleted: false } comment
        && (despiteBlocks || !Blocks.Between(call, comment.Entry.Writer))
            ? comment
            : throw new Refusal("コメントが見つかりませんでした。\n削除された可能性があります。");

    public static NoteThread.Comment Edit(Call call, NotePage page, string id, bool despiteBlocks = false)
    {
        call.Edit<NoteThread>(0, page.Id);
        return Find(call, page, id, despiteBlocks);
    }

    public static void Delete(Call call, NotePage page, string id)
    {
        var comment = Edit(call, page, id, despiteBlocks: true);
        var entry = comment.Entry;
        if (entry.Writer != call.Me && page.Writer != call.Me) throw new Refusal("ほかの人のコメントは削除できません。");

        comment.Deleted = true;
        comment.Mentioned = 0;
        comment.Entry = new NoteEntry { Writer = entry.Writer, CreatedAt = entry.CreatedAt, ReportedBy = entry.ReportedBy };
    }

    /// <summary>Replaces the acting player's stamp on an entry that the call is editing.</summary>
    /// <returns>Whether it is their first there.</returns>
    public static bool Stamp(Call call, NoteEntry entry, ReactionType kind)
    {
        if (!Stamps.Contains(kind)) throw new Refusal("スタンプを選んでください。");

        var isFirst = entry.Stamps.RemoveAll(stamp => stamp.By == call.Me) == 0 && !entry.UnstampedBy.Contains(call.Me);
        entry.Stamps.Add(new(call.Me, kind));
        if (isFirst && entry.Writer != call.Me && entry.Writer != 0)
            call.As(entry.Writer).Count(QuestTask.PeloranoteReceiveReactionComment);
        return isFirst;
    }

    /// <summary>Replaces the acting player's stamp on a comment that the call is editing, and tells its writer of the first.</summary>
    public static void Stamp(Call call, NoteThread.Comment comment, ReactionType kind)
    {
        if (Stamp(call, comment.Entry, kind) && comment.Entry.Writer != call.Me)
            Pushes.Send(call, comment.Entry.Writer, PushType.MyCommentReaction);
    }

    public static void Unstamp(Call call, NoteEntry entry)
    {
        if (entry.Stamps.RemoveAll(stamp => stamp.By == call.Me) > 0) entry.UnstampedBy = [.. entry.UnstampedBy.Union([call.Me])];
    }

    public static void Report(Call call, NoteEntry entry)
    {
        if (entry.Writer == call.Me) throw new Refusal("自分の投稿は通報できません。");
        if (!entry.ReportedBy.Contains(call.Me)) entry.ReportedBy.Add(call.Me);
    }

    /// <summary>Raises the badges of the writer and of those who have clipped the page. The chat page is in no list.</summary>
    static void Announce(Call call, NotePage page, long mentioned)
    {
        if (page.IsChat) return;

        foreach (var reader in page.ClippedBy.Union([page.Writer]))
        {
            if (reader == call.Me || Neighbours.IsOne(call, reader)) continue;
            if (!Pages.IsOpen(call.As(reader), page) || !Blocks.Sees(call.As(reader), call.Me)) continue;

            if (!page.UnreadBy.Contains(reader)) page.UnreadBy.Add(reader);
            call.Notify(reader, reader == page.Writer ? NoticeKey.PnMypage : NoticeKey.PnWatch);
            var whom = mentioned == 0 ? 0 : mentioned == reader ? 1 : 2;
            Pushes.Send(call, reader, (reader == page.Writer ? ownPushes : clippedPushes)[whom]);
        }
    }
}
