namespace Varnel.Ostrel.Server.People;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Server.Daily;
using Varnel.Ostrel.Server.World;

/// <summary>The players whom the server plays. They are ordinary players and act by the same rules.</summary>
public static class Neighbours
{
    const int Wishes = 8, MostDesired = 2;

    static readonly int[] pastDeeds = [33, 12, 2, 0, 4, 1, 14];

    /// <summary>In the order of their numbers.</summary>
    public static IEnumerable<Neighbour> All(Call call) => call.All<Neighbour>().OrderBy(neighbour => neighbour.Number);

    public static bool IsOne(Call call, long player) => call.Find<Neighbour>(player) is not null;

    /// <summary>Null for a real player.</summary>
    public static Character? CharacterOf(Call call, long player) => call.Find<Neighbour>(player)?.Character;

    /// <summary>The character of <c>world/neighbours/NAME.json</c>.</summary>
    public static long Named(Call call, string name) =>
        All(call).FirstOrDefault(neighbour => neighbour.Character.Name == name)?.Owner
        ?? throw new InvalidOperationException($"There is no neighbour '{name}'");

    /// <summary>Different neighbours at random, whom the acting player hasn't hidden and with whom there is no block.</summary>
    public static long[] Pick(Call call, int count, Func<Neighbour, bool>? fits = null)
    {
        var all = All(call).Where(neighbour => neighbour.Owner != call.Me).ToArray();
        call.Random.Shuffle(all);
        return [.. all.Where(one => Blocks.Sees(call, one.Owner) && fits?.Invoke(one) != false).Take(count).Select(one => one.Owner)];
    }

    /// <summary>
    /// One of the acting neighbour's own lines: <c>Say(call, voice => voice.Thanks)</c>. They take turns, or a good friend would soon
    /// hear the same again and again.
    /// </summary>
    public static string Say(Call call, Func<Voice, IReadOnlyList<string>> lines) => Say(call, lines(CharacterOf(call, call.Me)!.Voice));

    public static string Say(Call call, IReadOnlyList<string> lines) => call.Random.PickInTurn(lines, call.Edit<Neighbour>(call.Me).Said);

    /// <summary>Lets a neighbour answer the acting player soon. Real players answer by themselves.</summary>
    public static void Answer(Call call, long other, AgendaEntry answer, int longestSeconds)
    {
        if (IsOne(call, other) && !IsOne(call, call.Me)) call.Later(call.Now + Pause(call, longestSeconds), answer, other);
    }

    /// <summary>How long a neighbour thinks: up to so many seconds, and at least half of them.</summary>
    public static long Pause(Call call, int longestSeconds)
    {
        var longest = longestSeconds * Time.Second;
        return call.Random.NextInt64(longest / 2, longest);
    }

    /// <summary>The acting neighbour does something that players see, so lists mustn't show them as long gone.</summary>
    public static void DropIn(Call call)
    {
        if (call.Find<Neighbour>(call.Me) is { } one && call.Now - one.LastSeen(call.Now) >= Time.Day)
            call.Edit(one).DroppedInAt = call.Now;
    }

    /// <summary>The acting neighbour has got something that they wished for, and now wishes for something else.</summary>
    public static void WishAnew(Call call)
    {
        call.Edit<ItemMarks>(call.Me).Wishes.RemoveAll(wish => call.StockOf(wish.ItemId) > 0);
        Wish(call, LikedBy(call, CharacterOf(call, call.Me)!));
    }

    /// <summary>For scripts and the crowd: gives the acting player so many friends, the characters first, of all ranks.</summary>
    public static void Befriend(Call call, int count)
    {
        var willing = All(call).Where(one => one.Character.Temper is not (Temper.Shy or Temper.Closed) && !Blocks.Between(call, one.Owner));
        var lacking = count - Friendships.All(call).Count();
        foreach (var neighbour in willing.Where(one => !Friendships.IsFriend(call, one.Owner)).Take(lacking))
        {
            Friendships.Set(call, neighbour.Owner, FriendStatus.Friend);
            for (var i = 0; i < pastDeeds[neighbour.Number % pastDeeds.Length]; i++)
                Friendships.Earn(call.As(neighbour.Owner), call.Me, (FriendPointKind)(i % 3));
        }
    }

    /// <summary>Adds what the acting neighbour lacks of these items, until they have wishes enough.</summary>
    internal static void Wish(Call call, string[] liked)
    {
        var wishes = call.Edit<ItemMarks>(call.Me).Wishes;
        var lacking = liked.Where(id => call.StockOf(id) == 0).Except(wishes.Select(wish => wish.ItemId)).Take(Wishes - wishes.Count);
        foreach (var id in lacking.ToList())
            wishes.Add(new ItemInfo { ItemId = id, AddAt = call.Now, IsDesired = wishes.Count(wish => wish.IsDesired) < MostDesired });
    }

    /// <summary>The items of the themes that a neighbour likes, shuffled; what is only announced comes later.</summary>
    internal static string[] LikedBy(Call call, Character who)
    {
        var liked = who.Taste.SelectMany(theme => call.Content.Get<ItemTheme>(theme).ItemIdList).ToArray();
        call.Random.Shuffle(liked);
        return [.. liked.Where(id => !(call.Content.Items.GetValueOrDefault(id)?.StartAt > call.Now))];
    }
}
