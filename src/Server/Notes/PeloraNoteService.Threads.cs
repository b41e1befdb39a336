/*
 * Answers requests about the comments of a page and about the stamps on both. Each starts with
 * Pages.Find, so a page that is closed to the player is refused before its comments are touched.
 * Comments then does the changes, and NoteReplies builds what is sent back. Requests that return
 * content use world.Run, those with an empty reply world.Do.
 */
namespace Varnel.Ostrel.Server.Notes;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.PeloraNote;
using Varnel.Ostrel.Server.Player;
using Varnel.Ostrel.Server.World;
using ReactionListReply = Proto.PeloraNote.ReactionListReply;

/// <summary>Comments and stamps.</summary>
partial class PeloraNoteService
{
    public override Task<PageReply> GetPageComments(PageRequestParam request, ServerCallContext context) => world.Run(context, call =>
    {
        var page = Pages.Find(call, request.PageId);
        // MarkRead edits the page and searches the others for the badge, so it is spared when
        // there is nothing unread.
        if (page.UnreadBy.Contains(call.Me)) Pages.MarkRead(call, page);
        return new NoteReplies(call).Thread(page, request.ListParam);
    });

    public override Task<CommentInfo> WriteComment(WriteCommentParam request, ServerCallContext context) => world.Run(context, call =>
    {
        var page = Pages.Find(call, request.PageId);
        // The shop leads to its chat at any level.
        if (!page.IsChat) CheckLevel(call);
        // No mention is stored as 0, which NoteReplies takes for nobody.
        var mentioned = request.MentionMycode == "" ? 0 : Players.FindAnyone(call, request.MentionMycode);
        // The items are attached before the check for repeats, so that it compares the same list
        // that would be stored.
        var items = Pages.Attach(call, request.ItemIdList, request.ExchangeItemInfoList);
        // Must come before the writing, or the comment would be found to repeat itself.
        if (Comments.IsRepeat(call, page, request.Comment, items, mentioned))
            throw new Refusal("同じコメントを投稿したばかりです。");

        var comment = Comments.Write(call, page, request.Comment, items, mentioned);
        // Neighbours answer a comment that exists, so this follows Write.
        NeighbourAnswers.ToComment(call, page, comment);
        return new NoteReplies(call).Comment(comment);
    });

    public override Task<Empty> DeleteComment(CommentParam request, ServerCallContext context) =>
        world.Do(context, call => Comments.Delete(call, Pages.Find(call, request.PageId), request.CommentId));

    /// <summary>
    /// The writer may be somebody whom a block hides from the player, and such a comment can still
    /// be reported. The page itself must be open as usual.
    /// </summary>
    public override Task<Empty> ReportComment(CommentParam request, ServerCallContext context) =>
        world.Do(context, call =>
            Comments.Report(call, Comments.Edit(call, Pages.Find(call, request.PageId), request.CommentId, despiteBlocks: true).Entry));

    /// <summary>
    /// Find checks access first, and only then is the page opened for editing. The stamp belongs to
    /// its entry, the part that pages share with comments.
    /// </summary>
    public override Task<Empty> ReactPage(ReactionPageParam request, ServerCallContext context) =>
        world.Do(context, call => Comments.Stamp(call, call.Edit(Pages.Find(call, request.PageId)).Entry, request.Reaction));

    public override Task<Empty> CancelReactPage(PageParam request, ServerCallContext context) =>
        world.Do(context, call => Comments.Unstamp(call, call.Edit(Pages.Find(call, request.PageId)).Entry));

    /// <summary>
    /// Stamp receives the whole comment here, not just its entry as for a page. Taking a stamp back
    /// needs the entry alone in both cases.
    /// </summary>
    public override Task<Empty> ReactComment(ReactionCommentParam request, ServerCallContext context) =>
        world.Do(context, call => Comments.Stamp(call, EditComment(call, request.PageId, request.CommentId), request.Reaction));

    public override Task<Empty> CancelReactComment(CommentParam request, ServerCallContext context) =>
        world.Do(context, call => Comments.Unstamp(call, EditComment(call, request.PageId, request.CommentId).Entry));

    /// <summary>
    /// The reaction in the request chooses which stamps are listed; it sets none. The page is only
    /// read, so Find is enough.
    /// </summary>
    public override Task<ReactionListReply> GetPageReactions(ReactionPageParam request, ServerCallContext context) =>
        world.Run(context, call =>
            new NoteReplies(call).StampUsers(Pages.Find(call, request.PageId).Entry, request.Reaction, request.ListParam));

    public override Task<ReactionListReply> GetCommentReactions(ReactionCommentParam request, ServerCallContext context) =>
        world.Run(context, call =>
        {
            // A comment is looked up within its page, so both ids are needed and must belong
            // together.
            var comment = Comments.Find(call, Pages.Find(call, request.PageId), request.CommentId);
            return new NoteReplies(call).StampUsers(comment.Entry, request.Reaction, request.ListParam);
        });

    /// <summary>
    /// Finds a comment for the stamp requests and opens it for editing. It leaves out
    /// despiteBlocks, which only a report sets.
    /// </summary>
    static NoteThread.Comment EditComment(Call call, string pageId, string commentId) =>
        Comments.Edit(call, Pages.Find(call, pageId), commentId);
}
