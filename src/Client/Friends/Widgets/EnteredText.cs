namespace Varnel.Ostrel.Friends;

/// <summary>Lies on a field. It keeps emoji out, and reports the trimmed text when an edit has ended with a new one.</summary>
public sealed class EnteredText : Component
{
    readonly Signal<string> entered = new();
    string? beforeText = "";

    public TextInput Input => field ??= Node.Get<TextInput>()!;
    public Observable<string> Entered => entered;

    public void Show(string text) => Input.Text = beforeText = text;

    /// <summary>The next edit is reported also if it leaves the text as it is.</summary>
    public void Forget() => beforeText = null;

    protected override void OnCreate()
    {
        Input.RefuseEmoji();
        Input.Ended.Select(text => text.Trim()).Where(text => text != beforeText).Subscribe(text => entered.Raise(beforeText = text))
            .AddTo(this);
    }
}
