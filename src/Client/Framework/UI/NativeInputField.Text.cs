/*
 * Keeps the field's text within its limits and its selection inside the text. A text set from code
 * is stripped, trimmed and validated in SetText, then copied to an open keyboard and to the label;
 * typed text comes through Follow, which uses the same TrimText and Validated. The selection lives
 * in caret and caretSelect, which Select writes. SetSelection also passes it on to the keyboard,
 * while changes that come from the keyboard use Select alone.
 */
namespace Corvel.UI;

using System.Text;

partial class NativeInputField
{
    const string EmailSpecialCharacters = "!#$%&'*+-/=?^_`{|}~";

    readonly Property<int> caret = new(0), caretSelect = new(0);

    /// <summary>Where the selection began. Keeps its value after the edit, so that icons can be put there.</summary>
    public ReadOnlyReactiveProperty<int> OnChangedCaretPosition => caret;

    /// <summary>The end of the selection that moves.</summary>
    public ReadOnlyReactiveProperty<int> OnChangedCaretSelectPosition => caretSelect;

    public int caretPosition { get => caretSelect.Value; set => SetSelection(value, value); }
    public int selectionAnchorPosition { get => caret.Value; set => SetSelection(value, caretSelect.Value); }
    public int selectionFocusPosition { get => caretSelect.Value; set => SetSelection(caret.Value, value); }

    public void SetTextWithoutNotify(string? value) => SetText(value, false);

    public void SetText(string? value, bool sendCallback)
    {
        // Compared before cleaning, so a value that is then cut back to the present text still
        // raises the signals when asked to.
        if (value == m_Text) return;

        value = (value ?? "").Replace("\0", "");
        if (!multiLine) value = value.Replace("\n", "").Replace("\t", "");

        // Trimming comes first, so refused characters have used up room: with a limit of 3, no
        // buffer and Integer validation, "a1234" is cut to "a12" and becomes "12".
        var accepted = TrimText(value);
        m_Text = Validates ? Validated(value[..accepted.Length]) : accepted;
        if (m_Keyboard != null) m_Keyboard.Text = m_Text;
        Select(caret.Value, caretSelect.Value);
        UpdateLabel();
        if (sendCallback) SendOnValueChanged();
    }

    /// <summary>Puts a text in, as far as there is room for it, and the caret behind it.</summary>
    public void InsertText(string insertText, int pos)
    {
        // Cuts only the new part: with room for 10 and 8 characters present, 2 of 5 go in.
        insertText = TrimText(insertText, after: m_Text);
        pos = Math.Clamp(pos, 0, m_Text.Length);
        SetText(m_Text.Insert(pos, insertText), true);
        SetSelection(pos + insertText.Length, pos + insertText.Length);
    }

    public void SelectAll() => SetSelection(m_Text.Length, 0);

    /// <param name="shift">Extends the selection instead of dropping it.</param>
    public void MoveTextStart(bool shift) => SetSelection(shift ? caret.Value : 0, 0);

    /// <param name="shift">Extends the selection instead of dropping it.</param>
    public void MoveTextEnd(bool shift) => SetSelection(shift ? caret.Value : m_Text.Length, m_Text.Length);

    public void ForceLabelUpdate() => UpdateLabel();

    /// <summary>Moves the selection of the field and of its open keyboard.</summary>
    void SetSelection(int anchor, int focus)
    {
        Select(anchor, focus);
        // A start and a length carry no direction: anchor 5 and focus 2 go out as (2, 3).
        m_Keyboard?.Selection = (Math.Min(caret.Value, caretSelect.Value), Math.Abs(caret.Value - caretSelect.Value));
    }

    void Select(int from, int to)
    {
        caret.Value = CaretPlace(from);
        caretSelect.Value = CaretPlace(to);
    }

    /// <summary>The nearest place for the caret: inside the text, but never between the two halves of one letter.</summary>
    int CaretPlace(int wanted)
    {
        var place = Math.Clamp(wanted, 0, m_Text.Length);
        // For a letter that takes indices 1 and 2, a wanted 2 becomes 3. Testing place > 0 first
        // keeps IsSurrogatePair from getting -1, on which it throws.
        return place > 0 && place < m_Text.Length && char.IsSurrogatePair(m_Text, place - 1) ? place + 1 : place;
    }

    /// <summary>As much of a text as the limits for lines and characters allow beside what follows it.</summary>
    string TrimText(string value, string after = "")
    {
        if (m_LineType == LineType.MultiLineNewline && lineLimit > 0)
        {
            // What follows the last line allowed is joined to it.
            var lines = lineLimit - after.Count('\n');
            var last = -1;
            // Steps to the last line break that may stay. With 3 lines, "a\nb\nc\nd" stops at the
            // second break and becomes "a\nb\ncd". A text with fewer breaks ends at -1 and stays
            // whole, but with room for one line or less every break goes.
            for (var line = 1; line < lines && (last = value.IndexOf('\n', last + 1)) >= 0; line++) { }
            if (last >= 0 || lines <= 1) value = value[..(last + 1)] + value[(last + 1)..].Replace("\n", "");
        }
        if (characterLimit == 0) return value;

        var limit = Math.Max(0, characterLimit + characterLimitBuffer - LengthOnDisplay(after));
        return LengthOnDisplay(value) > limit ? Cut(value, limit) : value;
    }

