namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Proto.Loginbonus;

/// <summary>Stands on the root of a login board's template.</summary>
public interface ILoginBonusAsset
{
    /// <summary>What the scene places over a completed board.</summary>
    Node EffectCompletionTemplate { get; }

    Node RootObject { get; }

    /// <summary>Draws the cells, and the avatars beside today's if it asks for them.</summary>
    void Setup(IReadOnlyList<CellInfo> rewards, LogboInfoV2 userLoginBonus, IReadOnlyList<Avorin> avorins);

    /// <summary>Ends when today's stamp has landed; at once if there is none.</summary>
    Task PlayRewardAnimationAsync(CancellationToken token);
}
