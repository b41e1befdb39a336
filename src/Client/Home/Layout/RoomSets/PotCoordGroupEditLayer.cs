/*
 * Shows the entries it is given and passes ticks, confirmation and back presses on as signals. It
 * keeps no selection of its own, so a tick shows only after Show is called with new entries.
 */
namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Dressup;

/// <summary>Lets the player tick the room sets that belong to a group.</summary>
[Screen(SubLayerType.PotCoordGroupEdit, LayerType.Middle)]
public sealed class PotCoordGroupEditLayer : AbstractSubLayer, ICoordGroupEditLayer
{
    [FromTemplate] Q7Button confirmButton = null!;
    [FromTemplate] PotLayoutCoordLayout layout = null!;

    readonly Signal<Unit> backPressed = new();

    public Signal<string> Selected { get; } = new();
    public Observable<Unit> Confirmed => confirmButton.Clicked;
    public Observable<Unit> CloseRequested => backPressed;

    public void Show(IReadOnlyList<DisplayCoordItem> entries, bool canConfirm)
    {
        layout.UpdateSource(entries);
        confirmButton.Interactable = canConfirm;
    }

    protected override Task OnOpen()
    {
        layout.Setup(Selected.Raise);
        return base.OnOpen();
    }

    protected override void OnBack(BackReason reason)
    {
        // Back only asks to be closed, and the listener of CloseRequested decides. A press while
        // the layer isn't still is dropped.
        if (IsStill) backPressed.Raise(Unit.Default);
    }
}
