namespace Corvel.UI;

/// <summary>
/// A field whose text may run a little over its limit, so that screens can show by how much, and may hold icons, which count as one
/// character. The phone's keyboard does the editing; the field takes over what it accepts.
/// </summary>
public sealed partial class NativeInputField : TextField
{
    [FromTemplate] string m_Text = "";
    ContentType m_ContentType;
    LineType m_LineType;
    InputType m_InputType;
    InputKind m_KeyboardType;
    CharacterValidation m_CharacterValidation;

    public enum ContentType
    {
        Standard, Autocorrected, IntegerNumber, DecimalNumber, Alphanumeric, Name, EmailAddress, Password, Pin, Custom,
    }

    public enum InputType { Standard, AutoCorrect, Password }

    public enum CharacterValidation { None, Integer, Decimal, Alphanumeric, Name, EmailAddress }

    public enum LineType { SingleLine, MultiLineSubmit, MultiLineNewline }

    [FromTemplate] public NativeText textComponent { get; set; } = null!;

    /// <summary>Seen while the field is empty.</summary>
    [FromTemplate] public Drawable? placeholder { get; set; }

    /// <summary>
    /// Sets line type, input type, keyboard and validation together. Changing one of them alone makes it <see cref="ContentType.Custom"/>.
    /// </summary>
    [FromTemplate]
    public ContentType contentType
    {
        get => m_ContentType;
        set
        {
            m_ContentType = value;
            EnforceContentType();
        }
    }

    [FromTemplate]
    public LineType lineType
    {
        get => m_LineType;
        set
        {
            if (m_LineType == value) return;

            m_LineType = value;
            if (m_ContentType is not (ContentType.Standard or ContentType.Autocorrected)) m_ContentType = ContentType.Custom;
            EnforceTextHOverflow();
        }
    }

    [FromTemplate] public InputType inputType { get => m_InputType; set => SetAlone(ref m_InputType, value); }
    [FromTemplate] public InputKind keyboardType { get => m_KeyboardType; set => SetAlone(ref m_KeyboardType, value); }

    [FromTemplate]
    public CharacterValidation characterValidation { get => m_CharacterValidation; set => SetAlone(ref m_CharacterValidation, value); }

    /// <summary>What a password shows.</summary>
    [FromTemplate]
    public char asteriskChar
    {
        get;
        set
        {
            field = value;
            UpdateLabel();
        }
    } = '*';

    /// <summary>In characters as displayed; 0 is no limit.</summary>
    [FromTemplate] public int characterLimit { get; set => field = Math.Max(0, value); }

    /// <summary>How far the text may run over its limit.</summary>
    [FromTemplate] public int characterLimitBuffer { get; set => field = Math.Max(0, value); }

    /// <summary>For fields that take new lines; 0 is no limit.</summary>
    [FromTemplate] public int lineLimit { get; set => field = Math.Max(0, value); } = 30;

    [FromTemplate] public bool readOnly { get; set; }

    /// <summary>Escape only ends the edit. For long texts, which it would otherwise throw away.</summary>
    [FromTemplate] public bool keepsCanceledText { get; set; }

    /// <summary>The text may hold icon tags.</summary>
    [FromTemplate] public bool enableInlineIcon { get; set; }

    /// <summary>
    /// In place of the built-in validation: gets the text so far, the position and a character, and gives the one to take, or '\0'.
    /// </summary>
    public Func<string, int, char, char>? onValidateInput { get; set; }

    public Signal<string> onValueChanged { get; } = new();
    public Signal<string> onEndEdit { get; } = new();
    public Signal<bool> onSelected { get; } = new();

    /// <summary>The length as displayed and the limit, after each change.</summary>
    public Signal<(int Length, int Limit)> onChangedCharacter { get; } = new();

    public bool multiLine => m_LineType != LineType.SingleLine;

    public string text { get => m_Text; set => SetText(value, true); }

    public int textLengthOnDisplay => LengthOnDisplay(m_Text);

    public bool IsValidCharacterLimit() => textLengthOnDisplay <= characterLimit;

    // After the frame's updates, before the texts.
    public override int LateOrder => 20;

    protected override void OnCreate() => CreateScroll();

    protected override void OnEnable()
    {
        m_Text ??= "";
        textComponent.SetEnableInlineIcon(enableInlineIcon);
        EnforceTextHOverflow();
        UpdateLabel();
    }

    protected override void OnDisable() => OnDeselect();

    void SetAlone<T>(ref T setting, T value) where T : struct
    {
        if (EqualityComparer<T>.Default.Equals(setting, value)) return;

        setting = value;
        m_ContentType = ContentType.Custom;
    }

    void EnforceContentType()
    {
        if (m_ContentType == ContentType.Custom) return;

        if (m_ContentType is not (ContentType.Standard or ContentType.Autocorrected)) m_LineType = LineType.SingleLine;
        (m_InputType, m_KeyboardType, m_CharacterValidation) = m_ContentType switch
        {
            ContentType.Autocorrected => (InputType.AutoCorrect, InputKind.Text, CharacterValidation.None),
            ContentType.IntegerNumber => (InputType.Standard, InputKind.Number, CharacterValidation.Integer),
            ContentType.DecimalNumber => (InputType.Standard, InputKind.Number, CharacterValidation.Decimal),
            ContentType.Alphanumeric => (InputType.Standard, InputKind.Ascii, CharacterValidation.Alphanumeric),
            ContentType.Name => (InputType.Standard, InputKind.Text, CharacterValidation.Name),
            ContentType.EmailAddress => (InputType.Standard, InputKind.Email, CharacterValidation.EmailAddress),
            ContentType.Password => (InputType.Password, InputKind.Text, CharacterValidation.None),
            ContentType.Pin => (InputType.Password, InputKind.Number, CharacterValidation.Integer),
            _ => (InputType.Standard, InputKind.Text, CharacterValidation.None),
        };
        EnforceTextHOverflow();
    }

    void EnforceTextHOverflow()
    {
        if (textComponent != null) textComponent.Wrap = multiLine;
    }
}
