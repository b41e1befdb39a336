/*
 * Runs an edit from opening the phone's keyboard to committing or cancelling it. Requests only set
 * m_ShouldActivateNextUpdate; OnLate then opens the keyboard and in later frames polls it through
 * Follow, which copies text and selection into the field. Once the keyboard is no longer visible,
 * OnLate calls OnDeselect, which takes the last text, reads whether the edit was cancelled and
 * lets DeactivateInputField finish. m_OriginalText, set at opening, is what a cancelled edit goes
 * back to.
 */
namespace Corvel.UI;

partial class NativeInputField
{
    Keyboard? m_Keyboard;
    string m_OriginalText = "";
    bool m_ShouldActivateNextUpdate, resumes, selected;

    public bool isFocused { get; private set; }
    public bool isActiveKeyboard => m_Keyboard is { Status: KeyboardStatus.Visible };

    /// <summary>The last edit ended without taking what was typed.</summary>
    public bool wasCanceled { get; private set; }

    /// <summary>Opens the keyboard after this frame's updates.</summary>
    public void ActivateInputField()
    {
        if (!Node.Running || !Interactable) return;

        if (isFocused && m_Keyboard is { Active: false } hidden)
        {
            hidden.Active = true;
            hidden.Text = m_Text;
        }
        m_ShouldActivateNextUpdate = true;
    }

    /// <summary>Opens the keyboard again with the caret where it stood, as after a tap on a button that belongs to the field.</summary>
    public void Resume()
    {
        resumes = !isFocused;
        ActivateInputField();
    }

    public void DeactivateInputField()
    {
        if (!isFocused) return;

        isFocused = false;
        if (m_Keyboard != null) m_Keyboard.Active = false;
        // Cleared before SetText, which would otherwise write the restored text into the closing
        // keyboard.
        m_Keyboard = null;
        if (wasCanceled && !keepsCanceledText) SetText(m_OriginalText, true);
        UpdateLabel();
        if (m_Text != shown) UpdateScrollPosition(m_Text, caret.Value);
        onEndEdit.Raise(m_Text);
    }

    public override void Focus() => ActivateInputField();

    public override void OnClick(Touch touch) => ActivateInputField();

    public override void OnDeselect()
    {
        if (isFocused && m_Keyboard is { } keyboard)
        {
            // Closing commits what is being composed.
            keyboard.Active = false;
            Follow(keyboard);
            // Read after the last Follow and before DeactivateInputField, which uses it to choose
            // between the typed text and m_OriginalText.
            wasCanceled = keyboard.Status == KeyboardStatus.Canceled;
        }
        DeactivateInputField();
        if (!selected) return;

        selected = false;
        onSelected.Raise(false);
    }

    protected override void OnLate()
    {
        if (m_ShouldActivateNextUpdate)
        {
            m_ShouldActivateNextUpdate = false;
            if (!isFocused)
            {
                ActivateInputFieldInternal();
                return;
            }
        }
        if (!isFocused) return;

        if (m_Keyboard is not { Status: KeyboardStatus.Visible } keyboard)
        {
            OnDeselect();
            return;
        }
        Follow(keyboard);
        ShowPlaceholder();
        UpdateScrollPosition(keyboard.Shown, keyboard.ShownCaret);
    }

    void ActivateInputFieldInternal()
    {
        Select();
        var takesNewLines = m_LineType == LineType.MultiLineNewline;
        m_Keyboard = Keyboard.Open(m_Text, m_KeyboardType, takesNewLines, m_InputType == InputType.Password, textComponent.Box);
        // Has to precede the read-back below, which overwrites the caret with the keyboard's
        // selection.
        if (resumes) m_Keyboard.Selection = (caret.Value, 0);
        resumes = false;
        UpdateCaretFromMobileKeyboard(m_Keyboard);
        isFocused = true;
        m_OriginalText = m_Text;
        wasCanceled = false;
        UpdateLabel();
        // DeactivateInputField alone leaves selected true, so opening again after it raises no
        // second signal.
        if (selected) return;

        selected = true;
        onSelected.Raise(true);
    }

    /// <summary>Takes over what was typed and gives back what had to be changed.</summary>
    void Follow(Keyboard keyboard)
    {
        // Puts the old text back, so that only the caret follows the keyboard.
        if (readOnly) keyboard.Text = m_Text;
        if (keyboard.Text == m_Text)
        {
            UpdateCaretFromMobileKeyboard(keyboard);
            return;
        }

        // What is too much goes from where it was typed, not from the end.
        var typed = keyboard.Text;
        // With a limit of 5 and no buffer, typing X into "abcde" after "ab" gives before "abX" and
        // after "cde". Beside "cde" there is room for 2, so X goes and "abcde" stays.
        var before = Validated(typed[..keyboard.ChangedTo]);
        var after = Validated(typed)[before.Length..];
        keyboard.Text = m_Text = TrimText(TrimText(before, after) + after);
        UpdateCaretFromMobileKeyboard(keyboard);
        UpdateLabel();
        SendOnValueChanged();
    }

    void UpdateCaretFromMobileKeyboard(Keyboard keyboard) =>
        Select(keyboard.Selection.Start, keyboard.Selection.Start + keyboard.Selection.Length);
}
