/*
 * Passes the taps on its two buttons out as observables; whoever opens the page does the work and
 * closes it.
 */
namespace Varnel.Ostrel.Memories;

/// <summary>Offers to save or share the shot.</summary>
[Screen(SubLayerType.PhotoBoothConfirmLayer, LayerType.Front, LayerStyle.Page)]
public sealed class PhotoBoothConfirmLayer : AbstractSubLayer
{
    [FromTemplate] Q7Button saveBtn = null!, shareBtn = null!;

    public Observable<Unit> SaveObservable => saveBtn.Clicked;
    public Observable<Unit> ShareObservable => shareBtn.Clicked;
}
