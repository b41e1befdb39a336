namespace Engine;

using System.Globalization;

/// <summary>
/// Emulates a phone's keyboard with the window's text input. It edits one text, of which fields see what is committed; what an input method
/// is still composing is only painted.
/// </summary>
public sealed class Keyboard
{
    const string WordSeparators = " .,\t\r\n\u3000、。";
    const double DoublePress = 0.4;

    static Keyboard? current;
    static (Vector2 Point, double At) lastPress;

    readonly InputKind kind;
    readonly bool lines;
    readonly Box display;
    KeyboardView view;
    readonly Stack<(string Text, int Caret)> past = [], undone = [];
    string text;
    int caret, anchor, typedTo = -1;

    Keyboard(string text, InputKind kind, bool lines, Box display)
    {
        this.text = text;
        this.kind = kind;
        this.lines = lines;
        this.display = display;
        caret = anchor = text.Length;
        view = Show();
    }

    KeyboardView Show()
    {
        var view = display.Add<KeyboardView>();
        view.Keyboard = this;
        return view;
    }

    public static Keyboard Open(string text, InputKind kind, bool lines, bool secret, Box display)
    {
        current?.End(KeyboardStatus.LostFocus);
        return current = new(text, secret ? InputKind.Secret : kind, lines, display);
    }

    /// <summary>What is committed. May be written at any time, also while something is being composed.</summary>
    public string Text
    {
        get => text;
        set
        {
            if (text == value) return;

            // The caret stays before the same letters, as when a field refuses what was typed there.
            var after = text.AsSpan(Math.Max(caret, anchor));
            caret = anchor = value.AsSpan().EndsWith(after) ? value.Length - after.Length : Math.Min(caret, value.Length);
            text = value;
            ChangedTo = caret;
        }
    }

    public (int Start, int Length) Selection
    {
        get => (Math.Min(caret, anchor), Math.Abs(caret - anchor));
        set
        {
            anchor = Math.Clamp(value.Start, 0, text.Length);
            caret = Math.Clamp(value.Start + value.Length, anchor, text.Length);
        }
    }

    /// <summary>Where the last change of the text ended. A press may have moved the caret since.</summary>
    public int ChangedTo { get; private set; }

    /// <summary>The end of the selection that moves.</summary>
    public int Caret => caret;

    public KeyboardStatus Status { get; private set; }

    public bool Active
    {
        get => current == this;
        set
        {
            if (!value) End(KeyboardStatus.Done);
            else if (current != this)
            {
                current?.End(KeyboardStatus.LostFocus);
                current = this;
                Status = KeyboardStatus.Visible;
                view = Show();
            }
        }
    }

    /// <summary>Escape doesn't end the edit.</summary>
    public bool IgnoresEscape { get; set; }

    /// <summary>An input method has begun a word that isn't in <see cref="Text"/> yet.</summary>
    public bool Composes => Composing.Length > 0;

    /// <summary>What the field shows: the text with the word that is being composed.</summary>
    public string Shown => Composes
        ? string.Concat(text.AsSpan(0, Selection.Start), Composing, text.AsSpan(Selection.Start + Selection.Length))
        : text;

    /// <summary>Where in <see cref="Shown"/> the player types.</summary>
    public int ShownCaret => Composes ? Selection.Start + Marked.Start + Marked.Length : caret;

    internal string Composing { get; private set; } = "";
    internal (int Start, int Length) Marked { get; private set; }
    internal bool IsSecret => kind == InputKind.Secret;

    internal static Keyboard? Current => current is { display.Destroyed: true } ? current = null : current;

    /// <summary>The window has lost the focus. The system's text input is suspended until it comes back.</summary>
    internal static bool Rests { get; private set; }

    internal static void Take(in WindowEvent next)
    {
        if (next.Kind is WindowEventKind.Focus or WindowEventKind.Blur) Rests = next.Kind == WindowEventKind.Blur;
        if (next is { Kind: WindowEventKind.Key, Text: "Tab" or "Shift+Tab" }
            && TextField.FocusNext(Current?.Field.Get<TextField>(), backwards: next.Text != "Tab")) return;
        if (Current is not { } keyboard)
        {
            if (next.Kind != WindowEventKind.Key) return;

            if (next.Text == "Escape") Device.BackPressed.Raise(Unit.Default);
            else KeyFocus.Take(next.Text);
            return;
        }

        switch (next.Kind)
        {
            case WindowEventKind.Text:
                keyboard.Compose("", 0, 0);
                keyboard.Insert(next.Text);
                break;
            case WindowEventKind.Composition:
                keyboard.Compose(next.Text, next.Start, next.Length);
                break;
            case WindowEventKind.Key:
                keyboard.Press(next.Text);
                break;
            case WindowEventKind.Blur:
                keyboard.Commit();
                Device.Window?.StopTyping();
                break;
        }
    }

