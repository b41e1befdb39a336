namespace Varnel.Ostrel.Server.Room;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.Player;
using Varnel.Ostrel.Server.Quests;
using Varnel.Ostrel.Server.World;

/// <summary>What players wear and have placed.</summary>
public static class Equipment
{
    /// <summary>
    /// How many copies of an item are in use: on the avatars, or in the room. A set counts like its most worn part, as in the client.
    /// </summary>
    public static int CountOf(Call call, long player, string itemId)
    {
        var outfits = call.Get<Outfits>(player);
        var parts = call.Item(itemId).SetItemIds.DefaultIfEmpty(itemId);
        return parts.Max(part => Worn(outfits.First, part) + Worn(outfits.Second, part))
            + call.Get<RoomLayout>(player).Items.Count(item => item.ItemId == itemId);

        static int Worn(Coordinate coordinate, string itemId) =>
            coordinate.PerfumeId == itemId || coordinate.WornIds().Contains(itemId) ? 1 : 0;
    }

    /// <summary>Dresses both avatars in what the player has or they wear already. An empty picture keeps the one before.</summary>
    public static void Dress(Call call, CoordinateParameter request)
    {
        var outfits = call.Edit<Outfits>(call.Me);
        var worn = Ids(outfits.First).Concat(Ids(outfits.Second)).ToHashSet();
        if (request.Coordinate1 is not { } first || request.Coordinate2 is not { } second) throw new Refusal("コーデを選んでください。");
        if (Ids(first).Concat(Ids(second)).Any(id => !worn.Contains(id) && !Has(call, id))) throw new Refusal("持っていないアイテムがあります。");

        first.Complete();
        second.Complete();
        var isChanged = !first.Equals(outfits.First) || !second.Equals(outfits.Second);
        outfits.First = first;
        outfits.Second = second;
        var portraits = call.Edit<ProfileState>(call.Me).Portraits;
        foreach (var (index, address) in new[] { request.PelorinThumbUrl1, request.PelorinThumbUrl2 }.Index())
        {
            if (address == "") continue;

            // Lists that are open still show the old one.
            call.Later(call.Now + Time.Hour, new PictureExpires { Picture = portraits[index] });
            portraits[index] = call.OwnPicture(address);
        }
        if (isChanged) StyleTasks.Dressed(call, outfits.First, outfits.Second);

        static IEnumerable<string> Ids(Coordinate coordinate) =>
            coordinate.PerfumeId == "" ? coordinate.WornIds() : coordinate.WornIds().Append(coordinate.PerfumeId);
    }

    /// <summary>What both avatars newly wear needs two copies. Not so perfumes: the client fills in a standard one unasked.</summary>
    public static void CheckCopies(Call call, CoordinateParameter request)
    {
        var outfits = call.Get<Outfits>(call.Me);
        var shared = OnBoth(request.Coordinate1, request.Coordinate2).Except(OnBoth(outfits.First, outfits.Second));
        if (shared.Any(id => CopiesOf(call, id) < 2)) throw new Refusal("所持数が足りません。");

        static IEnumerable<string> OnBoth(Coordinate? one, Coordinate? other) => (one?.WornIds() ?? []).Intersect(other?.WornIds() ?? []);
    }

    /// <summary>One of each item that outfits and a room consist of; hair as its set.</summary>
    public static List<Reward> GoodsOf(Call call, IEnumerable<Coordinate> outfits, RoomLayout room) =>
    [
        .. outfits.SelectMany(outfit => outfit.WornIds().Append(outfit.PerfumeId)).Concat(room.Items.Select(item => item.ItemId))
            .Where(call.Content.Items.ContainsKey).Select(id => call.Content.SetOf(call.Item(id)).Id).Distinct()
            .Select(id => new Reward { ItemId = id, Qty = 1 }),
    ];

    /// <summary>Whether a player has the item, or the set that it is a part of.</summary>
    public static bool Has(Call call, string itemId) => CopiesOf(call, itemId) > 0;

    /// <summary>The ids of all worn items, in the order of the slots.</summary>
    public static IEnumerable<string> WornIds(this Coordinate coordinate) =>
        coordinate.Wearing is { } worn ? worn.Items().Select(item => item.Id).Where(id => id != "") : [];

    /// <summary>Fills in the parts that clients read without asking, wherever they are still missing.</summary>
    public static Coordinate Complete(this Coordinate coordinate)
    {
        var worn = coordinate.Wearing ??= new();
        worn.Shape ??= new();
        worn.Eye ??= new();
        worn.Eyebrow ??= new();
        worn.Nose ??= new();
        worn.Mouth ??= new();
        worn.Cheek ??= new();
        worn.FrontHair ??= new();
        worn.BackHair ??= new();
        worn.Tops ??= new();
        worn.Bottoms ??= new();
        worn.Onepiece ??= new();
        worn.Shoes ??= new();

        var face = coordinate.FaceAdjust ??= new();
        face.Eye ??= new();
        face.EyeBrow ??= new();
        face.Nose ??= new();
        face.Mouth ??= new();
        face.Cheek ??= new();

        coordinate.BodyAdjust ??= new();
        coordinate.Color ??= new();
        coordinate.ExpandColor ??= new();
        return coordinate;
    }

    static int CopiesOf(Call call, string itemId) =>
        Math.Max(call.StockOf(itemId), call.StockOf(call.Content.SetOf(call.Item(itemId)).Id));

    static IEnumerable<WearingItem> Items(this Wearing worn) =>
        new[]
        {
            worn.Shape, worn.Eye, worn.Eyebrow, worn.Nose, worn.Mouth, worn.Cheek, worn.FrontHair, worn.BackHair,
            worn.Tops, worn.Bottoms, worn.Onepiece, worn.Shoes,
        }.Where(item => item is not null)
        .Concat(worn.Skins).Concat(worn.Inners).Concat(worn.Outers).Concat(worn.Accessories).Concat(worn.HairAccessories);
}
