namespace Engine;

/// <summary>A field for a text, which the window's <see cref="Keyboard"/> edits.</summary>
public class TextInput : TextField
{
    /// <summary>Stands for each character of a secret.</summary>
    internal const char Hidden = '●';

    string text = "", before = "";
    Keyboard? keyboard;

    public Signal<string> Changed { get; } = new();

    /// <summary>The edit has ended, by Enter, a press elsewhere or Escape, which brings back the old text.</summary>
    public Signal<string> Ended { get; } = new();

    [FromTemplate] public Label Label { get; set; } = null!;

    /// <summary>Shown while the text is empty.</summary>
    [FromTemplate] public Node? Placeholder { get; set; }

    /// <summary>UTF-16 units; 0 is no limit.</summary>
    [FromTemplate] public int Limit { get; set; }
    [FromTemplate] public InputKind Kind { get; set; }
    [FromTemplate] public bool Lines { get; set; }
    [FromTemplate] public bool ReadOnly { get; set; }

    /// <summary>For a field that must be filled in: Escape does nothing, and whoever types on loses no letter.</summary>
    [FromTemplate] public bool IgnoresEscape { get; set; }

    /// <summary>Gives the character to take, or '\0' for none.</summary>
    public Func<char, char>? Filter { get; set; }

    [FromTemplate]
    public string Text
    {
        get => text;
        set => Take(Accepted(value ?? ""));
    }

    public bool Focused => keyboard is { Active: true };

    public override void Focus()
    {
        if (!Interactable || ReadOnly || Destroyed || keyboard is { Active: true }) return;

        before = text;
        Select(this);
        keyboard = Keyboard.Open(text, Kind, Lines, Kind == InputKind.Secret, Label.Box);
        keyboard.IgnoresEscape = IgnoresEscape;
    }

    public override void OnClick(Touch touch) => Focus();

    public override void OnDeselect() => Follow();

    internal override void BeforeWaking() => Show();

    protected override void OnUpdate() => Follow();

    protected override void OnDisable()
    {
        if (keyboard is { } open) open.Active = false;
        Follow();
    }

    /// <summary>Takes what was typed and gives back what had to be changed.</summary>
    void Follow()
    {
        if (keyboard is not { } typed) return;

        if (typed.Status != KeyboardStatus.Canceled && typed.Text != text)
            Take(Accepted(typed.Text[..typed.ChangedTo], typed.Text[typed.ChangedTo..]));
        ShowPlaceholder();
        if (typed.Active) return;

        keyboard = null;
        if (typed.Status == KeyboardStatus.Canceled) Text = before;
        Ended.Raise(text);
    }

    void Take(string accepted)
    {
        if (keyboard is { Active: true }) keyboard.Text = accepted;
        if (text == accepted || Destroyed) return;

        text = accepted;
        Show();
        Changed.Raise(text);
    }

    /// <summary>A text within the limit. What is too much goes from where it was typed, not from the end.</summary>
    string Accepted(string wanted, string after = "")
    {
        wanted = Filtered(wanted);
        after = Filtered(after);
        return Limit == 0 ? wanted + after : Cut(Cut(wanted, Math.Max(0, Limit - after.Length)) + after, Limit);
    }

    static string Cut(string text, int length) =>
        text.Length <= length ? text : text[..(length > 0 && char.IsHighSurrogate(text[length - 1]) ? length - 1 : length)];

    string Filtered(string wanted)
    {
        var accepted = new System.Text.StringBuilder(wanted.Length);
        foreach (var typed in wanted)
        {
            // A Japanese input method writes digits and letters full-width.
            var character = Kind != InputKind.Text && typed is >= '！' and <= '～' ? (char)(typed - '！' + '!') : typed;
            var taken = Kind switch
            {
                InputKind.Number when !char.IsAsciiDigit(character) => '\0',
                InputKind.Ascii or InputKind.Email or InputKind.Secret when character is < ' ' or > '~' => '\0',
                _ => character,
            };
            if (taken != '\0' && Filter != null) taken = Filter(taken);
            if (taken != '\0') accepted.Append(taken);
        }
        return accepted.ToString();
    }

    void Show()
    {
        if (Label is null) return;

        Label.Text = Kind == InputKind.Secret ? new string(Hidden, text.Length) : text;
        ShowPlaceholder();
    }

    void ShowPlaceholder()
    {
        if (Placeholder != null) Placeholder.Active = text.Length == 0 && keyboard is not { Composes: true };
    }
}
