namespace Varnel.Ostrel.Server.People;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Server.Player;
using Varnel.Ostrel.Server.Tutorial;
using Varnel.Ostrel.Server.World;

/// <summary>How the neighbours move in, and what a newer version of the game brings them.</summary>
public sealed class Settlement : Document
{
    const int Doubles = 6, Purse = 100_000;

    /// <summary>The traits that they have been given, by their stored names.</summary>
    public List<string> Traits { get; set; } = [];

    /// <summary>
    /// Lets the neighbours move in, and later also the characters that are new to the game. Signing in does so, since the title needs none.
    /// </summary>
    public static void Begin(Call call)
    {
        if (call.Options.Population == Population.Nobody) return;

        RenewWords(call);
        var old = Neighbours.All(call).ToList();
        var characters = call.Content.All<Character>().Where(who => old.All(one => one.Character.Name != who.Name)).ToList();
        var townsfolk = old.Count > 0 ? [] : TownMixer.Mix(call).Take((int)call.Options.Population - characters.Count);
        foreach (var (index, who) in characters.Concat(townsfolk).Index()) MoveIn(call.As(Players.Open(call).Owner), old.Count + index, who);

        var given = call.Edit<Settlement>(0).Traits;
        foreach (var trait in Hooks.Of<INeighbourTrait>())
        {
            var name = StoredAttribute.NameOf(trait.GetType());
            var known = given.Contains(name) ? old.Count : 0;
            foreach (var neighbour in Neighbours.All(call).Skip(known)) trait.Give(call.As(neighbour.Owner), neighbour);
            if (known == 0) given.Add(name);
        }
    }

    static void MoveIn(Call call, int number, Character who)
    {
        call.Edit<Neighbour>(call.Me).Number = number;
        Introduce(call, who);
        call.Edit<TutorialState>(call.Me).SkipFirst();
        call.Edit<Growth>(call.Me).Level = who.Level;
        Seasons.Follow(call);
        Collect(call, who);
    }

    static void Introduce(Call call, Character who)
    {
        call.Edit<Neighbour>(call.Me).Character = who.Clone();
        var profile = call.Edit<ProfileState>(call.Me);
        profile.Nickname = who.Nickname;
        profile.Introduction = who.Introduction;
        profile.Welcome = who.Welcome;
        profile.AvatarNames = [.. who.Avatars.Select(avatar => avatar.Name)];
        profile.AvatarIntroductions = [.. who.Avatars.Select(avatar => avatar.Introduction)];
    }

    /// <summary>They may have other words to say.</summary>
    static void RenewWords(Call call)
    {
        var manners = call.Content.All<Townsfolk>().SelectMany(lists => lists.Manners).ToDictionary(manner => manner.Name);
        foreach (var neighbour in Neighbours.All(call))
        {
            var who = neighbour.Character;
            var renewed = call.Content.Find<Character>(who.Name)
                ?? new Character(who) { Voice = manners.GetValueOrDefault(who.Manner)?.Voice ?? who.Voice };
            if (!renewed.Equals(who)) Introduce(call.As(neighbour.Owner), renewed);
        }
    }

    /// <summary>Of the themes that they like they have some items to spare, and wish for others.</summary>
    static void Collect(Call call, Character who)
    {
        var liked = Neighbours.LikedBy(call, who);
        Reward[] goods =
        [
            .. liked.Take(Doubles).Select(id => new Reward { ItemId = id, Qty = call.Random.Next(2, 5) }),
            new() { ItemId = Wallet.VoziId, Qty = Purse },
            new() { ItemId = Wallet.ZoridoId, Qty = Purse },
        ];
        call.Give(call.Me, goods, Source.Start);
        Neighbours.Wish(call, liked);
    }
}
