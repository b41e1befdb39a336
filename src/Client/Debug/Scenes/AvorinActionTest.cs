/*
 * Loads two avatars and lets a finger act on them in one of two modes. Outside bring mode, touches
 * set a target for the arms; in bring mode, MoveAvorin picks an avatar to lead, moves it and
 * switches it between idling and walking. SetBringMode changes the mode and resets both avatars to
 * idle. OnLate then turns the arms toward the target, working on the bones as the clips left them.
 * The handlers share walker, the avatar being led, and tapPrevPos, the last touch in bring mode.
 */
namespace Varnel.Ostrel.Develop;

using Varnel.Ostrel.Avatar;
using static Varnel.Ostrel.Avatar.AvorinDef;

/// <summary>Two avatars whose arms follow the finger; or the nearer of them walks after it.</summary>
public sealed class AvorinActionTest : AbstractTestScene
{
    /// <summary>
    /// The bring range is measured in avatar sizes, and the speed is the distance covered at each
    /// finger move, not each second.
    /// </summary>
    const float Scale = 0.6f, BRING_RANGE_MIN = 0.4f, BRING_RANGE_MAX = 2.8f, CENTER_OFFSET_Y = 1.2f, MOVE_SPEED = 0.04f;
    const double TurnRest = 0.5;
    const string Idle = "0-0-000_idle", Walk = "0-0-000_walk";

    static readonly string[] SecondOutfit =
    [
        "1001-1-001-F", "1001-1-012-F", "1001-1-022-F", "1001-1-031-F", "1001-1-041-F", "1001-1-051-F",
        "1005-1-032-F", "1005-1-031-F", "1004-1-001-F", "1003-1-031-F", "1003-1-011-F",
    ];

    /// <summary>
    /// Colors is indexed by the number of a ColorType, so it needs an entry for each type that the
    /// loop in Load passes through.
    /// </summary>
    static readonly (string[] Outfit, Vector3 Position, int[] Colors, Direction Facing)[] Cast =
    [
        (AvorinTestScene.Outfit, new(-0.8f, -0.5f, -1), [0, 1, 4, 3, 4], Direction.RIGHT_DOWN),
        (SecondOutfit, new(0.2f, -0.5f, -1), [1, 1, 4, 3, 4], Direction.LEFT_DOWN),
    ];

    [FromTemplate] bool bringMode;

    readonly List<Avorin> myAvorin = [];
    Avorin? walker;
    Vector2 tapPrevPos;
    /// <summary>
    /// Minus infinity lets the first turn through without a rest.
    /// </summary>
    double turnedAt = double.NegativeInfinity;

    public IReadOnlyList<Avorin> Avorins => myAvorin;

    /// <summary>The finger leads an avatar, instead of moving the arms of both.</summary>
    public void SetBringMode(bool bring)
    {
        bringMode = bring;
        foreach (var avorin in myAvorin) Transformer.TapScriptEnable(avorin.Node, Transformer.Body, enable: !bring);
        AutoActionEnable(bring);
    }

    protected override async Task Load((string Key, object Value)[] args)
    {
        await LoadGameAsync();
        foreach (var (outfit, position, colors, facing) in Cast)
        {
            var avorin = await AvorinCreator.CreateAsync(outfit, perfumeId: "", Node);
            avorin.SetScale(Scale);
            avorin.SetRotate(0);
            avorin.SetPosition(position);
            for (var type = ColorType.BODY; type < ColorType.MAX; type++) avorin.SetColorIndex(type, colors[(int)type]);
            avorin.SetDirection(facing);
            avorin.Render.UpdateOrderForce(layerName: "", order: 0);
            myAvorin.Add(avorin);
        }

        // Comes after the loop because it applies the mode to the avatars in myAvorin, which is
        // empty before.
        SetBringMode(bringMode);
        await CreateAsync("RemoveData/DebugBG", new(0, 0, 10));
    }

    protected override void TapBeginHandler(Vector2 point)
    {
        if (bringMode) tapPrevPos = point;
        else UpdateAvorinIK(point);
    }

    protected override void TapMoveHandler(Vector2 point)
    {
        if (bringMode) MoveAvorin(point);
        else UpdateAvorinIK(point);
    }

    protected override void TapEndHandler()
    {
        // Also forgets the walker, so the next drag starts the walking clip anew.
        AutoActionEnable(bringMode);
        if (bringMode) myAvorin.ForEach(avorin => avorin.SetArmIKActive(false));
    }

