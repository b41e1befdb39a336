namespace Varnel.Ostrel.Presents;

using Varnel.Ostrel.Friends;

/// <summary>One state of one exchange, as its screen shows it.</summary>
/// <param name="Model">Holds the partner, the status and the player's own items, which are still being chosen in an answer.</param>
public sealed record PresentStatusData(PresentModel Model, FriendUserInfo MyInfo)
{
    public IReadOnlyList<PresentItemInfo> FriendItems { get; init; } = [];

    /// <summary>The player's withdrawals today.</summary>
    public int CancelCount { get; init; }
    public int CancelLimit { get; init; }

    public bool CanCancel => CancelCount < CancelLimit;
}
