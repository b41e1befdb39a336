namespace Varnel.Ostrel.Billing;

using Varnel.Ostrel.Avatar;

/// <summary>A presentation in which the player's avatars act in a garden at night. Its opener owns their renderer and closes it.</summary>
public abstract class AvatarShowLayer : AbstractSubLayer
{
    [FromTemplate] Picture rawImage = null!;
    [FromTemplate] Color curtainColor;

    /// <summary>The garden. It comes with the avatars.</summary>
    [FromTemplate] Node stage = null!;

    /// <summary>Below the avatars' places.</summary>
    [FromTemplate] protected Node shadows = null!;

    public override bool UseCurtain => true;
    public override Color CurtainColor => curtainColor;
    public Vector2 RenderTextureSize => new((int)SelfTransform.Rect.Width, Screen.Height);

    protected static AvatarLayout[] FacingEachOther(float x, float y, float scale) =>
    [
        new(active: true, new(-x, y), scale, AvorinDef.Direction.RIGHT_DOWN),
        new(active: true, new(x, y), scale, AvorinDef.Direction.LEFT_DOWN),
    ];

    protected void ShowAvatars(AvorinRawRenderer renderer)
    {
        Gone.ThrowIfCancellationRequested();
        rawImage.Source = renderer.Texture;
        rawImage.Node.Active = stage.Active = true;
    }

    /// <summary>Stops showing the avatars at last, so that their renderer can go.</summary>
    protected override async Task OnClose(bool force)
    {
        await base.OnClose(force);
        rawImage.Source = null;
    }
}
