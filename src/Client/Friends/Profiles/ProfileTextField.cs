/*
 * Wraps a longer text input and keeps its counter in step, both while typing and when the text is
 * set by code.
 */
namespace Varnel.Ostrel.Friends;

/// <summary>A text with its counter, which turns red beyond the limit.</summary>
public sealed class ProfileTextField : Component
{
    [FromTemplate] NativeInputField input = null!;
    [FromTemplate] Label count = null!;

    public string Text
    {
        get => input.text;
        set
        {
            input.text = value;
            ShowCount();
        }
    }

    public Observable<string> Ended => input.onEndEdit;
    /// <summary>
    /// Empty text is valid here, and so is one exactly as long as the input's own limit.
    /// </summary>
    public bool IsValid => Text.Length <= input.characterLimit;

    protected override void OnCreate() => input.onValueChanged.Subscribe(_ => ShowCount()).AddTo(this);

    void ShowCount() => count.Text = InputDataSet.FormatCount(Text.Length, input.characterLimit);
}
