/*
 * Builds tweens for nodes, boxes, cameras, drawables, groups and images. Each method passes its
 * target as the owner, with a function that reads the present value, one that writes it and one
 * that mixes two values. The reader runs only when the tween begins, so apart from TweenPath
 * nothing is read from the target at the call.
 */
namespace Engine;

/// <summary>Tweens of what objects have. Each begins with the value that it then finds.</summary>
public static class Tweening
{
    public static Tween<Vector3> TweenPosition(this Node node, Vector3 to, double seconds) =>
        new(node, () => node.Position, to, seconds, at => node.Position = at, Mixing.Vector);

    public static Tween<Vector3> TweenScale(this Node node, Vector3 to, double seconds) =>
        new(node, () => node.Scale, to, seconds, scale => node.Scale = scale, Mixing.Vector);

    public static Tween<Vector3> TweenAngles(this Node node, Vector3 to, double seconds) =>
        new(node, () => node.Angles, to, seconds, angles => node.Angles = angles, Mixing.Angles);

    /// <summary>Runs at even speed along a smooth curve from the present place through all points. Keeps its depth.</summary>
    public static Tween<Vector3> TweenPath(this Node node, IReadOnlyList<Vector3> points, double seconds)
    {
        // Taken at this call, not when the tween begins, and given to every point.
        var z = node.Position.Z;
        var path = new SmoothPath([.. points.Select(point => point with { Z = z })]);
        // The mix ignores both ends: the reader hands the node's place to the path at the
        // beginning, and afterwards the share alone decides. Linear replaces the default OutQuad,
        // which would make the speed uneven. If the path has no End, the target is the node's
        // position at this call.
        return new Tween<Vector3>(node, () => path.Begin(node.Position), path.End ?? node.Position, seconds, at => node.Position = at,
            (_, _, share) => path.At(share)).Ease(Ease.Linear);
    }

    public static Tween<Vector2> TweenShift(this Box box, Vector2 to, double seconds) =>
        new(box, () => box.Shift, to, seconds, shift => box.Shift = shift, Mixing.Vector);

    /// <summary>
    /// Puts X into the shift as it is at that moment, so TweenShiftY can run on the same box
    /// without either undoing the other.
    /// </summary>
    public static Tween<float> TweenShiftX(this Box box, float to, double seconds) =>
        new(box, () => box.Shift.X, to, seconds, x => box.Shift = box.Shift with { X = x }, Mixing.Number);

    public static Tween<float> TweenShiftY(this Box box, float to, double seconds) =>
        new(box, () => box.Shift.Y, to, seconds, y => box.Shift = box.Shift with { Y = y }, Mixing.Number);

    public static Tween<Vector2> TweenGrow(this Box box, Vector2 to, double seconds) =>
        new(box, () => box.Grow, to, seconds, grow => box.Grow = grow, Mixing.Vector);

    public static Tween<float> TweenSize(this Camera camera, float to, double seconds) =>
        new(camera, () => camera.Size, to, seconds, size => camera.Size = size, Mixing.Number);

    public static Tween<Color> TweenColor(this Drawable drawable, Color to, double seconds) =>
        new(drawable, () => drawable.Color, to, seconds, color => drawable.Color = color, Mixing.Color);

    /// <summary>
    /// Fades the colour found at each step, not one captured at the start, so a colour set
    /// meanwhile isn't overwritten by an old one.
    /// </summary>
    public static Tween<float> TweenAlpha(this Drawable drawable, float to, double seconds) =>
        new(drawable, () => drawable.Color.A, to, seconds, alpha => drawable.Color = drawable.Color.Fade(alpha), Mixing.Number);

    public static Tween<float> TweenAlpha(this Group group, float to, double seconds) =>
        new(group, () => group.Alpha, to, seconds, alpha => group.Alpha = alpha, Mixing.Number);

    public static Tween<float> TweenFill(this Image image, float to, double seconds) =>
        new(image, () => image.Amount, to, seconds, amount => image.Amount = amount, Mixing.Number);
}
