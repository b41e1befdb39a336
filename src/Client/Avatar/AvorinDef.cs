namespace Varnel.Ostrel.Avatar;

public static partial class AvorinDef
{
    public enum Direction : byte { LEFT_DOWN, RIGHT_DOWN, RIGHT_UP, LEFT_UP, MAX }

    public enum ColorType : byte { BODY, EYE, EYEBROW, MOUTH, CHEEK, MAX, NONE = 255 }

    public enum AvorinItemType : byte
    {
        NORMAL, FRONT_HAIR, BACK_HAIR, ONE_PIECE, TOPS, BOTTOMS, SHOES, ACCESSORY, OUTER, INNER, UNDERWEAR, MAX,
    }

    /// <summary>Which of two worn items lies over the other.</summary>
    public enum ItemPriority : byte { PRI_NORMAL, PRI_UNDERWEAR, PRI_INNER, PRI_OUTER, PRI_ACCESSORY, PRI_MAX }
}
