/*
 * Loads one dressed avatar and offers endless sequences that callers start on it or on a room
 * item: sitting and dancing, using the item, and turning the item. The sequences are built on
 * PlayAsync, which waits for a clip to finish, and on timed waits, all of which are given Gone.
 * Separately, a finger that begins on RoomItem drags it, with tapPrevPos holding the last point
 * and null meaning no drag.
 */
namespace Varnel.Ostrel.Develop;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Outfit;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Room;
using static Varnel.Ostrel.Avatar.AvorinDef;

/// <summary>One avatar that waters, and sequences to try on it. Each runs until the scene ends.</summary>
public sealed class AvorinTestScene : AbstractTestScene
{
    const float AVORIN_DEFAULT_SCALE = 0.6f;
    const double SeatTime = 4, TurnTime = 3;
    const string Watering = "0-0-000_watering", SitDown = "0-0-000_sit_down", StandUp = "0-0-000_stand_up", Dance = "0-0-000_dance";

    internal static readonly string[] Outfit =
    [
        "1001-1-001-F", "1001-1-013-F", "1001-1-023-F", "1001-1-032-F", "1001-1-042-F", "1001-1-051-F",
        "1002-1-022-F", "1002-1-021-F", "1003-1-002-F", "1003-1-032-F", "1003-1-013-F",
    ];

    static readonly Vector3 OneGrid = new(-0.75f, 0.19f, 0);
    /// <summary>
    /// Neighbouring entries differ in one axis only, so TurnObjectAsync goes round in quarter
    /// turns.
    /// </summary>
    static readonly Direction[] Turns = [Direction.RIGHT_DOWN, Direction.RIGHT_UP, Direction.LEFT_UP, Direction.LEFT_DOWN];

    static readonly AvorinItemType[] PushItemTypeList =
    [
        AvorinItemType.ONE_PIECE, AvorinItemType.TOPS, AvorinItemType.BOTTOMS, AvorinItemType.SHOES,
        AvorinItemType.ACCESSORY, AvorinItemType.OUTER, AvorinItemType.INNER, AvorinItemType.UNDERWEAR,
    ];

    Avorin[] myAvorin = [];

    /// <summary>Where the finger was last, while it drags the room's item.</summary>
    Vector2? tapPrevPos;

    /// <summary>Can be dragged once it is set.</summary>
    public H6RoomObject? RoomItem { get; set; }

    /// <summary>
    /// Empty until Load has created the avatar.
    /// </summary>
    public Avorin[] GetAvorins() => myAvorin;

    public async Task SitAndDanceAsync(Avorin avorin)
    {
        avorin.Animation.SetPlaySpeed(0.25f);
        // The flag is true only from the end of the sitting clip to the end of the standing clip,
        // so it must change between the awaited calls.
        avorin.updateSittedFlag(false);
        await PlayAsync(avorin, SitDown);
        avorin.updateSittedFlag(true);
        await PlayAsync(avorin, StandUp);
        avorin.updateSittedFlag(false);

        // The loop has no exit of its own, so callers can't await it to run something afterwards.
        while (true)
        {
            avorin.Animation.SetPlaySpeed(0.5f);
            await PlayAsync(avorin, Dance, blendTime: 0.5f);
            avorin.ClearClipObjects(AnimationType.SitDown);
            await PlayAsync(avorin, SitDown, blendTime: 0.2f);
            await PlayAsync(avorin, SitDown, blendTime: 0.2f);
        }
    }

    public async Task UseObjectAsync(Avorin avorin, H6RoomObject item)
    {
        while (true)
        {
            // Attaching, pushing the outfit and pausing the spring bones are each undone after the
            // rest, before standing up. Push and pop must get the same list of types, or the
            // avatar would not get back what was put aside.
            item.AttachAvorin(avorin);
            avorin.PushItemFashion(PushItemTypeList);
            avorin.PauseSpringBones();
            await PlayAndRestAsync(avorin, AnimationType.SitDown);

            // Puts the avatar beside the item, offset by OneGrid from where the item is now, so it
            // also fits an item that was dragged meanwhile.
            item.DetachAvorin(Node, item.Node.WorldPosition + OneGrid, AVORIN_DEFAULT_SCALE, Direction.LEFT_DOWN);
            avorin.PopItemFashion(PushItemTypeList);
            avorin.ResumeSpringBones();
            await PlayAndRestAsync(avorin, AnimationType.StandUp);
            await PlayAsync(avorin, avorin.Animation.GetAnimationPath(AnimationType.Duo8A));
        }
    }

