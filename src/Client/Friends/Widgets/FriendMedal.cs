namespace Varnel.Ostrel.Friends;

using Varnel.Ostrel.Proto;

/// <summary>The medal of the friend rank that the player has with another one. It follows each change.</summary>
public sealed class FriendMedal : Image
{
    [FromTemplate] FriendRankSpriteHolder ranks = null!;

    /// <summary>The lowest rank whose medal is shown.</summary>
    [FromTemplate] FriendPointRank least;

    SerialDisposable? following;

    public void Follow(string mycode) =>
        (following ??= new SerialDisposable().AddTo(this)).Disposable = Relation.With(mycode).Rank.Subscribe(Show);

    void Show(FriendPointRank rank)
    {
        Sprite = rank < least ? null : ranks.Get(rank);
        Node.Active = Sprite != null;
    }
}
