namespace Varnel.Ostrel.Avatar;

/// <summary>The vocabulary of the avatar's rig: facings, kinds of items, names of nodes, depths and palettes.</summary>
public static partial class AvorinDef
{
    public enum Direction : byte { LEFT_DOWN, RIGHT_DOWN, RIGHT_UP, LEFT_UP, MAX }

    public enum ColorType : byte { BODY, EYE, EYEBROW, MOUTH, CHEEK, MAX, NONE = 255 }

    /// <summary>Whether the eyes' colours come from the palette or from the eye item itself.</summary>
    public enum EyeColorType : byte { PALLET_INDEX, IMMEDIATE_VALUE }

    public enum AvorinItemType : byte
    {
        NORMAL, FRONT_HAIR, BACK_HAIR, ONE_PIECE, TOPS, BOTTOMS, SHOES, ACCESSORY, OUTER, INNER, UNDERWEAR, MAX,
    }

    /// <summary>Which of two worn items lies over the other.</summary>
    public enum ItemPriority : byte { PRI_NORMAL, PRI_UNDERWEAR, PRI_INNER, PRI_OUTER, PRI_ACCESSORY, PRI_MAX }

    public enum CustomPartsType : byte { EYE_L, EYE_R, EYEBROW_L, EYEBROW_R, NOSE, MOUTH, CHEEK, MAX }

    static readonly string[] directionNames = [LeftDown, RightDown, RightUp, LeftUp];

    public static bool IsRight(Direction direction) => direction is Direction.RIGHT_DOWN or Direction.RIGHT_UP;

    public static bool IsFront(Direction direction) => direction is Direction.LEFT_DOWN or Direction.RIGHT_DOWN;

    /// <summary><see cref="Direction.MAX"/> for a text that names none.</summary>
    public static Direction GetDirectionFromString(string? text) =>
        Array.IndexOf(directionNames, text) is >= 0 and var index ? (Direction)index : Direction.MAX;

    public static string GetDirectionFromEnum(Direction direction) => directionNames.ElementAtOrDefault((int)direction) ?? "";
}
