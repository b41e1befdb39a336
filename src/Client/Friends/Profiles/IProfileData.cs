namespace Varnel.Ostrel.Friends;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Friend;
using Varnel.Ostrel.Proto.VoziYell;

/// <summary>A player's profile as the signed-in player sees it.</summary>
public interface IProfileData
{
    bool Myself { get; }
    string Mycode { get; }
    ReadOnlyReactiveProperty<string> UserName { get; }
    ReadOnlyReactiveProperty<string> AvorinName1 { get; }
    ReadOnlyReactiveProperty<string> AvorinName2 { get; }
    string Avorin1ThumbUrl { get; }
    string Avorin2ThumbUrl { get; }
    int Level { get; }
    int TotalReceivedLikeCount { get; }
    FleaMarketStatus FleaMarketStatus { get; }

    /// <summary>Both outfits. A profile that came with a room visit has none.</summary>
    CoordinateBundle? Coord { get; }

    ReadOnlyReactiveProperty<string> WelcomeMessage { get; }
    ReadOnlyReactiveProperty<string> UserIntroduction { get; }
    ReadOnlyReactiveProperty<string> Avorin1Introduction { get; }
    ReadOnlyReactiveProperty<string> Avorin2Introduction { get; }

    /// <summary>The fruit badge that is worn; empty for none.</summary>
    ReadOnlyReactiveProperty<string> BadgeId { get; }
    ReadOnlyReactiveProperty<int> BadgeCount { get; }

    ReadOnlyReactiveProperty<FriendPointRank> FriendRank { get; }
    ReadOnlyReactiveProperty<FriendTagID> FriendTag { get; }
    Observable<string> FriendTagName { get; }
    ReadOnlyReactiveProperty<FriendPoint?> FriendPoint { get; }
    ReadOnlyReactiveProperty<FriendStatus> FriendStatus { get; }

    /// <summary>The viewer hides this player.</summary>
    ReadOnlyReactiveProperty<bool> IsBlocking { get; }

    /// <summary>The viewer blocks this player.</summary>
    ReadOnlyReactiveProperty<bool> IsLockDown { get; }

    ReadOnlyReactiveProperty<SendButtonStatus> YellButtonStatus { get; }
}
