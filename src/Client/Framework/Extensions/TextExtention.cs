namespace Varnel.Ostrel;

public static class TextExtention
{
    /// <summary>Shows as much of the text as fits into the height together with "…".</summary>
    public static void SetTextLimitLengthByHeight(this Label label, string text, float maxHeight) =>
        label.Text = label.Cut(text, float.PositiveInfinity, maxHeight);

    /// <summary>Shows as much of the text as fits into the width together with "…".</summary>
    public static void SetTextLimitLengthByWidth(this Label label, string text, float maxWidth) =>
        label.Text = label.Cut(text, maxWidth, float.PositiveInfinity);

    public static IDisposable SubscribeToText(this Observable<string> observable, Label label) =>
        observable.Subscribe(text => label.Text = text);
}
