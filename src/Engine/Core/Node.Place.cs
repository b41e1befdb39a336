namespace Engine;

public partial class Node
{
    double x, y, z;
    Vector3 scale = Vector3.One, angles;
    Quaternion turn = Quaternion.Identity;
    Space world = Space.World;
    bool stale = true;

    [FromTemplate]
    public Vector3 Position
    {
        get
        {
            var (px, py, pz) = Local;
            return new((float)px, (float)py, (float)pz);
        }
        set => Local = (value.X, value.Y, value.Z);
    }

    [FromTemplate]
    public Vector3 Scale
    {
        get => scale;
        set
        {
            if (scale == value) return;

            scale = value;
            Moved();
        }
    }

    /// <summary>Degrees. Reads back what was written, as 0 to 360.</summary>
    [FromTemplate]
    public Vector3 Angles
    {
        get => angles;
        set
        {
            value = new(Around(value.X), Around(value.Y), Around(value.Z));
            if (angles == value) return;

            angles = value;
            const float radian = MathF.PI / 180;
            turn = value.X == 0 && value.Y == 0
                ? new(0, 0, MathF.Sin(value.Z * radian / 2), MathF.Cos(value.Z * radian / 2))
                : Quaternion.CreateFromYawPitchRoll(value.Y * radian, value.X * radian, value.Z * radian);
            Moved();
        }
    }

    public Quaternion Rotation
    {
        get => turn;
        set
        {
            Angles = AnglesOf(value);
            turn = value;
            Moved();
        }
    }

    public Vector3 WorldPosition
    {
        get
        {
            ref readonly var at = ref World;
            return new((float)at.X, (float)at.Y, (float)at.Z);
        }
        set => Local = Parent == null ? (value.X, value.Y, value.Z) : Parent.World.Undo(value.X, value.Y, value.Z);
    }

    /// <summary>The product of its own and its ancestors' scales, ignoring rotations.</summary>
    public Vector3 WorldScale
    {
        get => Parent == null ? scale : scale * Parent.WorldScale;
        set
        {
            var above = Parent?.WorldScale ?? Vector3.One;
            Scale = new(Part(value.X, above.X), Part(value.Y, above.Y), Part(value.Z, above.Z));
            static float Part(float wanted, float above) => above == 0 ? 0 : wanted / above;
        }
    }

    public Quaternion WorldRotation
    {
        get => Parent == null ? turn : Parent.WorldRotation * turn;
        set => Rotation = Parent == null ? value : Quaternion.Inverse(Parent.WorldRotation) * value;
    }

    public Vector3 ToWorld(Vector3 p)
    {
        var (px, py, pz) = World.Apply(p.X, p.Y, p.Z);
        return new((float)px, (float)py, (float)pz);
    }

    /// <summary>A direction in the world: turned, scaled and mirrored like the node, but not moved.</summary>
    public Vector3 ToWorldDirection(Vector3 direction)
    {
        var (dx, dy, dz) = World.Turn(direction.X, direction.Y, direction.Z);
        return new((float)dx, (float)dy, (float)dz);
    }

    public Vector3 ToLocal(Vector3 p)
    {
        var (px, py, pz) = World.Undo(p.X, p.Y, p.Z);
        return new((float)px, (float)py, (float)pz);
    }

    /// <summary>The local position, in doubles. Boxes compute it from their anchors.</summary>
    internal virtual (double X, double Y, double Z) Local
    {
        get => (x, y, z);
        set
        {
            if ((x, y, z) == value) return;

            (x, y, z) = value;
            Moved();
        }
    }

    private protected double Depth
    {
        get => z;
        set => z = value;
    }

    internal ref readonly Space World
    {
        get
        {
            if (stale)
            {
                // Ancestors are updated first, since a fresh node below a stale one would miss its changes.
                ref readonly var above = ref Parent is { } parent ? ref parent.World : ref Space.World;
                world = new(above, Arrange());
                stale = false;
            }
            return ref world;
        }
    }

    /// <summary>Computes its space as seen from the parent's, which is up to date by now.</summary>
    private protected virtual Space Arrange() => new(x, y, z, scale, turn);

    /// <summary>Counts the changes of this node's place in the world.</summary>
    internal int Moves { get; private set; }

    /// <summary>All descendants of a stale node are stale, so the recursion stops at one.</summary>
    private protected void Moved()
    {
        if (stale) return;

        stale = true;
        Moves++;
        foreach (var child in children) child.Moved();
    }

    static float Around(float degrees)
    {
        degrees %= 360;
        return degrees < 0 ? degrees + 360 : degrees;
    }

    static Vector3 AnglesOf(in Quaternion q)
    {
        const float degree = 180 / MathF.PI;
        if (q.X == 0 && q.Y == 0) return new(0, 0, 2 * MathF.Atan2(q.Z, q.W) * degree);

        var pitch = MathF.Asin(Math.Clamp(2 * (q.W * q.X - q.Y * q.Z), -1, 1));
        var yaw = MathF.Atan2(2 * (q.W * q.Y + q.X * q.Z), 1 - 2 * (q.X * q.X + q.Y * q.Y));
        var roll = MathF.Atan2(2 * (q.W * q.Z + q.X * q.Y), 1 - 2 * (q.X * q.X + q.Z * q.Z));
        return new Vector3(pitch, yaw, roll) * degree;
    }
}
