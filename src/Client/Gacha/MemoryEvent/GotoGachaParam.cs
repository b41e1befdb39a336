namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Proto.ReproductGachaEvent;

/// <summary>A jump from the memory event to a theme's gacha.</summary>
/// <param name="TimeLimit">The end of the open memory; 0 for any other theme, which shows as ended.</param>
public sealed record GotoGachaParam(int ThemeId, long TimeLimit)
{
    /// <summary>The opening's scene is still loaded.</summary>
    public bool FromAnim { get; init; }
    public bool UseFade { get; init; }

    /// <param name="themeId">0 for the open memory's.</param>
    public static GotoGachaParam To(int themeId, ReproductThemeInfo? open) =>
        open is not null && (themeId == 0 || themeId == open.ThemeInfo.ThemeId)
            ? new(open.ThemeInfo.ThemeId, open.EndTime)
            : new(themeId, 0);
}
