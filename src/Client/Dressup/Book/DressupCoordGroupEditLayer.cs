/*
 * Draws the check-box list it is handed and reports confirmation and back requests to its owner,
 * without saving or closing anything itself.
 */
namespace Varnel.Ostrel.Dressup;

/// <summary>Lets the player tick the outfits that belong to a group.</summary>
[Screen(SubLayerType.DressupCoordGroupEdit, LayerType.Middle, LayerStyle.Page)]
public sealed class DressupCoordGroupEditLayer : AbstractCoordCloset, ICoordGroupEditLayer
{
    [FromTemplate] Q7Button confirmButton = null!;

    readonly Signal<Unit> backPressed = new();

    public Observable<Unit> Confirmed => confirmButton.Clicked;
    public Observable<Unit> CloseRequested => backPressed;

    public override bool IgnoreBack => false;

    public void Show(IReadOnlyList<DisplayCoordItem> entries, bool canConfirm)
    {
        // Direction 0 refills the present grid; a grid is created only when there is none yet.
        UpdateList(entries, direction: 0, scrollPositionY: 0);
        confirmButton.Interactable = canConfirm;
    }

    protected override void OnBack(BackReason reason)
    {
        // A back press while IsStill is false is dropped, not kept for later.
        if (IsStill) backPressed.Raise(Unit.Default);
    }
}
