namespace Varnel.Ostrel.Outfit;

using Varnel.Ostrel.Proto;

/// <summary>Finds what is worn.</summary>
public static class FashionProtoExteinsion
{
    public static bool IsEquipped(this Wearing wearing, string id) => wearing.GetEquipped(id) != null;

    public static WearingItem? GetEquipped(this Wearing wearing, string id) => wearing.Slots().Concat(wearing.Layers()).FirstOrDefault(item => item.Id == id);

    static IEnumerable<WearingItem> Slots(this Wearing worn) =>
    [
        worn.Shape, worn.Eye, worn.Eyebrow, worn.Nose, worn.Mouth, worn.Cheek,
        worn.FrontHair, worn.BackHair, worn.Tops, worn.Bottoms, worn.Onepiece, worn.Shoes,
    ];

    static IEnumerable<WearingItem> Layers(this Wearing worn) =>
        worn.Skins.Concat(worn.Inners).Concat(worn.Outers).Concat(worn.Accessories).Concat(worn.HairAccessories);
}
