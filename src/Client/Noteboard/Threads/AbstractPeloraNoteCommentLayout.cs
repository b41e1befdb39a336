/*
 * Shows one entry through one of two views, the page's or a comment's, and lets the subclass fill
 * in the rest. Bind masks an entry that holds a hidden word, and a tap on a view's show button
 * runs the same refresh unmasked. That wish isn't stored, so the next Bind masks the entry again.
 */
namespace Varnel.Ostrel.Noteboard;

/// <summary>A row of a thread: the page in the first, a comment in each other.</summary>
public abstract class AbstractPeloraNoteCommentLayout : AbstractPeloraNoteRow
{
    [FromTemplate] PeloraNoteEntryView headerInfo = null!, commentInfo = null!;
    [FromTemplate] Label createTime = null!;
    [FromTemplate] Node isCreatorIcon = null!;

    protected override void ListenToTaps()
    {
        headerInfo.Setup(List);
        commentInfo.Setup(List);
        headerInfo.ShowObservable.Merge(commentInfo.ShowObservable).Subscribe(_ =>
        {
            // The masked refresh has left its subscriptions here. Without clearing them, they
            // would go on writing the masked text beside the new ones.
            Bindings.Clear();
            RefreshContents(isMasked: false);
        }).AddTo(this);
    }

    protected override void Bind(int index) => RefreshContents(isMasked: Entry.HasNgWordDescription);

    protected abstract void RefreshHeader(bool isMasked);

    protected virtual void RefreshComment(bool isMasked)
    {
        createTime.Text = PeloraNoteUtility.FormatTime(Entry.CreateTime);
        isCreatorIcon.Active = Entry.MyCode == List.ParentPageData!.MyCode && !Entry.IsDelete;
    }

    void RefreshContents(bool isMasked)
    {
        var isHeader = Entry.DataType == PeloraNoteDataType.Note;
        headerInfo.Node.Active = isHeader;
        commentInfo.Node.Active = !isHeader;
        (isHeader ? headerInfo : commentInfo).Bind(Entry, isMasked, Bindings);
        if (isHeader) RefreshHeader(isMasked);
        else RefreshComment(isMasked);
    }
}
