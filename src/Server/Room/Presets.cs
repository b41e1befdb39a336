namespace Varnel.Ostrel.Server.Room;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;

/// <summary>The content's whole outfits and layouts. Each caller gets a copy.</summary>
public static class Presets
{
    /// <param name="name">"rain-frog", or "rain-frog.honey-bee" for the face and hair of the first in the clothes of the second.</param>
    public static Coordinate Look(this Content content, string name)
    {
        if (name.Split('.') is not [var person, var clothes]) return content.Get<Coordinate>(name).Clone().Complete();

        var (look, worn) = (content.Look(person), content.Look(clothes).Wearing);
        var own = look.Wearing;
        (worn.Shape, worn.Eye, worn.Eyebrow, worn.Nose) = (own.Shape, own.Eye, own.Eyebrow, own.Nose);
        (worn.Mouth, worn.Cheek, worn.FrontHair, worn.BackHair) = (own.Mouth, own.Cheek, own.FrontHair, own.BackHair);
        look.Wearing = worn;
        return look;
    }

    public static PotEquipItemInfo Room(this Content content, string name) => content.Get<PotEquipItemInfo>(name).Clone();
}
