namespace Varnel.Ostrel;

/// <summary>What buttons and tabs sound like. Each has the key of its sound.</summary>
public enum UISeType
{
    None,
    [Japanease("se_tap")] Tap,
    [Japanease("se_tap")] OK,
    [Japanease("se_tap_cancel")] NG,
    [Japanease("se_closet_move")] TabMove,
}
