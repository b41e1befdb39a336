namespace Varnel.Ostrel.Server.People;

/// <summary>What friends earn points with.</summary>
public enum FriendPointKind
{
    WaterHarvest,
    Gift,
    Note,
}