    /// <summary>A press on the field moves the caret, and a second one selects the word. One elsewhere closes the keyboard.</summary>
    internal static void Touch(Drawable? hit, Vector2 point)
    {
        var twice = Time.Real - lastPress.At < DoublePress && Vector2.Distance(point, lastPress.Point) < Pointer.Slack;
        lastPress = (point, Time.Real);
        if (Current is not { } keyboard) return;

        if (!Edits(hit?.Node))
        {
            keyboard.End(KeyboardStatus.LostFocus);
            return;
        }
        keyboard.Commit();
        if (keyboard.view.IndexAt(point) is not { } index) return;

        keyboard.Move(twice ? keyboard.WordBefore(index + 1) : index, select: false);
        if (twice) keyboard.Move(keyboard.WordEnd(index), select: true);
    }

    /// <summary>Whether a node belongs to the field that is being edited.</summary>
    internal static bool Edits(Node? node)
    {
        var field = Current?.Field;
        while (node != null && node != field) node = node.Parent;
        return node != null;
    }

    /// <summary>A finger that is dragged over the field selects what it passes.</summary>
    internal static void Drag(Vector2 point)
    {
        if (Current is { } keyboard && keyboard.view.IndexAt(point) is { } index) keyboard.Move(index, select: true);
    }

    /// <summary>Ends an edit. Its field takes over what was typed, and the word that an input method still composes.</summary>
    internal static void Finish()
    {
        if (Current is not { } keyboard) return;

        keyboard.End(KeyboardStatus.LostFocus);
        Widget.Select(null);
    }

    internal static void Clear()
    {
        current = null;
        lastPress = default;
        Rests = false;
    }

    /// <summary>What the text belongs to. It may lie in a view that scrolls within its field.</summary>
    internal Node Field
    {
        get
        {
            for (Node? node = display; node != null; node = node.Parent)
                if (node.Get<Widget>() is not (null or ScrollView)) return node;
            return display;
        }
    }

    void End(KeyboardStatus status)
    {
        if (current != this) return;

        if (status != KeyboardStatus.Canceled) Commit();
        Compose("", 0, 0);
        Status = status;
        current = null;
        view.Destroy();
        Device.Window?.StopTyping();
    }

    void Compose(string composing, int start, int length)
    {
        Composing = composing;
        start = Math.Clamp(start, 0, composing.Length);
        Marked = (start, Math.Clamp(length, 0, composing.Length - start));
    }

    /// <summary>Takes over what is being composed. The input method has to forget it, or it would come once more.</summary>
    void Commit()
    {
        if (Composing.Length == 0) return;

        var composed = Composing;
        Compose("", 0, 0);
        Insert(composed);
        Device.Window?.StopTyping();  // the view opens it again
    }

