namespace Varnel.Ostrel.Friends;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Friend;

/// <summary>How the player stands with another's tree.</summary>
/// <param name="TreeAction">What a visitor did at the player's own tree.</param>
/// <param name="TakenCare">The player has watered or harvested it already.</param>
public sealed record CareInfo(
    TreeActionType TreeAction = TreeActionType.Water, bool Harvestable = false, bool CanWatered = false, bool TakenCare = false)
{
    public CareInfo(FriendInfo info) : this(TreeActionType.Water, info.CanHarvest, info.CanWater, info.IsWateredOrHarvested) { }

    public CareInfo(VisitorInfo info) : this(info.TreeActionType, info.CanHarvest, info.CanWater, info.IsWateredOrHarvested) { }
}
