namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Proto;

public static class RewardAmounts
{
    /// <summary>Most function items tell their amount in their name or picture.</summary>
    public static bool ShowsAmount(this ItemType type) =>
        type is < ItemType.FunctionCoordinateFashion or > ItemType.FunctionRatioChangeItem;
}
