namespace Varnel.Ostrel.Dressup;

/// <summary>A screen that shows a whole book with check boxes, for choosing a group's members. Its owner closes it.</summary>
public interface ICoordGroupEditLayer
{
    /// <summary>The id of an entry that was tapped.</summary>
    Signal<string> Selected { get; }
    Observable<Unit> Confirmed { get; }

    /// <summary>The close button or the back key.</summary>
    Observable<Unit> CloseRequested { get; }

    void Show(IReadOnlyList<DisplayCoordItem> entries, bool canConfirm);
}