    void Press(string key)
    {
        var select = key.Contains("Shift+");
        var hasSelection = caret != anchor;
        switch (key.Replace("Shift+", ""))
        {
            case "Left" or "Ctrl+Left" when hasSelection && !select: Move(Selection.Start, select); break;
            case "Right" or "Ctrl+Right" when hasSelection && !select: Move(Selection.Start + Selection.Length, select); break;
            case "Left": Move(Before(caret), select); break;
            case "Right": Move(After(caret), select); break;
            case "Ctrl+Left": Move(WordBefore(caret), select); break;
            case "Ctrl+Right": Move(WordAfter(caret), select); break;
            case "Ctrl+Home": Move(0, select); break;
            case "Ctrl+End": Move(text.Length, select); break;
            case "Up": Move(view.Line(caret, -1) ?? 0, select); break;
            case "Down": Move(view.Line(caret, 1) ?? text.Length, select); break;
            case "Home": Move(text.LastIndexOf('\n', Math.Max(caret - 1, 0), caret) + 1, select); break;
            case "End": Move(text.IndexOf('\n', caret) is >= 0 and var end ? end : text.Length, select); break;
            case "Backspace": Delete(Before(caret)); break;
            case "Delete": Delete(After(caret)); break;
            case "Ctrl+Backspace": Delete(WordBefore(caret)); break;
            case "Ctrl+Delete": Delete(WordAfter(caret)); break;
            case "Ctrl+Z" when !select: Restore(past, undone); break;
            case "Ctrl+Z" or "Ctrl+Y": Restore(undone, past); break;
            case "Ctrl+A":
                anchor = 0;
                caret = text.Length;
                break;
            case "Ctrl+C" or "Ctrl+Insert" or "Ctrl+X" when hasSelection && !IsSecret:
                Clipboard.Text = text.Substring(Selection.Start, Selection.Length);
                if (key == "Ctrl+X") Insert("");
                break;
            case "Insert" when select && Clipboard.Text != "":
            case "Ctrl+V" when Clipboard.Text != "": Insert(Clipboard.Text); break;
            case "Enter" when lines: Insert("\n"); break;
            case "Enter":
                End(KeyboardStatus.Done);
                if (Field.Get<TextField>() is { } field) field.SubmitAsync().Forget(field.Gone);
                break;
            case "Escape" when !Composes && !IgnoresEscape: End(KeyboardStatus.Canceled); break;  // a word's end is the input method's
        }
    }

    /// <summary>Deletes the selection, or without one everything up to there.</summary>
    void Delete(int to)
    {
        if (caret == anchor) anchor = to;
        Insert("");
    }

    void Insert(string added)
    {
        added = string.Concat(added.ReplaceLineEndings(lines ? "\n" : " ").Where(IsSeen));
        var (start, length) = Selection;
        if (added.Length == 0 && length == 0) return;

        // Letters typed one after another are undone together.
        if (added.Length != 1 || length > 0 || start != typedTo) past.Push((text, caret));
        typedTo = added.Length == 1 && !WordSeparators.Contains(added[0]) ? start + 1 : -1;
        undone.Clear();
        text = string.Concat(text.AsSpan(0, start), added, text.AsSpan(start + length));
        ChangedTo = caret = anchor = start + added.Length;
        view.Touched();
    }

    /// <summary>Goes one edit back, or forward again.</summary>
    void Restore(Stack<(string Text, int Caret)> from, Stack<(string Text, int Caret)> to)
    {
        (string Text, int Caret) edit;
        do
            if (!from.TryPop(out edit)) return;
        while (edit.Text == text);  // the field had refused what was typed

        to.Push((text, caret));
        text = edit.Text;
        typedTo = -1;
        Move(edit.Caret, select: false);
        ChangedTo = caret;
    }

    /// <summary>Copied text brings along marks that nobody sees but that count, also in a search. One of them joins emoji.</summary>
    static bool IsSeen(char character) => character is '\n' or '\t' or '\u200D'
        || char.GetUnicodeCategory(character) is not (UnicodeCategory.Control or UnicodeCategory.Format);

    void Move(int index, bool select)
    {
        caret = Math.Clamp(index, 0, text.Length);
        if (!select) anchor = caret;
        view.Touched();
    }

    // A secret is one word, so that the caret doesn't give its spaces away.
    int WordBefore(int index) => IsSecret ? 0 : text.AsSpan(0, Math.Max(index - 1, 0)).LastIndexOfAny(WordSeparators) + 1;

    int WordAfter(int index) =>
        !IsSecret && index < text.Length && text.AsSpan(index + 1).IndexOfAny(WordSeparators) is >= 0 and var gap
            ? index + gap + 2
            : text.Length;

    int WordEnd(int index) =>
        !IsSecret && text.AsSpan(index).IndexOfAny(WordSeparators) is >= 0 and var length ? index + length : text.Length;

    // Letters of several code units are one step, and so are icons.
    int After(int index) => index >= text.Length ? text.Length
        : index + (view.IconAt(index) is > 0 and var icon ? icon : StringInfo.GetNextTextElementLength(text, index));

    int Before(int index)
    {
        var before = 0;
        for (var i = 0; i < index; i = After(i)) before = i;
        return before;
    }
}