    public async Task TurnObjectAsync(H6RoomObject item)
    {
        // After the last of the four directions, (3 + 1) % 4 leads back to 0.
        for (var turn = 0; ; turn = (turn + 1) % Turns.Length)
        {
            item.SetDirection(Turns[turn]);
            await Wait.Seconds(TurnTime, Gone);
        }
    }

    protected override async Task Load((string Key, object Value)[] args)
    {
        await LoadGameAsync();
        var avorin = await AvorinCreator.CreateAsync(Outfit, UserFashionModel.DefaultPerfumeId1, Node);
        myAvorin = [avorin];
        avorin.SetScale(AVORIN_DEFAULT_SCALE);
        avorin.SetRotate(0);
        Transformer.TapScriptEnable(avorin.Node, Transformer.Body);
        avorin.SetPosition(0, 0, -1);
        avorin.SetDirection(Direction.RIGHT_DOWN);
        avorin.Animation.Play(Watering, blendTime: 0, loop: false);

        // The eyes must come back to where they were.
        avorin.SetCustomEyePositionX(1);
        avorin.SetCustomEyePositionY(1);
        avorin.SetCustomEyeScale(-1);
        avorin.ResetCustomParts(CustomPartsType.EYE_L);
        avorin.ResetCustomParts(CustomPartsType.EYE_R);
        avorin.SetCustomBodyPositionY(0);

        avorin.SetColorIndex(ColorType.BODY, 0);
        avorin.SetColorIndex(ColorType.CHEEK, 0);
        avorin.SetColorIndex(ColorType.MOUTH, 1);
        avorin.SetColorIndex(ColorType.EYEBROW, 5);
        avorin.UpdateFaceColors();
        await CreateAsync("RemoveData/DebugBG", new(0, 1.5f, 10));
    }

    /// <summary>
    /// A press outside the item, or with no live item, leaves null, and the moves that follow are
    /// then ignored.
    /// </summary>
    protected override void TapBeginHandler(Vector2 point) => tapPrevPos = RoomItem.Live()?.IsPointIn(point) == true ? point : null;

    protected override void TapMoveHandler(Vector2 point)
    {
        // The item is checked again at each move because it may have gone since the press.
        if (tapPrevPos is not { } before || RoomItem.Live() is not { } item) return;

        // Adds the finger's movement in world units instead of jumping to the finger, so the item
        // keeps its offset from it; the zero keeps its depth.
        item.Node.WorldPosition += new Vector3(ToWorld(point) - ToWorld(before), 0);
        tapPrevPos = point;
    }

    protected override void TapEndHandler() => tapPrevPos = null;

    async Task PlayAndRestAsync(Avorin avorin, AnimationType type)
    {
        await PlayAsync(avorin, avorin.Animation.GetAnimationPath(type));
        // The idle clip loops through the rest, so the avatar doesn't stay on the last frame of
        // the clip before.
        avorin.Animation.Play(AnimationType.Idle, blendTime: 0, loop: true);
        await Wait.Seconds(SeatTime, Gone);
    }

    /// <summary>Takes a frame at least, so that a missing clip can't make a sequence spin.</summary>
    async Task PlayAsync(Avorin avorin, string path, float blendTime = 0)
    {
        var finished = false;
        // The callback may come at any time after this call, even during it, so finished is
        // declared before and is not reset later.
        avorin.Animation.Play(path, blendTime, loop: false, () => finished = true);
        await Wait.Frames(1, Gone);
        await Wait.Until(() => finished, Gone);
    }
}
