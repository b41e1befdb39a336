namespace Varnel.Ostrel.Billing;

using Varnel.Ostrel.Avatar;

/// <summary>A presentation in which the player's avatars act over the dimmed page. Its opener owns their renderer and closes it.</summary>
public abstract class AvatarShowLayer : AbstractSubLayer
{
    static readonly Color Dim = Color.Black.Fade(0.7f);

    [FromTemplate] Picture rawImage = null!;

    public override Color CurtainColor => Dim;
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
        rawImage.Node.Active = true;
    }

    /// <summary>The avatars go first, so that their renderer can.</summary>
    protected override Task OnClose(bool force)
    {
        rawImage.Node.Active = false;
        rawImage.Source = null;
        return base.OnClose(force);
    }
}
