namespace Varnel.Ostrel.Dressup;

/// <summary>The whole book with check boxes, for choosing a group's members. Its owner closes it.</summary>
[Screen(SubLayerType.DressupCoordGroupEdit, LayerType.Middle, LayerStyle.Page)]
public sealed class DressupCoordGroupEditLayer : AbstractCoordCloset
{
    [FromTemplate] Q7Button backButton = null!, confirmButton = null!;

    readonly Signal<Unit> backPressed = new();

    public Observable<Unit> Confirmed => confirmButton.Clicked;
    public Observable<Unit> CloseRequested => backButton.Clicked.Merge(backPressed);

    public bool CanConfirm { set => confirmButton.Interactable = value; }
    public override bool IgnoreBack => false;

    protected override void OnBack(BackReason reason)
    {
        if (IsStill) backPressed.Raise(Unit.Default);
    }
}
