namespace Varnel.Ostrel.Server.People;

/// <param name="Seasons">Together they have all months.</param>
/// <param name="Instead">For each look those whose clothes its wearers put on out of season: the first that suits.</param>
public sealed record SeasonRules(
    IReadOnlyList<SeasonRules.Season> Seasons, IReadOnlyDictionary<string, IReadOnlyList<string>> Instead)
{
    /// <param name="Rooms">The layouts whose surroundings, pets and decorations suit the season; the commonest twice.</param>
    /// <param name="Themes">The item themes whose clothes do.</param>
    public sealed record Season(IReadOnlyList<int> Months, IReadOnlyList<string> Rooms, IReadOnlyList<string> Themes);
}
