namespace Varnel.Ostrel;

/// <summary>Passes its text through the marks of <see cref="T"/>.</summary>
public sealed class TranslateText : Label
{
    [FromTemplate] string context = "";

    protected override void OnCreate() => Text = context == "" ? T._(Text) : T._p(context, Text);
}
