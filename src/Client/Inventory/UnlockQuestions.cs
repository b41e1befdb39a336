namespace Varnel.Ostrel.Inventory;

/// <summary>What the player is asked before parting with a locked item.</summary>
static class UnlockQuestions
{
    public const string ToGive = "ロックがかかっています。\nロックを解除してギフトで贈りますか？";
    public const string ToRecycle = "ロックがかかっています。\nロックを解除してリサイクルしますか？";
    public const string ToList = "ロックがかかっています。\nロックを解除して出品しますか？";
}
