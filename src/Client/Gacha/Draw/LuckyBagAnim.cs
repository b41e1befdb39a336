namespace Varnel.Ostrel.Gacha;

/// <summary>The set on which one kind of bag is opened.</summary>
public sealed class LuckyBagAnim : Component
{
    [FromTemplate] public string BgmName { get; private set; } = "";
    [FromTemplate] public Timeline Director { get; private set; } = null!;

    /// <summary>Where the avatars stand.</summary>
    [FromTemplate] public Node[] Places { get; private set; } = [];
}
