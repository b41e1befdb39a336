namespace Varnel.Ostrel;

/// <summary>Stays behind a row of presentations, between which the bright page would flash up.</summary>
[Screen(SubLayerType.Curtain, LayerType.Back)]
public sealed class NightLayer : AbstractSubLayer
{
    public override bool IgnoreBack => true;

    public void FadeIn()
    {
        Alpha = 0;
        _ = CanvasGroup!.TweenAlpha(1, InTransitionDuration);
    }

    protected override async Task OnClose(bool force)
    {
        if (!force) await CanvasGroup!.GiveWay();
        await base.OnClose(force);
    }
}
