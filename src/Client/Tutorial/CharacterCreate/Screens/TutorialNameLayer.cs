/*
 * Switches between an input field and a ribbon with the finished name. Setup fills the field and
 * opens it for input, and the button hands the trimmed text to onEndEdit. The layer doesn't change
 * over by itself then: its owner calls DisplayMode, or InputMode to let the player type again.
 */
namespace Varnel.Ostrel.CharacterCreate;

/// <summary>Takes a name, and then shows it on a ribbon. Enter or the button hands it in; a click elsewhere doesn't.</summary>
[Screen(SubLayerType.TutorialName, LayerType.Back, LayerStyle.Fade)]
public sealed class TutorialNameLayer : AbstractSubLayer
{
    const double FadeTime = 0.15, SwellTime = 0.12;
    const float SwellScale = 1.08f;

    [FromTemplate] Group nameCanvasGroup = null!;
    [FromTemplate] Node nameBox = null!;
    [FromTemplate] Label nameText = null!;
    [FromTemplate] Q7InputField nameInputField = null!;
    [FromTemplate] Q7Button confirmButton = null!;

    Action<string> onEndEdit = static _ => { };

    public override bool IgnoreBack => true;

    string Entered => nameInputField.Text.Trim();

    /// <param name="onEndEdit">Gets the name without the spaces around it; never an empty one.</param>
    public void Setup(string placeholder, string defaultText, Action<string> onEndEdit)
    {
        this.onEndEdit = onEndEdit;
        nameInputField.Placeholder!.Get<Label>()!.Text = placeholder;
        nameInputField.Text = defaultText;
        // Brings the count and the button in line with the default text before the player types.
        ShowLength();
        InputMode();
        ActivateInputField();
    }

    public void InputMode()
    {
        nameBox.Active = false;
        // A fade left over from DisplayMode would go on hiding the field.
        Tween.Kill(nameCanvasGroup);
        nameCanvasGroup.Alpha = 1;
        nameCanvasGroup.Node.Active = true;
    }

    public void ActivateInputField() => nameInputField.Focus();

    public void DisplayMode()
    {
        nameText.Text = Entered;
        nameBox.Active = true;
        nameBox.Pulse(SwellScale, SwellTime);
        // The field is switched off once it is invisible, which also ends the refocusing set up in
        // OnCreate.
        nameCanvasGroup.TweenAlpha(0, FadeTime).OnStep(alpha => nameCanvasGroup.Node.Active = alpha > 0);
    }

    protected override void OnCreate()
    {
        nameInputField.RefuseEmoji();
        nameInputField.Changed.Subscribe(_ => ShowLength()).AddTo(this);
        // Leaving the field empty puts the focus back, but only while the input part is shown.
        nameInputField.Ended.Where(_ => Entered == "" && nameCanvasGroup.Node.Running).Subscribe(_ => ActivateInputField()).AddTo(this);
        confirmButton.Clicked.Subscribe(_ => onEndEdit(Entered)).AddTo(this);
    }

    void ShowLength()
    {
        // The count includes outer spaces, but the button goes by the trimmed text: two spaces
        // count as 2 and leave it disabled, so onEndEdit gets no empty name.
        nameInputField.Node.Find("count")!.Get<Label>()!.Text = $"{nameInputField.Text.Length}/{nameInputField.Limit}";
        confirmButton.Interactable = Entered != "";
    }
}
