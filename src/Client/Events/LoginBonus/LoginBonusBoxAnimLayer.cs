namespace Varnel.Ostrel.Events;

/// <summary>The gift box that comes instead of the stamp once a monthly board is complete.</summary>
[Screen(SubLayerType.LoginBonusBoxAnimLayer, LayerType.Middle)]
public sealed class LoginBonusBoxAnimLayer : AbstractSubLayer
{
    [FromTemplate] Animator boxAnimator = null!;

    /// <summary>Closes the screen at its end. True if the back key has cut it short.</summary>
    public async Task<bool> PlayAsync()
    {
        PlaySe(SeType.LoginBonus.ToName());
        await Wait.Until(() => IsClosing || this.Live() == null || boxAnimator.Now().Progress >= 1);
        if (IsClosing || this.Live() == null) return true;

        Close();
        return false;
    }

    protected override async Task OnClose(bool force)
    {
        if (!force) await CanvasGroup!.GiveWay();
        await base.OnClose(force);
    }
}
