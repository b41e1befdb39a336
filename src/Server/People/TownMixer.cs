/*
 * Produces characters lazily from the townsfolk lists in the call's content. The outer Mix pairs
 * shuffled nicknames with shuffled avatar names, form by form, and the inner Mix turns each pair
 * into a character with tastes, a room, habits and dressed avatars. Both draw from call.Random,
 * and since the outer one is an iterator, nothing is drawn until the caller enumerates.
 */
namespace Varnel.Ostrel.Server.People;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Server.Room;
using Varnel.Ostrel.Server.World;

/// <summary>
/// Mixes neighbours from the lists of <c>world/townsfolk.json</c>. No two share a nickname, and only a crowd shares its avatars' names.
/// </summary>
static class TownMixer
{
    /// <summary>
    /// The upper bound of Random.Next is exclusive, so levels run from 3 to 59.
    /// </summary>
    const int TopLevel = 60;

    /// <summary>
    /// Picked at random, so an hour listed twice, such as 21, is twice as likely as one listed
    /// once.
    /// </summary>
    static readonly int[] hours = [6, 7, 7, 8, 10, 12, 12, 15, 17, 18, 19, 20, 20, 21, 21, 22, 22, 23, 0];
    /// <summary>
    /// Taken in turn by index, not at random: index 6 gives 3 days, index 10 gives 90, and index 11
    /// starts over with 0.
    /// </summary>
    static readonly int[] daysAway = [0, 0, 2, 0, 6, 0, 3, 20, 0, 6, 90];

    public static IEnumerable<Character> Mix(Call call)
    {
        // The bare form comes first, so altered nicknames appear only once the plain ones are used
        // up.
        foreach (var lists in call.Content.All<Townsfolk>())
            foreach (var form in lists.NicknameForms.Prepend("{0}"))
            {
                var nicknames = lists.Nicknames.ToArray();
                call.Random.Shuffle(nicknames);
                var avatarNames = lists.AvatarNames.ToArray();
                call.Random.Shuffle(avatarNames);
                foreach (var (index, nickname) in nicknames.Index())
                    yield return Mix(call, lists, form.Replace("{0}", nickname), avatarNames[index % avatarNames.Length], index);
            }
    }

    static Character Mix(Call call, Townsfolk lists, string nickname, string avatarNames, int index)
    {
        var random = call.Random;
        var manner = random.Pick(lists.Manners);
        var themes = call.Content.All<ItemTheme>().Where(theme => theme.ItemIdList.Count > 0).ToList();
        // Both picks may be the same theme; its id is then stored once, but both avatars still
        // dress by it.
        ItemTheme[] taste = [random.Pick(themes), random.Pick(themes)];
        var rooms = call.Content.Names<PotEquipItemInfo>();
        var suiting = rooms.Where(name => call.Content.Room(name).EquipItems.Any(item => taste[0].ItemIdList.Contains(item.ItemId))).ToList();
        var who = new Character
        {
            Nickname = nickname,
            Introduction = random.Pick(manner.Introductions).Replace("{0}", taste[0].Name),
            Welcome = random.Pick(manner.Welcomes),
            Room = suiting.Count > 0 ? suiting[index % suiting.Count] : random.Pick(rooms),
            Level = random.Next(3, TopLevel),
            Taste = { taste.Select(theme => theme.Id).Distinct() },
            Hour = random.Pick(hours),
            DaysAway = daysAway[index % daysAway.Length],
            Voice = manner.Voice,
            Manner = manner.Name,
        };

        // They dress in what they like, as far as that has looks, and never both avatars alike.
        var looks = call.Content.Names<Coordinate>().ToArray();
        random.Shuffle(looks);
        foreach (var (name, theme) in avatarNames.Split(' ').Zip(taste))
        {
            // The dash keeps theme "ab" from matching a look of theme "abc". Without a matching
            // look the first free one serves, so there must be at least as many looks as avatars.
            var free = looks.Except(who.Avatars.Select(avatar => avatar.Look));
            who.Avatars.Add(new CharacterAvatar
            {
                Name = name,
                Introduction = random.Pick([.. lists.AvatarIntroductions.Except(who.Avatars.Select(avatar => avatar.Introduction))]),
                Look = free.FirstOrDefault(look => look.StartsWith(theme.Id + "-", StringComparison.Ordinal)) ?? free.First(),
            });
        }
        return who;
    }
}
