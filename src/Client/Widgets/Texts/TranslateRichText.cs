namespace Varnel.Ostrel;

/// <summary>Shows a text of the tables, with a number in it. Without one it keeps its own text.</summary>
public sealed class TranslateRichText : Label
{
    [FromTemplate] TextEntry localizedString = new();
    [FromTemplate] int argument;

    IDisposable? following;

    protected override void OnEnable()
    {
        if (localizedString.Text == "") return;

        localizedString.Argument = argument;
        following = localizedString.Subscribe(UpdateString);
    }

    protected override void OnDisable() => following?.Dispose();

    public void UpdateString(string text) => Text = text;
}
