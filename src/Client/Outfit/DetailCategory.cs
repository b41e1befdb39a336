namespace Varnel.Ostrel.Outfit;

/// <summary>One list of the closet. What is worn has the number of its item type; the outfit book's lists follow.</summary>
public enum DetailCategory
{
    None = 0,
    Face = 1, Eye, EyeBrow, Nose, Mouth, Cheek,
    Hair = 100, FrontHair, BackHair,
    Tops = 200, Bottoms, Onepiece, Outer, Inner, Shoes,
    AccessoryHead = 300, AccessoryHair, AccessoryFace, AccessoryRight, AccessoryLeft, AccessoryBody, AccessoryBack,
    AccessorySkin, AccessoryEyemask,
    Perfume = 500,
    CoordAll = 9000, CoordGroupA, CoordGroupB, CoordGroupC, CoordGroupD, CoordGroupE,
}
