namespace Varnel.Ostrel.Server.Friends;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.Player;
using Varnel.Ostrel.Server.Room;
using Varnel.Ostrel.Server.World;
using static Varnel.Ostrel.Server.World.SearchText;

/// <summary>Finds other players.</summary>
static class PlayerSearch
{
    const int CharactersLead = 20;

    /// <summary>Whom the player has asked already is found only by code. Without a text, strangers are recommended.</summary>
    public static List<long> Find(Call call, FriendSearchType type, string text)
    {
        var others = call.All<AccountState>().Select(account => account.Owner)
            .Where(other => other != call.Me && Blocks.Sees(call, other)).Order();
        var open = others.Where(other => Friendships.With(call, other).Status != FriendStatus.Applying);
        return type switch
        {
            FriendSearchType.Mycode => [.. others.Where(other => Fold(call.Get<AccountState>(other).Mycode) == Fold(text))],
            FriendSearchType.Profile when text == "" => Recommend(call, open),
            FriendSearchType.Profile => [.. open.Where(other => Tells(call, other, text))],
            _ when text == "" => [],
            _ => [.. open.Where(other => Holds(call.Get<ProfileState>(other).Nickname, text))],
        };
    }

    /// <summary>Whether the word is in the player's profile, or in the name of their tree or of something that they wear.</summary>
    public static bool Shows(Call call, long player, string word)
    {
        var outfits = call.Get<Outfits>(player);
        var itemIds = outfits.First.WornIds().Concat(outfits.Second.WornIds()).Append(call.Get<RoomLayout>(player).ItemIn(ItemType.Tree));
        return Tells(call, player, word) || itemIds.Any(id => call.Content.Items.TryGetValue(id, out var item) && Holds(item.Name, word));
    }

    static bool Tells(Call call, long player, string words)
    {
        var profile = call.Get<ProfileState>(player);
        var all = string.Join('\n', [profile.Nickname, profile.Welcome, profile.Introduction, .. profile.AvatarIntroductions]);
        return words.Split([' ', '　'], StringSplitOptions.RemoveEmptyEntries).All(word => Holds(all, word));
    }

    /// <summary>
    /// In another order each day. The named characters stand far ahead, unless they accept nobody; but the last one whom the player doesn't
    /// ask isn't always the first.
    /// </summary>
    static List<long> Recommend(Call call, IEnumerable<long> players)
    {
        var order = call.All<AccountState>().Select(account => account.Owner).Order().ToArray();
        new Random(call.Today.DayNumber).Shuffle(order);
        return
        [
            .. players.Where(other => !Friendships.IsFriend(call, other) && call.Get<ProfileState>(other).Nickname != "")
                .OrderBy(other => (Array.IndexOf(order, other) + 1) * (Leads(other) ? 1 : CharactersLead)),
        ];

        bool Leads(long other) => Neighbours.CharacterOf(call, other) is { Name: not "", Temper: not Temper.Shy };
    }
}
