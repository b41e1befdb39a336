/*
 * Looks up a pair of colours by rank, of which the two extension methods each return one half.
 */
namespace Varnel.Ostrel.Friends;

using Varnel.Ostrel.Proto;

/// <summary>The two colours behind a rank's medal.</summary>
public static class FriendRankExtension
{
    public static Color FriendRankTop(this FriendPointRank rank) => ColorsOf(rank).Top;

    public static Color FriendRankBottom(this FriendPointRank rank) => ColorsOf(rank).Bottom;

    /// <summary>
    /// Ranks other than Regular and Loyal get the same colour twice, so their background shows no
    /// gradient.
    /// </summary>
    static (Rgba Top, Rgba Bottom) ColorsOf(FriendPointRank rank) => rank switch
    {
        FriendPointRank.Regular => (new(0xE0, 0xE3, 0xEF), new(0xCB, 0xD3, 0xE0)),
        FriendPointRank.Loyal => (new(0xF9, 0xE1, 0xA2), new(0xF5, 0xD3, 0x78)),
        _ => (new(0xDA, 0xCC, 0xF6), new(0xDA, 0xCC, 0xF6)),
    };
}
