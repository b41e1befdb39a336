namespace Varnel.Ostrel.Friends;

/// <summary>Its icon and words are white while it can be tapped, and grey otherwise.</summary>
public sealed class YellButton : Q7Button
{
    [FromTemplate] Image? icon;
    [FromTemplate] Label? text;
    [FromTemplate] Color iconOff, textOff;

    protected override void ShowState()
    {
        base.ShowState();
        icon?.Color = Interactable ? Color.White : iconOff;
        text?.Color = Interactable ? Color.White : textOff;
    }
}
