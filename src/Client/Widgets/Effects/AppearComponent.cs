/*
 * Restarts the fade from zero at each enabling, and kills it on disabling so that none runs on
 * unseen.
 */
namespace Varnel.Ostrel;

/// <summary>Fades its group in.</summary>
public sealed class AppearComponent : Component
{
    const double Seconds = 0.2;

    Group Group => field ??= Node.Get<Group>()!;

    protected override void OnEnable()
    {
        Group.Alpha = 0;
        Group.TweenAlpha(1, Seconds);
    }

    protected override void OnDisable() => Tween.Kill(Group);
}
