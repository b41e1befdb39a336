/*
 * Lets the player choose between the store and going back, and reports it through the callback
 * from Setup: true for confirm, false for close. Both buttons end in Select, which answers before
 * it closes the layer. The back key is ignored, so it gives no answer.
 */
namespace Varnel.Ostrel;

/// <summary>The program is too old for the server: to the store, or back.</summary>
[Screen(SubLayerType.UpdateConfirm, LayerType.System, LayerStyle.Popup)]
public sealed class UpdateConfirmLayer : AbstractSubLayer
{
    [FromTemplate] Q7Button closeButton = null!;
    [FromTemplate] Q7Button confirmButton = null!;

    Action<bool> onSelect = static _ => { };

    public void Setup(Action<bool> onSelect) => this.onSelect = onSelect;

    public void Select(bool flag)
    {
        onSelect(flag);
        Close();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        closeButton.Clicked.Subscribe(_ => Select(false)).AddTo(this);
        confirmButton.Clicked.Subscribe(_ => Select(true)).AddTo(this);
    }

    protected override void OnBack(BackReason reason) { }
}
