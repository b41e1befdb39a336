/*
 * ScreenAttribute maps each LayerStyle to one of these for the way in and one for the way out.
 */
namespace Varnel.Ostrel;

/// <summary>How a screen comes and goes.</summary>
public enum LayerTransitionType
{
    NONE,
    TOP_IN,
    TOP_OUT,
    BOTTOM_IN,
    BOTTOM_OUT,
    LEFT_IN,
    LEFT_OUT,
    RIGHT_IN,
    RIGHT_OUT,
    SCALE_IN,
    SCALE_OUT,
    FADE_IN,
    FADE_OUT,
    TOP_IN_FADE_IN,
    TOP_OUT_FADE_OUT,
}
