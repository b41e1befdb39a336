/*
 * Runs the option menu of a page or comment from the choice to the change on screen.
 * OfferOptionsAsync opens the menu, waits, and handles copying, concealment words and profiles
 * itself; the rest goes to the page or comment method by the entry's type. Those put up a
 * confirmation where one is needed, call the model, and only then remove, reload or redraw
 * entries. A refusal or a failed call leaves the list as it is.
 */
namespace Varnel.Ostrel.Noteboard;

using Option = PeloraNoteOptionType;
using Popup = PeloraNoteCommonPopupType;

// The option menu of a page or a comment, and the confirmations.
partial class PeloraNoteHandler
{
    void OpenOptionLayer(IPeloraNoteLayer noteLayer, PeloraNoteData entry, List<Option>? options = null) =>
        OfferOptionsAsync(noteLayer, entry, options ?? noteLayer.GetOptionTypes(entry)).Forget(Gone);

    async Task OfferOptionsAsync(IPeloraNoteLayer noteLayer, PeloraNoteData entry, List<Option> options)
    {
        // A menu still open from an earlier tap is closed first, so that two don't lie over each
        // other.
        var menu = await ReopenAsync<PeloraNoteOptionLayer>();
        var option = await menu.ChooseAsync(options);
        switch (option)
        {
            case Option.CopyTitle: CopyText(entry.Subject.Value); break;
            case Option.CopyComment: CopyText(entry.Description.Value); break;
            case Option.AddConcealmentWordFromTitle: OpenNgWordLayer(entry.Subject.Value); break;
            case Option.AddConcealmentWordFromText: OpenNgWordLayer(entry.Description.Value); break;
            case Option.OpenProfile: OpenProfileLayer(entry.MyCode); break;
            default:
                if (entry.DataType == PeloraNoteDataType.Note) await OptionPageActionAsync(noteLayer, entry, option);
                else await OptionCommentActionAsync(noteLayer, entry, option);
                break;
        }
    }

    async Task OptionPageActionAsync(IPeloraNoteLayer noteLayer, PeloraNoteData page, Option option)
    {
        // The guards ask first and call the server only after a yes. When either gives false no
        // other case matches, and nothing happens.
        switch (option)
        {
            case Option.DeletePage when await OpenPopup(Popup.DeletePage) && await model.DeletePageAsync(page):
                // The signal goes to the lists that lie open, so a thread of this page closes too.
                removed.Raise(entry => entry.Id == page.Id);
                noteLayer.NoteList.RecreateSubject.Raise(Unit.Default);  // the list behind a thread loads anew
                break;
            case Option.Pin when await OpenPopup(Popup.PinPage) && await model.PinPageAsync(page):
            case Option.UnPin when await OpenPopup(Popup.UnPinPage) && await model.UnPinPageAsync(page):
                // Fetches the list again, whereas locking changes only the entry at hand and needs
                // no more than a redraw.
                Reload(noteLayer);
                break;
            case Option.Lock when await OpenPopup(Popup.LockPage) && await model.LockPageAsync(page):
            case Option.UnLock when await OpenPopup(Popup.UnLockPage) && await model.UnLockPageAsync(page):
                Redraw(noteLayer);
                break;
            case Option.ReportPage when await OpenPopup(Popup.ReportPage):
                await model.ReportPageAsync(page);
                break;
            case Option.Duplicate:
                ToastByTag(ToastTag.NotePageDuplicated);
                OpenCreateLayer(noteLayer, model.CreateDraftByPageInfo(page));
                break;
            case Option.EditNote:
                var draft = model.CreateDraftByPageInfo(page);
                // This alone sets an edit apart from a duplicate: the draft knows the page it came
                // from.
                draft.EditNoteData = page;
                OpenCreateLayer(noteLayer, draft);
                break;
        }
    }

    async Task OptionCommentActionAsync(IPeloraNoteLayer noteLayer, PeloraNoteData comment, Option option)
    {
        switch (option)
        {
            case Option.DeleteComment when await OpenPopup(Popup.DeleteComment) && await model.DeleteCommentAsync(noteLayer, comment):
                // The comment is only marked as deleted, so the list is drawn again rather than
                // shortened.
                Redraw(noteLayer);
                break;
            case Option.ReportComment when await OpenPopup(Popup.ReportComment):
                await model.ReportCommentAsync(noteLayer, comment);
                break;
        }
    }

    async Task ClipAsync(PeloraNoteData page)
    {
        if (await OpenPopup(Popup.ClipPage)) await model.WatchPageAsync(page);
    }

    async Task UnClipAsync(PeloraNoteData page)
    {
        if (await OpenPopup(Popup.UnClipPage)) await model.UnWatchPageAsync(page);
    }

    static void Redraw(IPeloraNoteLayer noteLayer)
    {
        // The question and the server's answer take time, in which the player may have closed the
        // screen.
        if (IsOpen(noteLayer)) noteLayer.NoteList.RefreshAll();
    }

    /// <summary>Whether the player has confirmed.</summary>
    async Task<bool> OpenPopup(Popup type) => await (await OpenAsync<PeloraNoteCommonPopupLayer>()).AskAsync(type, confirmsAtOnce: true);
}
