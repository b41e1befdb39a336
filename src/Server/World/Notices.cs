namespace Varnel.Ostrel.Server.World;

using Varnel.Ostrel.Proto;

/// <summary>The badges in a player's menus, with the time at which each ends; 0 is never.</summary>
public sealed class Notices : Document
{
    public Dictionary<string, long> Badges { get; set; } = [];

    public NoticeListV2 ListAt(long now) => new()
    {
        NoticeList =
        {
            Badges.Where(badge => badge.Value == 0 || now < badge.Value)
                .Select(badge => new NoticeInfo { Key = badge.Key, ExpireTime = badge.Value }),
        },
    };
}
