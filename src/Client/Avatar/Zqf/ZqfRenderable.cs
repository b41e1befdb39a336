namespace Varnel.Ostrel.Avatar.Zqf;

using static ZqfObjectDef;

/// <summary>An item that a key frame places: a shape or an instance.</summary>
public abstract class ZqfRenderable
{
    Vector2 transPoint;
    bool hasTransPoint;

    public string Name { get; private protected set; } = "";
    public Vector2 Position { get; private set; }
    public Vector2 Scale { get; private set; } = Vector2.One;

    /// <summary>Degrees, clockwise. Equal angles make a rotation.</summary>
    public Vector2 Skew { get; private set; }
    public Rect Rect { get; private set; }

    // Files carry these three, but drawing goes by position, scale and skew.
    public float Rotation { get; private set; }
    public Matrix3x2 RecordedMatrix { get; private set; } = Matrix3x2.Identity;
    public ushort Depth { get; private set; }

    /// <summary>The clips nested in it.</summary>
    internal abstract IEnumerable<ZqfMovieClip> Clips { get; }

    internal abstract void MeshBuild(ZqfObjMovieClip player);

    /// <param name="next">Its counterpart in the next key frame, if it tweens there; <paramref name="t"/> says how far.</param>
    internal abstract void Update(in ZqfPlacement above, ZqfRenderable? next = null, float t = 0);

    private protected Matrix3x2 MatrixTowards(ZqfRenderable? next, float t)
    {
        var own = Compose(Position, Scale, Skew);
        if (next == null) return own;

        var scale = Vector2.Lerp(Scale, next.Scale, t);
        var skew = new Vector2(LerpAngle(Skew.X, next.Skew.X, t), LerpAngle(Skew.Y, next.Skew.Y, t));
        if (!hasTransPoint || !Matrix3x2.Invert(Compose(default, Scale, Skew), out var undo))
            return Compose(Vector2.Lerp(Position, next.Position, t), scale, skew);

        return own * Matrix3x2.CreateTranslation(-transPoint) * undo * Compose(Vector2.Lerp(transPoint, next.transPoint, t), scale, skew);
    }

    /// <summary>The tags that shapes and instances share. Unknown ones carry nothing.</summary>
    private protected void ReadPlaceTag(TAG_TYPES tag, ZqfObjectReader file)
    {
        switch (tag)
        {
            case TAG_TYPES.TAG_POSITION: Position = file.ReadPoint(); break;
            case TAG_TYPES.TAG_SCALE: Scale = file.Read<Vector2>(); break;
            case TAG_TYPES.TAG_SKEW: Skew = file.Read<Vector2>(); break;
            case TAG_TYPES.TAG_ROTATION: Rotation = file.Read<float>(); break;
            case TAG_TYPES.TAG_MATRIX: RecordedMatrix = file.Read<Matrix3x2>(); break;
            case TAG_TYPES.TAG_DEPTH: Depth = file.Read<ushort>(); break;
            case TAG_TYPES.TAG_RECT:
                var rect = file.Read<Rect>();
                Rect = rect with { Y = -rect.Y - rect.Height };
                break;
            case TAG_TYPES.TAG_TRANSFORM:
                var point = file.ReadPoint();
                if (file.Version < TRANSFORM_POINT_VERSION) break;

                hasTransPoint = true;
                transPoint = Math.Abs(point.X) < 1 && Math.Abs(point.Y) < 1 ? Position : point;
                break;
        }
    }

    static Matrix3x2 Compose(Vector2 position, Vector2 scale, Vector2 skew)
    {
        var (sinX, cosX) = MathF.SinCos(float.DegreesToRadians(skew.X));
        var (sinY, cosY) = MathF.SinCos(float.DegreesToRadians(skew.Y));
        return new(scale.X * cosY, -scale.X * sinY, scale.Y * sinX, scale.Y * cosX, position.X, position.Y);
    }

    /// <summary>From 170° to -170° the way leads over 180°.</summary>
    static float LerpAngle(float from, float to, float t) => Math.Abs(from - to) < 180
        ? float.Lerp(from, to, t)
        : float.Lerp(from < 0 ? from + 360 : from, to < 0 ? to + 360 : to, t);
}
