namespace Varnel.Ostrel;

/// <summary>An area in the world that can be tapped through a camera.</summary>
public sealed class RectHolder : Component
{
    [FromTemplate] Vector3 size;
    [FromTemplate] Vector3 offset;

    public bool IsHit(Camera? camera, Vector2 screenPoint)
    {
        if (camera.Live() == null) return false;

        var middle = Node.WorldPosition + offset;
        Vector2 a = camera!.ToScreen(middle - size / 2), b = camera.ToScreen(middle + size / 2);
        return Rect.Between(Vector2.Min(a, b), Vector2.Max(a, b)).Contains(screenPoint);
    }
}
