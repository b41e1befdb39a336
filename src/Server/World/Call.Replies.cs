namespace Varnel.Ostrel.Server.World;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.Daily;
using Varnel.Ostrel.Server.Player;

/// <summary>What replies are made of.</summary>
public sealed partial class Call
{
    /// <summary>The address of a picture that documents know by folder and name, be it a player's or one of the content's sources.</summary>
    public string Address(string picture) => picture == "" ? "" : $"{world.WebAddress}/{Content.PictureOf(picture)}";

    /// <summary>The folder and name of a picture that comes back in a request; it must be one that this player uploaded.</summary>
    public string OwnPicture(string address)
    {
        if (address == "") return "";
        var name = address[(address.LastIndexOf('/') + 1)..];
        return Find<Picture>(Me, name) is null ? throw new Refusal("写真が見つかりませんでした。\nもう一度お試しください。") : $"pictures/{name}";
    }

    /// <summary>A player as the asking one sees them.</summary>
    public UserInfo Describe(long player)
    {
        var profile = Get<ProfileState>(player);
        return new UserInfo
        {
            Mycode = Get<AccountState>(player).Mycode,
            Nickname = profile.Nickname,
            AvorinInfos = { Avatar(0), Avatar(1) },
            FruitBadgeId = profile.BadgeId,
            IsMine = player == Me,
        };

        AvorinInfo Avatar(int index) => new() { Name = profile.AvatarNames[index], ThumbUrl = Address(profile.Portraits[index]) };
    }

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

    /// <summary>Raises a badge in the player's menus; with 0 it never ends by itself.</summary>
    public void Notify(long player, NoticeKey key, long until = 0)
    {
        Edit<Notices>(player).Badges[key.WireName()] = until;
        Signals.Add((player, Signal.Notice));
    }

    /// <summary>Takes a badge out of the player's menus.</summary>
    public void Withdraw(long player, NoticeKey key)
    {
        if (Edit<Notices>(player).Badges.Remove(key.WireName())) Signals.Add((player, Signal.Notice));
    }

    /// <summary>Counts something that quests may ask for.</summary>
    public void Count(QuestTask task)
    {
        var done = Edit<TaskCounts>(Me).Done;
        done[task] = done.GetValueOrDefault(task) + 1;
    }
}
