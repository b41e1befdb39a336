namespace Varnel.Ostrel.Noteboard;

using Varnel.Ostrel.Proto;

/// <summary>A text field with its counter, its underline and, where it takes inline icons, the stamps to put in.</summary>
public sealed class PeloraNoteInput : Component
{
    [FromTemplate] NativeInputField input = null!;
    [FromTemplate] Label placeholder = null!;
    [FromTemplate] Label? counter = null;
    [FromTemplate] Image underLine = null!;
    [FromTemplate] PeloraNoteReactionSelectorLayout? reactionSelectorLayout = null;

    /// <summary>Adorns the field while it is empty.</summary>
    [FromTemplate] Node? doodle = null;

    /// <summary>Says the limit, "{0}", in place of the count while the field is empty; the placeholder is then the template's.</summary>
    [FromTemplate] string emptyCounter = "";

    /// <summary>Not blank, and within the limit.</summary>
    public bool IsValid => !string.IsNullOrWhiteSpace(input.text) && input.IsValidCharacterLimit();

    /// <summary>Keeps field and text in step from now on.</summary>
    /// <param name="limit">In place of the template's.</param>
    public void Bind(ReactiveProperty<string> text, int? limit = null)
    {
        input.characterLimit = limit ?? input.characterLimit;
        if (emptyCounter == "") placeholder.Text = $"{input.characterLimit}文字まで";
        input.onValueChanged.Subscribe(typed => text.Value = typed).AddTo(this);
        underLine.Follow(input.onSelected);
        text.Subscribe(Show).AddTo(this);

        // The field may have cut what it was given.
        text.Value = input.text;
        reactionSelectorLayout?.UpdateMyReaction(ReactionType.NoneReaction);
        reactionSelectorLayout?.Refresh(isTutorial: false, PeloraNoteDefine.ReactionTypes);
        reactionSelectorLayout?.ReactionSubject.Subscribe(InsertStamp).AddTo(this);
    }

    public void Focus() => input.ActivateInputField();

    void Show(string text)
    {
        // A text that wasn't typed leaves the caret at its end.
        if (input.text != text)
        {
            input.text = text;
            input.InsertText("", input.text.Length);
        }
        doodle?.Active = input.text == "";
        counter?.Text = input.text == "" && emptyCounter != "" && input.characterLimit > 0
            ? string.Format(emptyCounter, input.characterLimit)
            : InputDataSet.FormatCount(input.textLengthOnDisplay, input.characterLimit);
    }

    void InsertStamp(ReactionType stamp)
    {
        input.InsertText(PeloraNoteUtility.GetInlineIconTagText(stamp), input.OnChangedCaretPosition.CurrentValue);
        input.Resume();
    }
}
