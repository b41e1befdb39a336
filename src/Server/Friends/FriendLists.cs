/*
 * Gathers players as ids, narrows and sorts them, and turns one page of them into a reply. With
 * drops those whom the acting player doesn't see, and the friend lists pass from there through
 * Filter and Sort. Page describes only the rows it returns, so the costly lookups for a whole list
 * are those that its filter and order need.
 */
namespace Varnel.Ostrel.Server.Friends;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Friend;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.Player;
using Varnel.Ostrel.Server.Room;
using Varnel.Ostrel.Server.World;

/// <summary>Lists of players as the acting one sees them: without those who are hidden, blocked or gone.</summary>
public static class FriendLists
{
    /// <summary>
    /// Subtracting this from a tag order gives its tag, as long as both enums number the tags in
    /// the same sequence. If Tag0Asc were 10 and Tag0 were 1, the offset would be 9 and order 12
    /// would mean tag 3.
    /// </summary>
    const int TagOrderOffset = FriendOrderType.Tag0Asc - (FriendOrderType)FriendTagID.Tag0;

    /// <summary>Friends, or sent or received requests, newest first.</summary>
    public static List<long> With(Call call, FriendStatus status) =>
        [.. Friendships.All(call, status).Select(side => side.Other).Where(other => Blocks.Sees(call, other))];

    /// <summary>The friends that a paged request asks for. All its pages go by the logins at the time of the first.</summary>
    public static List<long> Of(Call call, FriendListParam request)
    {
        // A missing ListParam or an offset of 0 begins a new list and moves the mark; later pages
        // leave it alone and sort by the same moment.
        if (request.ListParam is not { Offset: > 0 }) call.Edit<FirstPage>(call.Me).At = call.Now;
        // An OrderParam wins over the plain Order field.
        var order = request.OrderParam ?? new() { Type = request.Order };
        return
        [
            .. Sort(call, Filter(call, request.FilterParam ?? new()), order, call.Get<FirstPage>(call.Me).At)
                .Where(friend => SearchText.Holds(call.Get<ProfileState>(friend).Nickname, request.SearchText)),
        ];
    }

    /// <summary>
    /// For lists without pages: it sorts by the present moment and leaves the FirstPage mark alone,
    /// so it can't disturb a list that is being paged.
    /// </summary>
    public static List<long> Of(Call call, FriendFilterParam? filter, FriendOrderParam? order) =>
        [.. Sort(call, Filter(call, filter ?? new()), order ?? new(), call.Now)];

    public static ListReply Page(Call call, IReadOnlyList<long> players, ListParam? param)
    {
        // FilteredFriendNum counts the whole list given, not just the page, while FriendNum counts
        // the visible friends whichever list is shown.
        var (rows, next) = call.Page(players, param);
        return new ListReply
        {
            FriendInfos = { rows.Select(player => Describe(call, player)) },
            NextOffset = next,
            FriendNum = With(call, FriendStatus.Friend).Count,
            FriendMax = Limits.Of(call, call.Me).FriendMax,
            FilteredFriendNum = players.Count,
        };
    }

    public static FriendInfo Describe(Call call, long player)
    {
        var tree = Trees.Describe(call, player);
        var state = call.Get<TreeState>(player);
        // For IsWateredOrHarvested a watering counts today, but a harvest only until the present
        // fruit ends.
        return new FriendInfo
        {
            UserInfo = call.Describe(player),
            CreateTime = Friendships.With(call, player).Since,
            CanWater = tree.Waterable,
            CanHarvest = tree.FruitsInfo is { Harvestable: true },
            IsWateredOrHarvested =
                state.WasWateredBy(call.Me, call.Today) || call.Now < state.EndOfFruit(call) && state.Harvesters.Contains(call.Me),
            WelcomeMessage = call.Get<ProfileState>(player).Welcome,
            LoginTime = LastLogin(call, player, call.Now),
            TreeItemId = tree.ItemId,
        };
    }

    /// <summary>
    /// A neighbour's last visit depends on the moment asked about. For others the stored sign-in is
    /// returned, and now has no effect.
    /// </summary>
    public static long LastLogin(Call call, long player, long now) =>
        call.Find<Neighbour>(player)?.LastSeen(now) ?? call.Get<AccountState>(player).SignedInAt;

    /// <summary>
    /// A friend must pass all criteria, but one matching tag is enough. An empty tag list, tree id
    /// or text lets everyone through.
    /// </summary>
    static IEnumerable<long> Filter(Call call, FriendFilterParam filter) => With(call, FriendStatus.Friend).Where(friend =>
        (filter.TagIdList.Count == 0 || filter.TagIdList.Any(tag => tag == FriendTagID.TagAll || tag == Friendships.With(call, friend).Tag))
        && (filter.CoordeTreeFilterId == "" || filter.CoordeTreeFilterId == call.Get<RoomLayout>(friend).ItemIn(ItemType.Tree))
        && NeedsHelp(call, friend, filter.Help)
        && (filter.CoordeTreeFilterText == "" || PlayerSearch.Shows(call, friend, filter.CoordeTreeFilterText)));

    /// <summary>
    /// Values other than the three named don't filter.
    /// </summary>
    static bool NeedsHelp(Call call, long friend, FriendFilterHelp help) => help switch
    {
        FriendFilterHelp.AvailableForWatering => Trees.Describe(call, friend).Waterable,
        FriendFilterHelp.AvailableForHarvest => Trees.Describe(call, friend).FruitsInfo is { Harvestable: true },
        FriendFilterHelp.AvailableForHelp => Trees.Describe(call, friend) is { Waterable: true } or { FruitsInfo.Harvestable: true },
        _ => true,
    };

    /// <summary>Friends come newest first, and players found in the order of the search; that order also breaks ties.</summary>
    internal static IEnumerable<long> Sort(Call call, IEnumerable<long> friends, FriendOrderParam order, long now)
    {
        // The last case takes every order not named above for a tag order. False sorts before
        // true, so those who carry the tag come first and the rest keep their order.
        var sorted = order.Type switch
        {
            FriendOrderType.FriendDesc => friends,
            FriendOrderType.FriendAsc => friends.Reverse(),
            FriendOrderType.Login => friends.OrderByDescending(friend => LastLogin(call, friend, now)),
            FriendOrderType.Name =>
                friends.OrderBy(friend => SearchText.Fold(call.Get<ProfileState>(friend).Nickname), StringComparer.Ordinal),
            FriendOrderType.FriendpointDesc => friends.OrderByDescending(friend => Friendships.TotalWith(call, friend)),
            _ => friends.OrderBy(friend => Friendships.With(call, friend).Tag != (FriendTagID)(order.Type - TagOrderOffset)),
        };
        // Turns the ties round as well, so equal friends then come in the opposite of their
        // incoming order.
        return order.Reverse ? sorted.Reverse() : sorted;
    }
}
