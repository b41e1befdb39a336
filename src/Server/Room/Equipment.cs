namespace Varnel.Ostrel.Server.Room;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;

/// <summary>What players wear and have placed.</summary>
public static class Equipment
{
    /// <summary>How many places use an item: avatars that wear it, or the room.</summary>
    public static int CountOf(Call call, long player, string itemId)
    {
        var outfits = call.Get<Outfits>(player);
        return Worn(outfits.First, itemId) + Worn(outfits.Second, itemId) + call.Get<RoomLayout>(player).Items.Count(item => item.ItemId == itemId);

        static int Worn(Coordinate coordinate, string itemId) => coordinate.PerfumeId == itemId || coordinate.WornIds().Contains(itemId) ? 1 : 0;
    }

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

    static IEnumerable<WearingItem> Items(this Wearing worn) =>
        new[]
        {
            worn.Shape, worn.Eye, worn.Eyebrow, worn.Nose, worn.Mouth, worn.Cheek, worn.FrontHair, worn.BackHair,
            worn.Tops, worn.Bottoms, worn.Onepiece, worn.Shoes,
        }.Where(item => item is not null).Concat(worn.Skins).Concat(worn.Inners).Concat(worn.Outers).Concat(worn.Accessories).Concat(worn.HairAccessories);
}
