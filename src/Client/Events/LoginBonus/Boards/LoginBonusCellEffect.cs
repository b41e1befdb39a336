namespace Varnel.Ostrel.Events;

/// <summary>A day's stamp, with the states "wait", "appear", "done" and "none".</summary>
public sealed class LoginBonusCellEffect : Component
{
    /// <summary>Where the reward's picture goes.</summary>
    [FromTemplate] public Node CellParent { get; private set; } = null!;

    public Animator Animator => field ??= Node.Get<Animator>()!;
}
