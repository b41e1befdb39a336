namespace Varnel.Ostrel;

/// <summary>The line below a text field, which shows whether the player writes there.</summary>
public static class UnderLine
{
    static readonly Color SelectColor = new Rgba(187, 144, 241), UnselectColor = new Rgba(204, 204, 204);

    public static void Follow(this Image underLine, Observable<bool> selected) =>
        selected.Prepend(false).Subscribe(isSelected => underLine.Color = isSelected ? SelectColor : UnselectColor).AddTo(underLine);
}
