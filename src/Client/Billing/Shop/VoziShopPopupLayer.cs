/*
 * Shows either one plain message or a two-part error in the same popup. Both setups go through
 * Show, which writes all three labels and hides those with empty text, so a later setup fully
 * replaces an earlier one. OnOpen ties the button to Close, and the empty OnBack keeps the back
 * action from closing it.
 */
namespace Varnel.Ostrel.Billing;

/// <summary>A message about a purchase. Only its button closes it.</summary>
[Screen(SubLayerType.VoziShopPopupLayer, LayerType.Front, LayerStyle.Popup)]
public sealed class VoziShopPopupLayer : AbstractSubLayer
{
    [FromTemplate] Label normalMessage = null!;
    [FromTemplate] Label errorMessage1 = null!;
    [FromTemplate] Label errorMessage2 = null!;
    [FromTemplate] Q7Button closeButton = null!;

    public void SetupNormal(string message) => Show(message, title: "", detail: "");

    public void SetupError(string message1, string message2) => Show(normal: "", message1, message2);

    protected override Task OnOpen()
    {
        closeButton.Clicked.Subscribe(_ => Close()).AddTo(this);
        return base.OnOpen();
    }

    protected override void OnBack(BackReason reason) { }

    void Show(string normal, string title, string detail)
    {
        foreach (var (label, text) in new[] { (normalMessage, normal), (errorMessage1, title), (errorMessage2, detail) })
        {
            label.Text = text;
            label.Node.Active = text != "";
        }
    }
}
