namespace Varnel.Ostrel;

/// <summary>An area in the world that can be tapped through a camera. It grows with its node.</summary>
public sealed class RectHolder : Component, ITapArea
{
    [FromTemplate] Vector2 size;
    [FromTemplate] Vector2 offset;

    public Vector3 Size => new Vector3(size, 0) * Vector3.Abs(Node.WorldScale);
    public Vector3 Offset => new Vector3(offset, 0) * Node.WorldScale;

    public Rect TapArea => Rect.Between((Center - Size / 2).AsVector2(), (Center + Size / 2).AsVector2());

    Vector3 Center => Node.WorldPosition + Offset;

    public bool IsHit(Camera? camera, Vector2 screenPoint) =>
        camera.Live() is { } eye && Rect.Between(eye.ToScreen(Center - Size / 2), eye.ToScreen(Center + Size / 2)).Contains(screenPoint);
}
