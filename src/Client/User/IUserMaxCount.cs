namespace Varnel.Ostrel;

/// <summary>How much of each limited thing the player may have.</summary>
public interface IUserMaxCount
{
    ReadOnlyReactiveProperty<int> AccLayering { get; }
    ReadOnlyReactiveProperty<int> HairAccLayering { get; }
    ReadOnlyReactiveProperty<int> MakeupLayering { get; }
    ReadOnlyReactiveProperty<int> Friend { get; }
    ReadOnlyReactiveProperty<int> AlbumPhoto { get; }
    ReadOnlyReactiveProperty<int> WishList { get; }
    ReadOnlyReactiveProperty<int> CloakItem { get; }
    int DesiredList { get; }

    /// <summary>Null while the server keeps no such limit.</summary>
    ReadOnlyReactiveProperty<int>? FriendTag { get; }
}
