namespace Varnel.Ostrel.Settings;

/// <summary>Shows the code by which others find the player, and copies it.</summary>
[Screen(SubLayerType.MyCodeLayer, LayerType.Front, LayerStyle.Sheet)]
public sealed class MyCodeLayer : AbstractSubLayer
{
    [FromTemplate] Label mycodeText = null!;
    [FromTemplate] Q7Button copyButton = null!;

    Action<ToastType, string>? addToast;

    public void Setup(string mycode, Action<ToastType, string> addToast)
    {
        this.addToast = addToast;
        mycodeText.Text = mycode;
        copyButton.Interactable = mycode != "";
    }

    protected override Task OnOpen()
    {
        copyButton.Clicked.Subscribe(_ => CopyToClipboard()).AddTo(this);
        return base.OnOpen();
    }

    void CopyToClipboard()
    {
        Clipboard.Text = mycodeText.Text;
        addToast?.Invoke(ToastType.Check, "コピーしました");
    }
}
