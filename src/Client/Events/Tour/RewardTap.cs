namespace Varnel.Ostrel.Events;

/// <param name="IsLocked">It takes the pass, which the player lacks.</param>
public readonly record struct RewardTap(string ItemId, int Qty, bool IsLocked = false);
