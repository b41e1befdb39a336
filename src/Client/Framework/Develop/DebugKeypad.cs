/*
 * Collects key presses in input, mirrors them in the label through Show, and parses the label when
 * the value is asked for or the run button is clicked. Subclasses choose the number type and
 * whether the point key works.
 */
namespace Corvel.Develop;

using System.Globalization;

/// <summary>Keys that make up a number, and one that hands it over.</summary>
public abstract class DebugKeypad<T> : Component, IContent<T> where T : struct, INumber<T>
{
    [FromTemplate] Label inputText = null!;
    [FromTemplate] Button runButton = null!;
    [FromTemplate] Node keyParent = null!;

    string input = "";
    Action<T>? onRun;

    protected abstract bool HasPoint { get; }

    /// <summary>What doesn't read as a number counts as 0.</summary>
    public T GetValue() => TryRead(out var value) ? value : T.Zero;

    public void Setup(Action<T>? onRun)
    {
        this.onRun = onRun;
        Show("");
    }

    protected override void OnCreate()
    {
        foreach (var sign in "0123456789.") Key(sign).Clicked.Subscribe(_ => Show(input + sign));
        Key('.').Interactable = HasPoint;
        // The empty entry is kept apart, since cutting a character off it would throw.
        Key('<').Clicked.Subscribe(_ => Show(input == "" ? "" : input[..^1]));
        runButton.Clicked.Subscribe(_ =>
        {
            // An unreadable entry such as "1.2.3", or one too large for long, is cleared without
            // calling onRun.
            if (TryRead(out var value)) onRun?.Invoke(value);
            Show("");
        });
    }

    Button Key(char sign) => keyParent.Search("Button" + sign)!.Get<Button>()!;

    void Show(string entry)
    {
        input = entry;
        // TryRead parses this label, so an empty entry reads as 0.
        inputText.Text = entry == "" ? "0" : entry;
    }

    bool TryRead(out T value) => T.TryParse(inputText.Text, NumberStyles.AllowDecimalPoint, CultureInfo.InvariantCulture, out value);
}
