/*
 * Moves the avatars by tweening place and scale together, while clips play over the slide. The
 * group moves pair or map the avatars to one walk each and end when the last one arrives. They
 * come down to WalkAsync, which sets direction and clip, and SlideAsync, which does the moving.
 * The walk clip loops and the slide does not stop it, so the caller of WalkAsync decides what
 * plays on arrival: WalkToAsync turns or idles, EnterAsync turns, and LeaveAsync lets it walk on.
 */
namespace Varnel.Ostrel.CharacterCreate;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Outfit;
using Varnel.Ostrel.Proto;
using static Varnel.Ostrel.Avatar.AvorinDef.Direction;

/// <summary>How the avatars get about the stage. A move ends with its avatar.</summary>
static class StageMoves
{
    /// <summary>Far enough to be out of view.</summary>
    public static readonly Vector3 LeftWing = new(-5, 0, 0), RightWing = new(5, 0, 0);

    const double WingTime = 2;
    const float StartBlend = 0.1f, StopBlend = 0.2f;

    public static void Place(this DressupAvorin avorin, Position at)
    {
        avorin.SetPosition(at.Place);
        avorin.SetScale(at.Scale);
        avorin.SetDirection(at.Direction);
    }

    /// <summary>Changes place and size together, whatever the avatar plays.</summary>
    public static async Task SlideAsync(this DressupAvorin avorin, Vector3 place, float scale, double seconds, Ease ease)
    {
        var fromPlace = avorin.GetPosition();
        var fromScale = avorin.GetScale();
        if (fromPlace == place && fromScale == scale) return;

        // An earlier slide of this avatar would go on writing place and scale against this one.
        Tween.Kill(avorin.Entity);
        await Tween.Value(avorin.Entity, 0f, 1f, seconds, share =>
        {
            avorin.SetPosition(Vector3.Lerp(fromPlace, place, share));
            avorin.SetScale(float.Lerp(fromScale, scale, share));
        }).Ease(ease);
        // If the avatar went away during the slide, this cancels the caller too, so that no turn
        // or clip follows.
        avorin.Entity.Gone.ThrowIfCancellationRequested();
    }

    public static Task WalkToAsync(this IEnumerable<DressupAvorin> avorins, IEnumerable<Position> places) =>
        Task.WhenAll(avorins.Zip(places, WalkToAsync));

    /// <summary>Brings both from a wing to where they stand now, and lets them face each other.</summary>
    public static async Task EnterAsync(this IReadOnlyList<DressupAvorin> avorins, Vector3 wing)
    {
        await Task.WhenAll(avorins.Select(avorin =>
        {
            var place = avorin.GetPosition();
            // The shift must come before WalkAsync, which compares the two places: with the right
            // wing, an avatar at x 1 starts at 6 and faces left on its way back.
            avorin.SetPosition(place + wing);
            return WalkAsync(avorin, place, avorin.GetScale(), WingTime, blendTime: 0);
        }));
        foreach (var (avorin, facing) in avorins.Zip(CreationStage.Facings))
        {
            avorin.SetDirection(facing);
            avorin.PlayAnimation(AnimationType.Turn, blendTime: 0, loop: false);
        }
    }

    public static Task LeaveAsync(this IEnumerable<DressupAvorin> avorins) => Task.WhenAll(
        avorins.Select(avorin => WalkAsync(avorin, avorin.GetPosition() + RightWing, avorin.GetScale(), WingTime, blendTime: 0)));

    public static void Rejoice(this IEnumerable<DressupAvorin> avorins)
    {
        foreach (var avorin in avorins) avorin.PlayAnimationOneShot(AnimationType.Rejoice);
    }

    static async Task WalkToAsync(DressupAvorin avorin, Position target)
    {
        var place = target.GetPosition(zoom: 1);
        // An avatar that is already there keeps its scale, direction and clip, so sending the pair
        // to the same places twice does no harm.
        if (Vector3.Distance(avorin.GetPosition(), place) < 0.001f) return;

        await WalkAsync(avorin, place, target.Scale, target.Time, StartBlend);
        if (avorin.GetDirection() == target.Direction)
        {
            Idle();
            return;
        }

        avorin.SetDirection(target.Direction);
        // Not awaited: the task ends as the turn begins, and Idle follows when the clip is over.
        avorin.Entity.Animation.Play(AnimationType.Turn, blendTime: 0, loop: false, Idle);

        void Idle() => avorin.PlayAnimation(AnimationType.Idle, StopBlend, loop: true);
    }

    static Task WalkAsync(DressupAvorin avorin, Vector3 place, float scale, double seconds, float blendTime)
    {
        avorin.SetDirection(place.X >= avorin.GetPosition().X ? RIGHT_DOWN : LEFT_DOWN);
        avorin.PlayAnimation(AnimationType.Walk, blendTime, loop: true);
        return avorin.SlideAsync(place, scale, seconds, Ease.Linear);
    }
}
