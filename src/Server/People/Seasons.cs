namespace Varnel.Ostrel.Server.People;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Server.Player;
using Varnel.Ostrel.Server.Room;
using Varnel.Ostrel.Server.World;

/// <summary>
/// Neighbours go with the seasons, each on a day of their own in the month. They put their furniture into new surroundings, have another
/// pet, and wear other clothes: the townsfolk while their own don't suit the season, the characters as their wardrobes have it.
/// It follows from the neighbour and the month alone.
/// </summary>
static class Seasons
{
    const int DaysOfEveryMonth = 28;

    static readonly ItemType[]
        surroundings =
        [
            ItemType.Sky, ItemType.SkyDecoTop, ItemType.SkyDecoBottom, ItemType.Fence, ItemType.Ground, ItemType.Rug, ItemType.Pot,
            ItemType.Frame,
        ],
        pets = [ItemType.SelfMotion];

    /// <summary>Furnishes and dresses the acting neighbour, unless they have changed this month. They own what they use.</summary>
    public static void Follow(Call call)
    {
        var neighbour = call.Get<Neighbour>(call.Me);
        var day = call.Today.AddDays(-neighbour.Number % DaysOfEveryMonth);
        var month = day.Year * 12 + day.Month;
        if (neighbour.ChangedIn == month) return;

        call.Edit(neighbour).ChangedIn = month;
        var season = call.Rules.Of<SeasonRules>().Seasons.First(season => season.Months.Contains(day.Month));
        var random = new Random(month * 1000 + neighbour.Number);
        var room = call.Edit<RoomLayout>(call.Me);
        var outfits = call.Edit<Outfits>(call.Me);
        var isOwn = random.Next(2) == 0 && season.Rooms.Contains(neighbour.Character.Room);
        var guest = isOwn ? neighbour.Character.Room : random.Pick(season.Rooms);
        room.Items = Furnish(call, neighbour.Character, guest, SlotsOf(call, neighbour.Character, season));
        var looks = LooksOf(call, neighbour.Character, season, day.Month);
        (outfits.First, outfits.Second) = (call.Content.Look(looks[0]), call.Content.Look(looks[1]));
        call.Edit<ProfileState>(call.Me).Portraits = [.. looks.Select(look => $"looks/{look}.png")];

        var lacking = Equipment.GoodsOf(call, [outfits.First, outfits.Second], room).FindAll(goods => call.StockOf(goods.ItemId) == 0);
        call.Give(call.Me, lacking, Source.Shop);
    }

    /// <summary>The characters are known by their rooms, and keep all but the pet while the surroundings suit the season.</summary>
    static ItemType[] SlotsOf(Call call, Character who, SeasonRules.Season season)
    {
        if (who.Name == "") return surroundings;

        var suitsNone = call.Rules.Of<SeasonRules>().Seasons.All(one => !one.Rooms.Contains(who.Room));
        return suitsNone || season.Rooms.Contains(who.Room) ? pets : [.. surroundings, .. pets];
    }

    static List<PotEquipItem> Furnish(Call call, Character who, string season, ItemType[] changing)
    {
        var slots = changing.Select(slot => slot.WireName()).ToList();
        var added = call.Content.Room(season).EquipItems.Where(item => slots.Contains(item.Position)).ToList();
        // One's own pet stays where the season's room has none, but a rug or frame goes with the old surroundings.
        var changed = added.Select(item => item.Position).Concat(changing.Except(pets).Select(slot => slot.WireName())).ToList();
        return [.. added, .. call.Content.Room(who.Room).EquipItems.Where(item => !changed.Contains(item.Position))];
    }

    /// <summary>What a character's two avatars wear in a month, or in 0 as their own.</summary>
    public static string[] LooksOf(Character who, int month) =>
        Dressed(who, who.Wardrobes.FirstOrDefault(one => one.Months.Contains(month))?.Clothes ?? who.Avatars.Select(avatar => avatar.Look));

    static string[] Dressed(Character who, IEnumerable<string> clothes) =>
        [.. who.Avatars.Zip(clothes, (avatar, other) => other == "" || other == avatar.Look ? avatar.Look : $"{avatar.Look}.{other}")];

    /// <summary>
    /// What the two avatars wear. Out of season the townsfolk put on other clothes, but never both the same. The content has portraits of
    /// all that come about.
    /// </summary>
    static string[] LooksOf(Call call, Character who, SeasonRules.Season season, int month)
    {
        if (who.Name != "") return LooksOf(who, month);

        string[] own = [.. who.Avatars.Select(avatar => avatar.Look)];
        var instead = call.Rules.Of<SeasonRules>().Instead;
        string[] clothes = [.. own.Select(look => Suits(look) ? look : instead.GetValueOrDefault(look)?.FirstOrDefault(Suits) ?? look)];
        return clothes[0] == clothes[1] ? own : Dressed(who, clothes);

        bool Suits(string look) => season.Themes.Any(theme => look.StartsWith(theme + "-", StringComparison.Ordinal));
    }
}
