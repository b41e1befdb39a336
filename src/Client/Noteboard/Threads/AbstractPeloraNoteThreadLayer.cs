/*
 * Joins a comment list to the title, counters and buttons around it, and offers the buttons as
 * streams for a handler to act on. A subclass calls ShowPage from its own Setup and fills in the
 * title itself. The menus are worked out here from who wrote the page and the entry. On closing,
 * the list gets the chance to save its scroll position.
 */
namespace Varnel.Ostrel.Noteboard;

using static PeloraNoteOptionType;

/// <summary>A page's title and counters above its comments, with the buttons to write one and to jump to either end.</summary>
public abstract class AbstractPeloraNoteThreadLayer : AbstractSubLayer, IPeloraNoteLayer
{
    [FromTemplate] PeloraNoteCommentListLayout listLayout = null!;
    [FromTemplate] Label subjectText = null!, commentNumText = null!, reactionNumText = null!;
    [FromTemplate] Q7Button commentButton = null!, scrollTopButton = null!, scrollBottomButton = null!;
    [FromTemplate] Node commentLimitedObj = null!;

    public IPeloraNoteList NoteList => listLayout;
    public Observable<Unit> CommentObservable => commentButton.Clicked;
    public Observable<Unit> ScrollTopObservable => scrollTopButton.Clicked;
    public Observable<Unit> ScrollBottomObservable => scrollBottomButton.Clicked;

    protected Label SubjectText => subjectText;

    /// <summary>
    /// The player's own title can only be copied; a word to conceal is offered just for the titles
    /// of others.
    /// </summary>
    public static List<PeloraNoteOptionType> GetSubjectOptionTypes(PeloraNoteData page) =>
        page.IsMine ? [CopyTitle] : [AddConcealmentWordFromTitle, CopyTitle];

    /// <summary>The menu of the page's own row, or of a comment on it.</summary>
    public static List<PeloraNoteOptionType> GetOptionTypes(PeloraNoteData page, PeloraNoteData entry) => entry switch
    {
        { IsDelete: true } or { HasNgWordDescription: true } => [OpenProfile],
        { DataType: PeloraNoteDataType.Note, IsMine: true } =>
            [DeletePage, entry.Pinned ? UnPin : Pin, entry.Locked.Value ? UnLock : Lock, CopyComment, EditNote],
        { DataType: PeloraNoteDataType.Note } => [ReportPage, AddConcealmentWordFromText, CopyComment],
        { IsMine: true } => [DeleteComment, AddConcealmentWordFromText, CopyComment],
        _ when page.IsMine => [DeleteComment, ReportComment, AddConcealmentWordFromText, CopyComment],
        _ => [ReportComment, AddConcealmentWordFromText, CopyComment],
    };

    /// <summary>
    /// The first matching case wins, so a deleted entry or one with a hidden word offers the
    /// profile alone, whoever wrote it. Another player's comment can be deleted and reported on the
    /// reader's own page, but just reported elsewhere. The list must already know its page.
    /// </summary>
    public List<PeloraNoteOptionType> GetOptionTypes(PeloraNoteData noteData) => GetOptionTypes(listLayout.ParentPageData!, noteData);

    public void SetScrollFunc(Func<string, PeloraNoteScrollPos?> get, Action<string, float> save) => listLayout.SetScrollFunc(get, save);

    /// <summary>
    /// The counters follow the page as long as the layer lives, whereas the comment limit is read
    /// once, here. The button and the limit notice exclude each other.
    /// </summary>
    protected void ShowPage(PeloraNoteData page)
    {
        page.CommentNum.Subscribe(count => commentNumText.Text = $"{count}").AddTo(this);
        page.ReactionNum.Subscribe(count => reactionNumText.Text = $"{count}").AddTo(this);
        listLayout.SetOffsetPadding(top: 0, bottom: 200);
        commentButton.Node.Active = !page.IsCommentLimited;
        commentLimitedObj.Active = page.IsCommentLimited;
    }

    protected override Task OnClose(bool force)
    {
        // Before the base closes the layer, while the list can still tell which element is on top.
        listLayout.Close();
        return base.OnClose(force);
    }
}
