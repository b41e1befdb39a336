namespace Varnel.Ostrel.Server.Visits;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Server.Friends;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.Player;
using Varnel.Ostrel.Server.Room;
using Varnel.Ostrel.Server.World;

/// <summary>Whom the acting player visits next, and what they find there.</summary>
public static class Hosts
{
    const string NoHost = "おでかけ先が見つかりませんでした。";
    const string NoFriend = "おでかけできるフレンドがいません。\n「きままに」で出会った人に\nフレンド申請してみましょう。";

    /// <summary>
    /// A neighbour whose tree wants a hand, if there is one; rather who hasn't been visited lately, and whose room looks the least like those
    /// that the player has just seen.
    /// </summary>
    public static long AtRandom(Call call)
    {
        var recent = call.Get<VisitState>(call.Me).Hosts;
        var neighbours = Neighbours.Pick(call, int.MaxValue);
        if (neighbours.Length == 0) throw new Refusal(NoHost);

        var seen = new Dictionary<string, int>();
        foreach (var (when, room) in recent.Take(call.Rules.Of<VisitRules>().RecentRooms).Append(call.Me).Reverse().Index())
            foreach (var item in Sight(room)) seen[item] = when + 1;
        return neighbours.OrderByDescending(one => IsWorthTheWay(call, one))
            .ThenByDescending(one => recent.IndexOf(one) is >= 0 and var visitsAgo ? visitsAgo : recent.Count)
            .ThenBy(one => Sight(one).Sum(item => seen.GetValueOrDefault(item))).First();

        IEnumerable<string> Sight(long host) => new[] { ItemType.Pot, ItemType.Ground, ItemType.Bed }.Select(call.Get<RoomLayout>(host).ItemIn);
    }

    /// <summary>
    /// Round and round the list, but to nobody twice a day before all have had their visit, though the order changes on the way. Then it
    /// leads back to those whose trees the player has left as they were. Where the player has put dear friends first, by points or by a
    /// mark, each day begins with them. Whoever has left the list since the last visit, watered or hidden, has made room there for the next.
    /// </summary>
    public static long NextFriend(Call call, List<long> friends, FriendOrderType order)
    {
        if (friends.Count == 0 && FriendLists.With(call, FriendStatus.Friend).Count > 0)
            throw new Refusal("しぼりこみに合うフレンドがいません。\nフレンドのリストで\nしぼりこみをかえてみましょう。");
        if (friends.Count == 0) throw new Refusal(NoFriend);

        var state = call.Get<VisitState>(call.Me);
        var dearFirst = order is FriendOrderType.FriendpointDesc or >= FriendOrderType.Tag0Asc;
        var next = dearFirst ? 0
            : friends.IndexOf(state.LastFriend) is >= 0 and var place ? place + 1
            : state.LastPlace;
        return friends.Skip(next).Concat(friends.Take(next)).OrderByDescending(friend => IsWorthTheWay(call, friend))
            .ThenBy(friend => VisitedToday(call, friend)).First();
    }

    /// <summary>For the search for a tree's fruit, which ends when it would lead to the same room again.</summary>
    public static long NextGrower(Call call, List<long> growers) =>
        growers.Count == 0 || growers.SequenceEqual([call.Get<VisitState>(call.Me).Hosts.FirstOrDefault()])
            ? throw new Refusal(NoFriend, "VisitorTreeNotFound")
            : growers.MinBy(friend => VisitedToday(call, friend));

    /// <summary>Who has waited longest for their visit to be returned, if possible one whose tree has something to do for the player.</summary>
    public static long NextVisitor(Call call)
    {
        var from = call.Get<VisitState>(call.Me).ReturnFrom;
        return WaitingVisits(call).Reverse().OrderByDescending(visit => MayHelp(call, visit.Visitor)).ThenBy(visit => visit.At < from)
            .FirstOrDefault()?.Visitor
            ?? throw new Refusal("おかえしできる相手がいません。\n「きままに」なら、いますぐ\nだれかのお部屋へ行けます。");
    }

    /// <summary>
    /// The visits that the player hasn't returned, the latest first. Times in the future are from before the clock was set back: such a
    /// visit could never be returned, and whoever was visited then comes anew.
    /// </summary>
    public static IEnumerable<Footprints.Footprint> WaitingVisits(Call call)
    {
        var state = call.Get<VisitState>(call.Me);
        return Footprints.Of(call).Where(visit => visit.At <= call.Now
            && state.ReturnedAt.GetValueOrDefault(visit.Visitor) is var returned && (returned < visit.At || call.Now < returned));
    }

