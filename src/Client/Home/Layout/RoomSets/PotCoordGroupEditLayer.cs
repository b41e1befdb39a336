namespace Varnel.Ostrel.Home;

/// <summary>Lets the player tick the room sets that belong to a group.</summary>
[Screen(SubLayerType.PotCoordGroupEdit, LayerType.Middle, LayerStyle.Page)]
public sealed class PotCoordGroupEditLayer : AbstractSubLayer
{
    [FromTemplate] Q7Button closeButton = null!;
    [FromTemplate] Q7Button confirmButton = null!;
    [FromTemplate] PotLayoutCoordLayout layout = null!;

    public Signal<string> Selected { get; } = new();
    public Observable<Unit> Confirmed => confirmButton.Clicked;

    /// <summary>The close button or the back key. The screen stays until its owner closes it.</summary>
    public Signal<Unit> CloseRequested { get; } = new();

    public void Show(IReadOnlyList<CoordDisplayItem> sets, bool canConfirm)
    {
        layout.UpdateSource(sets);
        confirmButton.Interactable = canConfirm;
    }

    protected override Task OnOpen()
    {
        layout.Setup(Selected.Raise);
        closeButton.Clicked.Subscribe(CloseRequested.Raise).AddTo(this);
        return base.OnOpen();
    }

    protected override void OnBack(BackReason reason)
    {
        if (IsStill) CloseRequested.Raise(Unit.Default);
    }
}
