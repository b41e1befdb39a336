namespace Varnel.Ostrel.Settings;

/// <summary>Shows the registered login id and offers to change the login.</summary>
[Screen(SubLayerType.AccountUpdate, LayerType.Front, LayerStyle.Sheet)]
public sealed class AccountUpdateLayer : AbstractSubLayer
{
    [FromTemplate] Q7Button updateButton = null!;
    [FromTemplate] Label idText = null!;

    Action<string>? onUpdate;

    public void Setup(string id, Action<string> onUpdate)
    {
        idText.Text = id;
        this.onUpdate = onUpdate;
    }

    protected override Task OnOpen()
    {
        updateButton.Clicked.Subscribe(_ => onUpdate?.Invoke(idText.Text)).AddTo(this);
        return base.OnOpen();
    }
}
