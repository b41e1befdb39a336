namespace Varnel.Ostrel.Server.People;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Server.Room;
using Varnel.Ostrel.Server.World;

/// <summary>
/// Neighbours go with the seasons, each on a day of their own in the month. The townsfolk put their furniture into new surroundings, and
/// wear other clothes while their own don't suit the season. The characters keep their rooms; they have another pet.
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
        room.Items = Furnish(call, neighbour.Character, isOwn ? neighbour.Character.Room : random.Pick(season.Rooms));
        (outfits.First, outfits.Second) = Dress(call, neighbour.Character, season, random);

        var lacking = Equipment.GoodsOf(call, [outfits.First, outfits.Second], room).FindAll(goods => call.StockOf(goods.ItemId) == 0);
        call.Give(call.Me, lacking, Source.Shop);
    }

    static List<PotEquipItem> Furnish(Call call, Character who, string season)
    {
        var isCharacter = who.Name != "";
        var slots = (isCharacter ? pets : surroundings).Select(slot => slot.WireName()).ToList();
        var added = call.Content.Room(season).EquipItems.Where(item => slots.Contains(item.Position)).ToList();
        // A character's own pet stays where the season's room has none, but a rug or frame goes with the old surroundings.
        var changed = isCharacter ? added.ConvertAll(item => item.Position) : slots;
        return [.. added, .. call.Content.Room(who.Room).EquipItems.Where(item => !changed.Contains(item.Position))];
    }

    /// <summary>Whose own look is out of season wears the clothes of another, if possible one that they like.</summary>
    static (Coordinate First, Coordinate Second) Dress(Call call, Character who, SeasonRules.Season season, Random random)
    {
        var own = who.Avatars.Select(avatar => avatar.Look).ToList();
        var suiting = call.Content.Names<Coordinate>().Except(own).Where(look => IsOf(season.Themes, look)).ToArray();
        random.Shuffle(suiting);
        var others = suiting.OrderByDescending(look => IsOf(who.Taste, look)).ToList();
        return (Wear(0), Wear(1));

        Coordinate Wear(int avatar)
        {
            var look = call.Content.Look(own[avatar]);
            return who.Name != "" || IsOf(season.Themes, own[avatar]) ? look : look.In(call.Content.Look(others[avatar]));
        }
    }

    static bool IsOf(IEnumerable<string> themes, string look) => themes.Any(theme => look.StartsWith(theme + "-", StringComparison.Ordinal));

    /// <summary>The same face and hair in another's clothes.</summary>
    static Coordinate In(this Coordinate person, Coordinate clothes)
    {
        var (worn, others) = (person.Wearing, clothes.Wearing.Clone());
        (others.Shape, others.Eye, others.Eyebrow, others.Nose) = (worn.Shape, worn.Eye, worn.Eyebrow, worn.Nose);
        (others.Mouth, others.Cheek, others.FrontHair, others.BackHair) = (worn.Mouth, worn.Cheek, worn.FrontHair, worn.BackHair);
        person.Wearing = others;
        return person;
    }
}
