/*
 * Sends the option menu's choices to the server. A method packs the ids into a parameter, makes
 * the call, and hands the running task to ThenAsync, mostly with a change to make in the client's
 * data. That change waits for an answer that isn't null, so a failed call leaves the entry as it
 * was. Comment calls go through TryCallOnPageAsync and need the thread's layer, whose parent page
 * gives the page id.
 */
namespace Varnel.Ostrel.Noteboard;

using Varnel.Ostrel.Proto.PeloraNote;

// What the option menu does to a page or a comment. Each answers whether it was done, and changes the entry only then.
partial class PeloraNoteModel
{
    /// <summary>
    /// The count goes down only if MyNoteListData is there; without it the deletion still counts as
    /// done.
    /// </summary>
    public Task<bool> DeletePageAsync(PeloraNoteData page) =>
        ThenAsync(network.TryCallAsync(to => Notes(to).DeletePageAsync(ParamOf(page))), () => MyNoteListData?.PageNum.Value -= 1);

    public Task<bool> PinPageAsync(PeloraNoteData page) =>
        ThenAsync(network.TryCallAsync(to => Notes(to).PinPageAsync(ParamOf(page))), () => page.Pinned = true);

    public Task<bool> UnPinPageAsync(PeloraNoteData page) =>
        ThenAsync(network.TryCallAsync(to => Notes(to).UnPinPageAsync(ParamOf(page))), () => page.Pinned = false);

    public Task<bool> LockPageAsync(PeloraNoteData page) =>
        ThenAsync(network.TryCallAsync(to => Notes(to).LockPageAsync(ParamOf(page))), () => page.Locked.Value = true);

    public Task<bool> UnLockPageAsync(PeloraNoteData page) =>
        ThenAsync(network.TryCallAsync(to => Notes(to).UnLockPageAsync(ParamOf(page))), () => page.Locked.Value = false);

    public Task<bool> WatchPageAsync(PeloraNoteData page) =>
        ThenAsync(network.TryCallAsync(to => Notes(to).WatchPageAsync(ParamOf(page))), () => page.Watching.Value = true);

    public Task<bool> UnWatchPageAsync(PeloraNoteData page) =>
        ThenAsync(network.TryCallAsync(to => Notes(to).UnWatchPageAsync(ParamOf(page))), () => page.Watching.Value = false);

    public Task<bool> ReportPageAsync(PeloraNoteData page) =>
        ThenAsync(network.TryCallAsync(to => Notes(to).ReportPageAsync(ParamOf(page))));

    /// <summary>Its row stays, and so does the page's count.</summary>
    public Task<bool> DeleteCommentAsync(IPeloraNoteLayer noteLayer, PeloraNoteData comment) =>
        ThenAsync(
            TryCallOnPageAsync(to => Notes(to).DeleteCommentAsync(ParamOf(noteLayer, comment)), noteLayer), () => comment.IsDelete = true);

    public Task<bool> ReportCommentAsync(IPeloraNoteLayer noteLayer, PeloraNoteData comment) =>
        ThenAsync(TryCallOnPageAsync(to => Notes(to).ReportCommentAsync(ParamOf(noteLayer, comment)), noteLayer));

    static PageParam ParamOf(PeloraNoteData page) => new() { PageId = page.Id };

    /// <summary>
    /// Only for a thread: a layer without a parent page would throw here.
    /// </summary>
    static CommentParam ParamOf(IPeloraNoteLayer thread, PeloraNoteData comment) =>
        new() { PageId = thread.ParentNoteData!.Id, CommentId = comment.Id, CommentMycode = comment.MyCode };

    /// <summary>
    /// Null stands for a failed call. Pinning, for example: null gives false and Pinned stays; an
    /// Empty sets Pinned first and then gives true, so the caller already finds the new state.
    /// </summary>
    static async Task<bool> ThenAsync(Task<Proto.Empty?> call, Action? done = null)
    {
        if (await call == null) return false;

        done?.Invoke();
        return true;
    }
}
