/*
 * Answers the gRPC calls of the note board: it reads categories, feeds and notes, and creates,
 * changes, watches and reports pages. Each handler hands a lambda to World, through Run when it
 * builds a reply and through Do when the answer is Empty, and works on the Call that it gets
 * there. For reading, NoteLists picks the content and NoteReplies shapes the reply. Changes to a
 * page's content, pin or lock start from Pages.EditOwn, while watching and reporting look the page
 * up with Pages.Find.
 */
namespace Varnel.Ostrel.Server.Notes;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.PeloraNote;
using Varnel.Ostrel.Server.Player;
using Varnel.Ostrel.Server.World;

/// <summary>The note board: feeds and pages.</summary>
public sealed partial class PeloraNoteService(World world) : PeloraNote.PeloraNoteBase
{
    public override Task<CategoryListReply> GetCategoryList(Empty request, ServerCallContext context) => world.Run(context, call =>
    {
        var categories = Pages.Board(call).Categories
            .Select(category => new CategoryInfo { CategoryId = category.Id, CategoryName = category.Name, Selectable = true });
        // The query above is lazy and runs here, when the initializer adds its results to the
        // reply's list.
        return new CategoryListReply { CategoryInfos = { categories } };
    });

    public override Task<EveryoneNoteReply> GetEveryoneNote(EveryoneNoteRequestParam request, ServerCallContext context) =>
        world.Run(context, call => new NoteReplies(call).Feed(NoteLists.Feed(call, request), request));

    public override Task<NoteReply> GetNote(NoteRequestParam request, ServerCallContext context) => world.Run(context, call =>
    {
        var writer = Players.Find(call, request.MycodeRequest?.Mycode ?? "");
        return new NoteReplies(call).Note(writer, NoteLists.Note(call, writer, request), request);
    });

    public override Task<NoteReply> GetNoteWithPartner(NoteRequestParam request, ServerCallContext context) => world.Run(context, call =>
    {
        var partner = Players.Find(call, request.MycodeRequest?.Mycode ?? "");
        // Only the choice of content differs from GetNote: SharedWith takes the place of Note, and
        // the same NoteReplies.Note shapes the reply.
        return new NoteReplies(call).Note(partner, NoteLists.SharedWith(call, partner, request), request);
    });

    public override Task<CreatePageReply> CreatePage(CreatePageParam request, ServerCallContext context) => world.Run(context, call =>
    {
        // Comes first, so that a refused player leaves no page behind and no neighbour answers
        // one.
        CheckLevel(call);
        var page = Pages.Create(call, request);
        NeighbourAnswers.ToPage(call, page);
        return new CreatePageReply { PageId = page.Id };
    });

    public override Task<UpdatePageReply> UpdatePage(UpdatePageParam request, ServerCallContext context) => world.Run(context, call =>
    {
        var page = Pages.EditOwn(call, request.PageId);
        // Fill takes a CreatePageParam, so the request is copied into one, field by field. A field
        // left out here reaches Fill with its default value, not with what the player sent.
        Pages.Fill(call, page, new CreatePageParam
        {
            Subject = request.Subject,
            Description = request.Description,
            CategoryId = request.CategoryId,
            Range = request.Range,
            CommentLimitType = request.CommentLimitType,
            ItemIdList = { request.ItemIdList },
            ExchangeItemInfoList = { request.ExchangeItemInfoList },
        });
        page.EditedAt = call.Now;
        return new UpdatePageReply { PageId = page.Id };
    });

    public override Task<Empty> DeletePage(PageParam request, ServerCallContext context) =>
        world.Do(context, call => Pages.Delete(call, Pages.EditOwn(call, request.PageId)));

    public override Task<Empty> PinPage(PageParam request, ServerCallContext context) =>
        world.Do(context, call => Pages.EditOwn(call, request.PageId).Pinned = true);

    public override Task<Empty> UnPinPage(PageParam request, ServerCallContext context) =>
        world.Do(context, call => Pages.EditOwn(call, request.PageId).Pinned = false);

    public override Task<Empty> LockPage(PageParam request, ServerCallContext context) =>
        world.Do(context, call => Pages.EditOwn(call, request.PageId).Locked = true);

    public override Task<Empty> UnLockPage(PageParam request, ServerCallContext context) =>
        world.Do(context, call => Pages.EditOwn(call, request.PageId).Locked = false);

    public override Task<Empty> WatchPage(PageParam request, ServerCallContext context) =>
        world.Do(context, call => Pages.Clip(call, Pages.Find(call, request.PageId)));

    /// <summary>
    /// The page may be another player's, hence Edit around Find instead of EditOwn. Only the acting
    /// player's own number is taken out.
    /// </summary>
    public override Task<Empty> UnWatchPage(PageParam request, ServerCallContext context) =>
        world.Do(context, call => call.Edit(Pages.Find(call, request.PageId)).ClippedBy.Remove(call.Me));

    public override Task<Empty> ReportPage(PageParam request, ServerCallContext context) =>
        world.Do(context, call => Comments.Report(call, call.Edit(Pages.Find(call, request.PageId)).Entry));

    /// <summary>
    /// The bound itself is enough: if UnlockLv is 5, level 4 is refused and level 5 passes.
    /// </summary>
    static void CheckLevel(Call call)
    {
        var least = call.Rules.Settings.PeloranoteSetting.UnlockLv;
        if (call.Get<Growth>(call.Me).Level < least) throw new Refusal($"ノートはLv{least}から書けるようになります。");
    }
}