    /// <summary>Cuts a text between icons and letters.</summary>
    string Cut(string value, int limit)
    {
        var length = limit;
        if (enableInlineIcon)
        {
            // The limit counts displayed characters, length counts stored ones. For "ab", a tag of
            // 6 characters and "cd" with limit 4, length goes 2, 8, 9: the icon costs one and is
            // not split.
            length = 0;
            foreach (var piece in NativeTextInlineIconCalculator.SplitText(value).DataList)
            {
                var left = limit - piece.ReplacedStartIndex;
                if (left <= 0) break;

                length = piece.StartIndex + (piece.IsContainsTag ? piece.Text.Length : Math.Min(piece.Text.Length, left));
            }
        }
        // A cut after the first half of a surrogate pair would leave a broken letter, so that half
        // goes too.
        return value[..(length > 0 && char.IsHighSurrogate(value[length - 1]) ? length - 1 : length)];
    }

    int LengthOnDisplay(string value) => enableInlineIcon ? NativeTextInlineIconCalculator.GetLengthOnDisplay(value) : value.Length;

    bool Validates => onValidateInput != null || m_CharacterValidation != CharacterValidation.None;

    string Validated(string value)
    {
        if (!Validates) return value;

        // Each character is judged against those accepted before it, not by those after. Follow
        // relies on this when it splits the text where it was changed. Decimal turns "1.2.3" into
        // "1.23".
        var accepted = new StringBuilder(value.Length);
        foreach (var character in value)
            if (Accept(accepted.ToString(), character) is not '\0' and var taken) accepted.Append(taken);
        return accepted.ToString();
    }

    char Accept(string before, char character) =>
        onValidateInput != null ? onValidateInput(before, before.Length, character) : Validate(before, before.Length, character);

    /// <summary>The character to take at a position, or '\0' for none.</summary>
    char Validate(string text, int pos, char ch)
    {
        var taken = m_CharacterValidation switch
        {
            CharacterValidation.Integer or CharacterValidation.Decimal => ch switch
            {
                _ when pos == 0 && text.StartsWith('-') => false,
                '-' => pos == 0,
                '.' or ',' => m_CharacterValidation == CharacterValidation.Decimal && !text.AsSpan().ContainsAny('.', ','),
                _ => char.IsAsciiDigit(ch),
            },
            CharacterValidation.Alphanumeric => char.IsAsciiLetterOrDigit(ch),
            CharacterValidation.EmailAddress => ch switch
            {
                '@' => !text.Contains('@'),
                '.' => text == "" || At(pos) != '.' && At(pos + 1) != '.',
                _ => char.IsAsciiLetterOrDigit(ch) || EmailSpecialCharacters.Contains(ch),
            },
            CharacterValidation.Name when char.IsLetter(ch) => true,
            CharacterValidation.Name => ch switch
            {
                '\'' => !text.Contains('\'') && !BesideGap(),
                ' ' => pos > 0 && !BesideGap(),
                _ => false,
            },
            _ => true,
        };
        if (!taken) return '\0';
        if (m_CharacterValidation != CharacterValidation.Name || !char.IsLetter(ch)) return ch;

        // "mcDONALD o'Neil" becomes "Mcdonald O'Neil": a capital survives after an apostrophe.
        var begins = pos == 0 || text[pos - 1] == ' ';
        return char.IsLower(ch) && begins ? char.ToUpperInvariant(ch)
            : char.IsUpper(ch) && !begins && text[pos - 1] != '\'' ? char.ToLowerInvariant(ch)
            : ch;

        // At the end of the text, where Accept asks, this gives the last character, so "a." takes
        // no second dot. An empty text would make Clamp throw, so the '.' case tests for that
        // first.
        char At(int index) => text[Math.Clamp(index, 0, text.Length - 1)];

        bool BesideGap() => pos > 0 && text[pos - 1] is ' ' or '\'' || pos < text.Length && text[pos] is ' ' or '\'';
    }

    void UpdateLabel()
    {
        if (Node is not { Running: true }) return;

        textComponent.Text = m_InputType == InputType.Password ? new(asteriskChar, m_Text.Length) : m_Text;
        ShowPlaceholder();
    }

    void ShowPlaceholder()
    {
        // What is being composed is not yet in m_Text, so the keyboard is asked as well.
        if (placeholder != null) placeholder.Enabled = m_Text == "" && m_Keyboard is not { Composes: true };
    }

    void SendOnValueChanged()
    {
        onValueChanged.Raise(m_Text);
        // The limit goes out without the buffer, so the length may exceed it.
        onChangedCharacter.Raise((textLengthOnDisplay, characterLimit));
    }
}
