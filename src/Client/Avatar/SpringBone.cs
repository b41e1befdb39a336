namespace Varnel.Ostrel.Avatar;

/// <summary>A bone whose tip lags behind, droops and sways. Its x axis leads to the tip, which is a node below it.</summary>
public sealed class SpringBone : Component
{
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

    protected override void OnCreate()
    {
        localRotation = Node.Rotation;
        managerRef = Node.Above<SpringManager>();
    }

    protected override void OnStart()
    {
        if (isColliderTarget) colliders = [.. Scenes.Roots.SelectMany(root => root.Below<SpringCollider>(sleeping: true))];
        ResetParams();
    }

    public void ResetParams()
    {
        currTipPos = prevTipPos = tip?.WorldPosition ?? Node.ToWorld(Vector3.UnitX);
        springLength = Vector3.Distance(Node.WorldPosition, currTipPos);
    }

    public void UpdateSpring(Vector3 externalForce)
    {
        var seconds = (float)Time.Delta;
        if (seconds != 0 && !isAnimated) Node.Rotation = localRotation;

        // Forces are given for a frame of a sixtieth of a second.
        var frames = seconds * 60;
        var at = Node.WorldPosition;
        var turn = Node.WorldRotation;
        var force = frames * stiffnessForce * Vector3.Transform(Vector3.UnitX, turn) + dragForce * (prevTipPos - currTipPos)
            + frames * springForce + 0.0025f * frames * externalForce;
        var before = currTipPos;
        currTipPos = Reach(at, currTipPos + (currTipPos - prevTipPos) + force);
        if (isColliderTarget)
            foreach (var collider in colliders)
            {
                if (collider.Live() == null) break;

                var middle = collider.Node.WorldPosition;
                var room = radius + collider.RadiusInternal;
                if (Vector2.DistanceSquared(new(middle.X, middle.Y), new(currTipPos.X, currTipPos.Y)) < room * room)
                    currTipPos = Reach(at, middle + (currTipPos - middle).Unit() * room);
            }
        prevTipPos = before;

        var sway = Floating(turn, seconds);
        if (seconds == 0) return;

        var way = new Vector2(currTipPos.X - at.X, currTipPos.Y - at.Y);
        var axis = Vector3.Transform(Vector3.UnitX, turn);
        var aim = Turn(MathF.Atan2(way.Y, way.X) - MathF.Atan2(axis.Y, axis.X));
        Node.WorldRotation = Quaternion.Lerp(turn, aim * turn * sway, managerRef?.dynamicRatio ?? 1);
    }

    Vector3 Reach(Vector3 from, Vector3 to) => from + (to - from).Unit() * springLength;

    /// <summary>The longer the bone keeps its angle, the more it floats up.</summary>
    Quaternion Floating(in Quaternion turn, float seconds)
    {
        if (floatingForce <= 0) return Quaternion.Identity;

        var degrees = 2 * MathF.Atan2(turn.Z, turn.W) * 180 / MathF.PI;
        var angle = Around(90 - Around(degrees));
        if (angle > 180) angle -= 360;
        if (seconds != 0)
        {
            var steps = Math.Max(floatingTime / seconds, 1);
            floatingSinTheta = Math.Abs(angle - floatingRotPrev) < 8
                ? Math.Min(floatingSinTheta + MathF.PI / 2 / steps, MathF.PI / 2)
                : Math.Max(Math.Min(floatingSinTheta, MathF.PI / 20) - MathF.PI / 20 / steps, 0);
            floatingRotPrev = angle;
        }
        return Turn(angle * floatingForce * MathF.Sin(floatingSinTheta) * MathF.PI / 180);
    }

    static float Around(float degrees) => (degrees % 360 + 360) % 360;

    static Quaternion Turn(float radians) => new(0, 0, MathF.Sin(radians / 2), MathF.Cos(radians / 2));
}
