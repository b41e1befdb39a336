namespace Varnel.Ostrel.Items;

/// <summary>Master records name their colours like this.</summary>
public enum ColorType
{
    RED,
    ORANGE,
    YELLOW,
    GREEN,
    BLUE,
    PURPLE,
    PINK,
    BROWN,
    BEIGE,
    GRAY,
    WHITE,
    BLACK,
    GOLD,
    SILVER,
    COLORFUL,
    CLEAR,
}
