/*
 * Creates the two avatars, and plays their arrival once the map is open. CreateAvatarsAsync has to
 * run first, as it fills the avatars that the animations use, and it needs the model's walk flag
 * to choose where they start. ArriveAsync then scrolls and walks if a level was gained, and
 * celebrates at a goal.
 */
namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Proto;
using static Varnel.Ostrel.Avatar.AvorinDef.Direction;

// The pair on the map. They are filmed into a picture, which the present level shows.
partial class BivarsTourScene
{
    const float CameraSize = 18, CameraPlace = 20000, WalkTime = 1.5f;

    static readonly Vector2 PictureSize = new(750, 1334);
    /// <summary>
    /// A walk starts four units lower, at -10, and ends at the default -6.
    /// </summary>
    static readonly Vector2[] AvatarDefaultPos = [new(-4, -6), new(4, -6)], AvatarWalkAnimDefaultPos = [new(-4, -10), new(4, -10)];
    static readonly Vector3 GoalAnimPos = new(-1, -3, 0), GoalAnimScale = new(2, 2, 1);

    [FromTemplate] Node fireworkTemplate = null!;

    /// <summary>
    /// Stays empty if none could be created; the animations then have nothing to move.
    /// </summary>
    Avorin[] avorins = [];

    async Task<RenderTarget> CreateAvatarsAsync()
    {
        var renderer = new AvorinRawRenderer(CameraSize, PictureSize, clipPlane: 10, CameraPlace, CameraPlace).AddTo(this);
        var places = model.NeedAvatarWalkAnim ? AvatarWalkAnimDefaultPos : AvatarDefaultPos;
        AvatarLayout[] layouts = [new(active: true, places[0], scale: 1, RIGHT_DOWN), new(active: true, places[1], scale: 1, LEFT_DOWN)];
        avorins = await renderer.CreateAsync(UserModel.Fashion.GetCoordinatesEmptyHanded(), layouts).WaitAsync(Gone) ?? [];
        return renderer.Texture;
    }

    async Task ArriveAsync(BivarsTourLayer map)
    {
        // Confetti falls at the goal and beyond, but the firework only exactly at a goal. With
        // goals at 30 and 40, level 31 gets confetti alone.
        if (model.Level >= Info.Goal) map.ShowConfetti();
        if (model.NeedAvatarWalkAnim)
        {
            // Closes the gap that the map was opened with. It isn't awaited, so the walk starts
            // right away.
            map.Layout.UpdateScrollPos(model.Level, isInstant: false, offset: 0);
            await PlayWalkAnimAsync();
        }
        PlayGoalAnimIfNeeded();
    }

    void PlayGoalAnimIfNeeded()
    {
        if (avorins.Length == 0 || model.Level != Info.Goal && model.Level != Info.ExtraGoal) return;

        var firework = fireworkTemplate.Clone(avorins[0].Node.Parent);
        firework.Position = GoalAnimPos;
        firework.Scale = GoalAnimScale;
        firework.Active = true;
        // Comes after the walk, whose last step sets the idle animation and would otherwise
        // replace this one.
        Play(AnimationType.Rejoice);
    }

    async Task PlayWalkAnimAsync()
    {
        Play(AnimationType.Walk);
        await Wait.Frames(1, Gone);
        // The tweens aren't awaited; the wait below lasts just as long and stands for them.
        foreach (var (avorin, place) in avorins.Zip(AvatarDefaultPos)) _ = avorin.Node.TweenPosition(new(place, 0), WalkTime);
        await Wait.Seconds(WalkTime, Gone);
        Play(AnimationType.Idle);
    }

    void Play(AnimationType type)
    {
        foreach (var avorin in avorins) avorin.Animation.Play(type, blendTime: 0.1f, loop: true);
    }
}
