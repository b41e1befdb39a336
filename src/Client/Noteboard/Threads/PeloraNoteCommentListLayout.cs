/*
 * Remembers the scroll position of each page by its id, through two functions handed in from
 * outside. SetScrollFunc must come before Setup, which asks for the saved position once the base
 * has set up the rows. Close saves it, also when the app quits.
 */
namespace Varnel.Ostrel.Noteboard;

/// <summary>A page in the first row and its comments below. It opens where the player left it.</summary>
public sealed class PeloraNoteCommentListLayout : AbstractPeloraNoteListLayout
{
    Func<string, PeloraNoteScrollPos?>? onGetScrollPos;
    Action<string, float>? onSaveScrollPos;

    public override PeloraNoteDataType DataType => PeloraNoteDataType.Comment;

    public void SetScrollFunc(Func<string, PeloraNoteScrollPos?> get, Action<string, float> save)
    {
        onGetScrollPos = get;
        onSaveScrollPos = save;
        Device.Quitting.Subscribe(_ => Close()).AddTo(this);
    }

    public override void Setup(NoteBatch batch, PeloraNoteListOption option, bool isTutorial)
    {
        base.Setup(batch, option, isTutorial);
        // Without a function or a saved position, the list stays where the base has put it.
        if (onGetScrollPos?.Invoke(ParentPageData!.Id) is { } saved) ScrollTo(saved.ScrollPos);
    }

    public void Close()
    {
        if (ParentPageData is { } page) onSaveScrollPos?.Invoke(page.Id, LayoutGroup.TopElement);
    }
}
