namespace Varnel.Ostrel;

/// <summary>Asks for a confirmation from below. Whoever asks closes it.</summary>
[Screen(LayerStyle.Sheet)]
public class ConfirmBottomLayer : AbstractSubLayer
{
    [FromTemplate] Q7Button okButton = null!;

    Action? onOk;

    protected Q7Button OkButton => okButton;

    public void Setup(Action? onOk) => this.onOk = onOk;

    protected override Task OnOpen()
    {
        okButton.Clicked.Subscribe(_ => onOk?.Invoke()).AddTo(this);
        return base.OnOpen();
    }
}