    /// <summary>The game's avatars never reach for their targets, so here the arms are turned after the clips have posed them.</summary>
    protected override void OnLate()
    {
        if (Touches.Now is not [{ Phase: not Phase.Ended }]) return;

        // In bring mode only the led avatar reaches; otherwise those whose left arm target is
        // active do, and that one flag decides for both arms.
        foreach (var avorin in myAvorin.Where(avorin => bringMode ? avorin == walker : avorin.GetIKActive(IK_CCD_ALB)))
        {
            Reach(avorin.Node, BoneDownALT, BoneDownALB, IK_CCD_ALB);
            Reach(avorin.Node, BoneDownART, BoneDownARB, IK_CCD_ARB);
        }
    }

    static void Reach(Node body, string shoulderName, string elbowName, string targetName)
    {
        var shoulder = body.Search(shoulderName)!;
        // Adds the angle between elbow and target as seen from the shoulder: with the elbow at 30
        // degrees and the target at 90, the shoulder turns by 60. Atan2 gives radians, while
        // Angles takes degrees.
        shoulder.Angles += new Vector3(0, 0, float.RadiansToDegrees(AngleTo(targetName) - AngleTo(elbowName)));

        float AngleTo(string name)
        {
            var way = shoulder.ToLocal(body.Search(name)!.WorldPosition);
            return MathF.Atan2(way.Y, way.X);
        }
    }

    void AutoActionEnable(bool enable)
    {
        foreach (var avorin in myAvorin) PlayAnimation(avorin, Idle, loop: enable);
        walker = null;
    }

    void UpdateAvorinIK(Vector2 point)
    {
        foreach (var avorin in myAvorin.Where(avorin => avorin.GetIKActive(IK_CCD_ALB))) avorin.SetArmIKPosition(new(ToWorld(point), 0));
    }

    void MoveAvorin(Vector2 point)
    {
        var from = ToWorld(tapPrevPos);
        var to = ToWorld(point);
        var led = CheckBringAvorin(from, to);
        if (led != null) Lead(led, from, to);
        // Clips start only when the led avatar changes; starting them at each move would hold the
        // walk at its first frame.
        if (led != walker)
        {
            if (walker != null) PlayAnimation(walker, Idle, loop: true);
            if (led != null) PlayAnimation(led, Walk, loop: true);
        }

        walker = led;
        tapPrevPos = point;
    }

    /// <summary>The nearer avatar, if the finger is within its reach and moves away from it.</summary>
    Avorin? CheckBringAvorin(Vector2 from, Vector2 to)
    {
        // Needs both avatars to be loaded; at equal distances the second one is taken.
        var nearer = myAvorin[Vector2.Distance(CenterOf(myAvorin[0]), from) < Vector2.Distance(CenterOf(myAvorin[1]), from) ? 0 : 1];
        var before = Vector2.Distance(CenterOf(nearer), from);
        // Dividing by size makes the reach grow with the avatar: at size 1 the distance must lie
        // between 0.4 and 2.8, both ends excluded.
        var isInReach = before / SizeOf(nearer) is > BRING_RANGE_MIN and < BRING_RANGE_MAX;
        // The finger must end strictly farther away, which also means that from and to differ.
        // Lead depends on that, as it normalizes their difference.
        return isInReach && Vector2.Distance(CenterOf(nearer), to) > before ? nearer : null;
    }

    void Lead(Avorin led, Vector2 from, Vector2 to)
    {
        led.SetPosition(led.GetPosition() + new Vector3(Vector2.Normalize(to - from) * MOVE_SPEED, 0));
        // Switches the other avatar's arms off in the same pass, so just the led one reaches.
        foreach (var avorin in myAvorin) avorin.SetArmIKActive(avorin == led);
        led.SetArmIKPosition(new(to, 0));

        // Measured after the step above. A difference of exactly zero counts as left or down.
        var facing = (to - CenterOf(led)) switch
        {
            { X: > 0, Y: > 0 } => Direction.RIGHT_UP,
            { X: > 0 } => Direction.RIGHT_DOWN,
            { Y: > 0 } => Direction.LEFT_UP,
            _ => Direction.LEFT_DOWN,
        };
        // At least half a second passes between turns, so a finger near the centre can't make the
        // avatar flip at each move.
        if (facing == led.GetDirection() || Time.Now - turnedAt < TurnRest) return;

        turnedAt = Time.Now;
        led.SetDirection(facing);
    }

    /// <summary>
    /// An x scale of 0.6 gives size 1, and the absolute value makes a mirrored avatar count the
    /// same.
    /// </summary>
    static float SizeOf(Avorin avorin) => Math.Abs(avorin.GetScaleVec().X) / Scale;

    static Vector2 CenterOf(Avorin avorin) => avorin.Node.WorldPosition.Flat() + new Vector2(0, CENTER_OFFSET_Y * SizeOf(avorin));

    static void PlayAnimation(Avorin avorin, string clip, bool loop)
    {
        avorin.Animation.SetPlaySpeed(1);
        avorin.Animation.Play(clip, startNormalizeTime: 0, blendTime: 0, loop);
    }
}
