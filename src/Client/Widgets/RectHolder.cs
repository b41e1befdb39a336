namespace Varnel.Ostrel;

/// <summary>An area in the world that can be tapped through a camera. It grows with its node.</summary>
public sealed class RectHolder : Component
{
    [FromTemplate] Vector2 size;
    [FromTemplate] Vector2 offset;

    public Vector3 Size => new Vector3(size, 0) * Node.WorldScale;
    public Vector3 Offset => new Vector3(offset, 0) * Node.WorldScale;

    public bool IsHit(Camera? camera, Vector2 screenPoint)
    {
        if (camera.Live() is not { } eye) return false;

        var center = Node.WorldPosition + Offset;
        return Rect.Between(eye.ToScreen(center - Size / 2), eye.ToScreen(center + Size / 2)).Contains(screenPoint);
    }
}
