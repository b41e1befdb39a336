namespace Varnel.Ostrel;

/// <summary>Shows a text of the tables, with a number in it.</summary>
public sealed class TranslateRichText : Label
{
    [FromTemplate] TextEntry localizedString = new();
    [FromTemplate] int argument;

    IDisposable? following;

    protected override void OnEnable()
    {
        localizedString.Argument = argument;
        following = localizedString.Subscribe(UpdateString);
    }

    protected override void OnDisable() => following?.Dispose();

    public void UpdateString(string text) => Text = text;
}