    /// <summary>Whether the player can water or harvest this tree now.</summary>
    public static bool MayHelp(Call call, long host) =>
        Trees.Describe(call, host) is { Waterable: true } or { FruitsInfo.Harvestable: true };

    /// <summary>
    /// For the guided visits: a stranger whose tree is made to take water, or to bear fruit. It is one of the town's characters, whose room
    /// and clothes are the least like the player's own.
    /// </summary>
    public static long ForGuide(Call call, bool withFruit)
    {
        var own = Look(call.Me).ToHashSet();
        var hosts = Neighbours.Pick(call, int.MaxValue, IsFit);
        if (hosts.Length == 0) throw new Refusal(NoHost);

        var host = hosts.OrderByDescending(IsCharacter).ThenBy(one => Look(one).Count(own.Contains)).First();

        var tree = call.Edit<TreeState>(host);
        tree.Water = 0;
        tree.FruitUntil = withFruit ? call.Now + call.Rules.Of<TreeRules>().FruitHours * Time.Hour : 0;
        tree.Harvesters.Remove(call.Me);
        return host;

        bool IsCharacter(long one) => call.Content.Find<Character>(Neighbours.CharacterOf(call, one)!.Name) != null;

        IEnumerable<string> Look(long player) =>
            call.Get<RoomLayout>(player).Items.Select(item => item.ItemId).Concat(call.Get<Outfits>(player).First.WornIds())
                .Concat(call.Get<Outfits>(player).Second.WornIds());

        bool IsFit(Neighbour one) =>
            one.Character.Temper != Temper.Shy && Friendships.With(call, one.Owner).Status == FriendStatus.NoneFriend
            && !call.Get<TreeState>(one.Owner).WasWateredBy(call.Me, call.Today);
    }

    /// <summary>Notes the visit, and describes the room.</summary>
    public static VisitorHomeReply Enter(Call call, long host)
    {
        var state = call.Edit<VisitState>(call.Me);
        state.Hosts = [.. state.Hosts.Prepend(host).Distinct().Take(call.Rules.Of<VisitRules>().RecentHosts)];
        state.ReturnedAt[host] = call.Now;

        var user = call.Describe(host);
        return call.Gather(host, new VisitorHomeReply
        {
            Mycode = user.Mycode,
            UserInfo = user,
            Coord = call.Get<Outfits>(host).ToBundle(),
            PotItems = { call.Get<RoomLayout>(host).Items },
            WelcomeMessage = call.Get<ProfileState>(host).Welcome,
            Level = call.Get<Growth>(host).Level,
            TreeInfo = Trees.Describe(call, host),
            Energy = call.EnergyOf(call.Get<Growth>(call.Me)),
            VoziYellButtonStatus = Yells.StatusOf(call, host),
            FriendStatus = Friendships.With(call, host).Status,
            IsLiked = Likes.HasLiked(call, host),
            CanSubscriptionRecoveryEnergy = Cares.CanRecoverEnergy(call),
        });
    }

    /// <summary>A neighbour whose tree a player has helped may soon come over in return.</summary>
    public static void MayReturnVisit(Call call, long host)
    {
        if (Neighbours.IsOne(call, call.Me) || Neighbours.CharacterOf(call, host) is not { Temper: var temper }) return;

        var rules = call.Rules.Of<VisitRules>();
        var returns = temper == Temper.Eager || call.Random.NextDouble() < rules.ReturnChance;
        if (!returns) return;

        var minutes = call.Random.Next(1, rules.ReturnMinutes + 1);
        call.Later(call.Now + minutes * Time.Minute, new NeighbourWaters { TreeOwner = call.Me }, host);
    }

    /// <summary>
    /// Not the room that the player leaves, or has just left, whatever its tree still wants. A tired player can't help anywhere, and goes
    /// round among all.
    /// </summary>
    static bool IsWorthTheWay(Call call, long host) =>
        host != call.Get<VisitState>(call.Me).Hosts.FirstOrDefault()
        && call.EnergyOf(call.Get<Growth>(call.Me)) >= call.Rules.Settings.EnergySetting.ConsumeSetting.Water
        && MayHelp(call, host);

    /// <summary>
    /// When the player was last in the host's room; 0 if that wasn't today. A time in the future is from before the clock was set back.
    /// </summary>
    static long VisitedToday(Call call, long host)
    {
        var at = call.Get<VisitState>(call.Me).ReturnedAt.GetValueOrDefault(host);
        return at <= call.Now && Time.DayOf(at) == call.Today ? at : 0;
    }
}
