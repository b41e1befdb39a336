namespace Varnel.Ostrel.Avatar;

/// <summary>A bone whose tip lags behind, droops and sways. Its x axis leads to the tip, which is a node below it.</summary>
public sealed class SpringBone : Component
{
    /// <summary>A bone that gets farther in one frame was put down elsewhere, and begins there at rest.</summary>
    const float LongestStep = 1.5f;

    /// <summary>A smaller bone has vanished, and begins at rest as it grows.</summary>
    const float LeastScale = 0.01f;

    /// <summary>An avatar whose aspect changes by a larger share in one frame is twirling. What it wears then turns with it.</summary>
    const float LeastTwirl = 0.25f;

    [FromTemplate] public float radius = 0.3f;
    [FromTemplate] public float stiffnessForce = 0.1f;
    [FromTemplate] public float dragForce = 0.4f;
    [FromTemplate] public Vector3 springForce = new(0, -0.0001f, 0);
    [FromTemplate] public List<SpringCollider> colliders = [];
    [FromTemplate] public bool isColliderTarget;
    [FromTemplate] public float threshold = 0.01f;
    [FromTemplate] public bool isAnimated;
    [FromTemplate] public float floatingForce;
    [FromTemplate] public float floatingTime = 1;
    [FromTemplate] public float windInfluence = 1;
    [FromTemplate] Node? tip;

    float springLength, floatingSinTheta, floatingRotPrev;
    Quaternion localRotation;
    Vector3 currTipPos, prevTipPos;
    SpringManager? managerRef;
    Vector3? lastPosition;

    /// <summary>Width by height, as the player sees them; negative in a mirrored avatar.</summary>
    float lastAspect;

    protected override void OnCreate()
    {
        localRotation = Node.Rotation;
        managerRef = Node.Above<SpringManager>();
    }

    protected override void OnStart()
    {
        if (isColliderTarget) colliders = [.. Scenes.Roots.SelectMany(root => root.Below<SpringCollider>(sleeping: true))];
    }

    /// <summary>The first step finds the tip anew: the bone may have been carried anywhere while it slept or was being put on.</summary>
    protected override void OnEnable() => lastPosition = null;

    /// <summary>The tip stays where it is now, also after the avatar has turned round.</summary>
    public void ResetParams()
    {
        currTipPos = prevTipPos = tip?.WorldPosition ?? Node.ToWorld(Vector3.UnitX);
        lastAspect = Aspect(Node.ToWorldDirection(Vector3.UnitX), Node.ToWorldDirection(Vector3.UnitY));
    }

    public void UpdateSpring(Vector3 externalForce)
    {
        var seconds = (float)Time.Delta;
        if (seconds != 0 && !isAnimated) Node.Rotation = localRotation;

        var (reach, side) = (Node.ToWorldDirection(Vector3.UnitX), Node.ToWorldDirection(Vector3.UnitY));
        var aspect = Aspect(reach, side);
        if (reach.Length() < LeastScale || Math.Abs(aspect) is not (> LeastScale and < 1 / LeastScale))
        {
            lastPosition = null;
            return;
        }

        var at = Node.WorldPosition;
        if (lastPosition is not { } last) ResetParams();
        else if (Math.Abs(aspect / lastAspect - 1) > LeastTwirl)
            currTipPos = prevTipPos = at + (currTipPos - last) * new Vector3(aspect / lastAspect, 1, 1);
        else if (Vector2.Distance(last.AsVector2(), at.AsVector2()) > LongestStep) ResetParams();
        (lastPosition, lastAspect) = (at, aspect);

        // An avatar grows and shrinks while it moves, and the bone with it.
        springLength = reach.Length() * (tip?.Position.Length() ?? 1);
        var axis = reach.Unit();
        MoveTip(at, axis, externalForce, frames: seconds * 60);
        if (seconds == 0) return;

        var angle = MathF.Atan2(axis.Y, axis.X);
        var swing = MathF.Atan2(currTipPos.Y - at.Y, currTipPos.X - at.X) - angle + Floating(angle, seconds);
        // In a mirrored avatar the bone's own angles run the other way round.
        var turn = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, aspect < 0 ? -swing : swing);
        Node.Rotation = Quaternion.Lerp(Node.Rotation, Node.Rotation * turn, managerRef?.dynamicRatio ?? 1);
    }

    static float Aspect(Vector3 reach, Vector3 side)
    {
        var aspect = new Vector2(reach.X, side.X).Length() / new Vector2(reach.Y, side.Y).Length();
        return Vector3.Cross(reach, side).Z < 0 ? -aspect : aspect;
    }

    /// <summary>One Verlet step. Forces are given for a frame of a sixtieth of a second; the drag is not.</summary>
    void MoveTip(Vector3 at, Vector3 axis, Vector3 externalForce, float frames)
    {
        var velocity = (currTipPos - prevTipPos) * (1 - dragForce);
        prevTipPos = currTipPos;
        currTipPos = Reach(at, currTipPos + velocity + frames * (stiffnessForce * axis + springForce + 0.0025f * externalForce));
        if (!isColliderTarget) return;

        foreach (var collider in colliders)
        {
            if (collider.Live() == null) break;

            var middle = collider.Node.WorldPosition;
            var room = radius + collider.RadiusInternal;
            if (Vector2.Distance(middle.AsVector2(), currTipPos.AsVector2()) < room)
                currTipPos = Reach(at, middle + (currTipPos - middle).Unit() * room);
        }
    }

    Vector3 Reach(Vector3 from, Vector3 to) => from + (to - from).Unit() * springLength;

    /// <summary>The longer the bone keeps its angle in the world, the more it floats up. Both angles are radians.</summary>
    float Floating(float angle, float seconds)
    {
        if (floatingForce <= 0) return 0;

        var toUpright = MathF.IEEERemainder(90 - float.RadiansToDegrees(angle), 360);
        var steps = Math.Max(floatingTime / seconds, 1);
        floatingSinTheta = Math.Abs(toUpright - floatingRotPrev) < 8
            ? Math.Min(floatingSinTheta + MathF.PI / 2 / steps, MathF.PI / 2)
            : Math.Max(Math.Min(floatingSinTheta, MathF.PI / 20) - MathF.PI / 20 / steps, 0);
        floatingRotPrev = toUpright;
        return float.DegreesToRadians(toUpright * floatingForce * MathF.Sin(floatingSinTheta));
    }
}
