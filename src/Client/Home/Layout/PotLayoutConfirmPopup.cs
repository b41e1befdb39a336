namespace Varnel.Ostrel.Home;

/// <summary>Asks whether to save the room before leaving. Only its buttons close it.</summary>
[Screen(SubLayerType.PotLayoutConfirm, LayerType.Middle, LayerStyle.Popup)]
public sealed class PotLayoutConfirmPopup : AbstractSubLayer
{
    [FromTemplate] Q7Button yesButton = null!;
    [FromTemplate] Q7Button noButton = null!;
    [FromTemplate] Q7Button cancelButton = null!;

    Action<bool>? onSelect;

    /// <param name="onSelect">Hears whether to save. It isn't called if the player stays.</param>
    public void Setup(Action<bool> onSelect) => this.onSelect = onSelect;

    protected override void OnCreate()
    {
        yesButton.Clicked.Subscribe(_ => Select(save: true)).AddTo(this);
        noButton.Clicked.Subscribe(_ => Select(save: false)).AddTo(this);
        cancelButton.Clicked.Subscribe(_ => Close()).AddTo(this);
    }

    protected override void OnBack(BackReason reason) { }

    void Select(bool save)
    {
        onSelect?.Invoke(save);
        Close();
    }
}
