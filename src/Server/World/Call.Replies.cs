namespace Varnel.Ostrel.Server.World;

using Varnel.Ostrel.Proto;

/// <summary>What replies are made of.</summary>
public sealed partial class Call
{
    /// <summary>
    /// The address of a picture that documents know by folder and name, be it a player's or one of the content's sources.
    /// </summary>
    public string Address(string picture) => Content.Address(picture);

    /// <summary>The folder and name of a picture that comes back in a request; it must be one that this player uploaded.</summary>
    public string OwnPicture(string address)
    {
        if (address == "") return "";
        var name = address[(address.LastIndexOf('/') + 1)..];
        return Find<Picture>(Me, name) is null ? throw new Refusal("フォトが見つかりませんでした。\nもう一度お試しください。") : $"pictures/{name}";
    }

    /// <summary>Lets each <see cref="IReplyFiller{T}"/> add its feature's fields to a reply about a player.</summary>
    public T Gather<T>(long player, T reply)
    {
        foreach (var filler in Hooks.Of<IReplyFiller<T>>()) filler.Fill(this, player, reply);
        return reply;
    }

    /// <summary>A player as the asking one sees them.</summary>
    public UserInfo Describe(long player) => Gather(player, new UserInfo { IsMine = player == Me });

    public UserInfoMini DescribeBriefly(long player)
    {
        var user = Describe(player);
        return new UserInfoMini
        {
            Mycode = user.Mycode,
            Nickname = user.Nickname,
            AvorinInfos = { user.AvorinInfos },
            FruitBadgeId = user.FruitBadgeId,
            IsFriend = user.IsFriend,
            FriendPointRank = user.FriendPointRank,
        };
    }

    /// <summary>The rows that a page holds, and the next page's offset or −1 at the end.</summary>
    public (List<T> Rows, int NextOffset) Page<T>(IReadOnlyList<T> rows, ListParam? param)
    {
        var (offset, limit) = (Math.Max(param?.Offset ?? 0, 0), param?.Limit is > 0 and var asked ? asked : 50);
        var end = (int)Math.Min((long)offset + limit, rows.Count);
        return ([.. rows.Skip(offset).Take(limit)], end < rows.Count ? end : -1);
    }
}
