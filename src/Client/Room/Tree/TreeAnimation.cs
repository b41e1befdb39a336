namespace Varnel.Ostrel.Room;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Proto;

/// <summary>Lets avatars act at a tree. The first two work; on a visit their hosts cheer.</summary>
public sealed class TreeAnimation(IReadOnlyList<Avorin> avorins)
{
    static readonly AnimationType[] harvestTypes = [AnimationType.HarvestA, AnimationType.HarvestB, AnimationType.HarvestC];

    public void PlayWatering(Action? onFinish = null) => Play(AnimationType.Watering, AnimationType.Watering, onFinish);

    public void PlayRejoice(Action? onFinish = null) => Play(AnimationType.Rejoice, AnimationType.Rejoice, onFinish);

    /// <summary>The two never harvest in the same way.</summary>
    public void PlayHarvest(Action? onFinish = null)
    {
        var first = GetValidValue(harvestTypes, AnimationType.None);
        Play(first, GetValidValue(harvestTypes, first), onFinish);
    }

    /// <summary>A random entry other than the one to ignore.</summary>
    public static AnimationType GetValidValue(AnimationType[] list, AnimationType ignoreType) =>
        Array.FindAll(list, type => type != ignoreType) is { Length: > 0 } others
            ? others[Dice.Next(0, others.Length)]
            : AnimationType.HarvestA;

    void Play(AnimationType first, AnimationType second, Action? onFinish)
    {
        PlayAsync().Forget(ActionComponent.Lifetime(avorins));

        async Task PlayAsync()
        {
            await ActionComponent.PlayAnimationTogether(avorins, [first, second, AnimationType.Rejoice, AnimationType.Rejoice]);
            onFinish?.Invoke();
        }
    }
}
