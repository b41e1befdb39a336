namespace Varnel.Ostrel;

/// <summary>The sounds of buttons and toggles, with their keys.</summary>
public enum UISeType
{
    None,
    [Japanease("se_tap")] Tap,
    [Japanease("se_tap")] OK,
    [Japanease("se_tap_cancel")] NG,
    [Japanease("se_closet_move")] TabMove,
}
