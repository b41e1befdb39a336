namespace Varnel.Ostrel.Settings;

/// <summary>Explains why notifications are worth allowing. Only its button closes it.</summary>
[Screen(SubLayerType.NotificationRequestPopup, LayerType.Front, LayerStyle.Popup)]
public sealed class NotificationRequestPopup : AbstractSubLayer
{
    [FromTemplate] Q7Button checkButton = null!;

    protected override void OnCreate() => checkButton.Clicked.Subscribe(_ => Close()).AddTo(this);

    protected override void OnBack(BackReason reason) { }
}
