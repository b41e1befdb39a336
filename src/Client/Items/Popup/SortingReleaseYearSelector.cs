namespace Varnel.Ostrel.Items;

/// <summary>The years from the game's first to the present one.</summary>
public sealed class SortingReleaseYearSelector() : SortingFilterSelector<int>(ItemFilterType.ReleaseYear)
{
    [FromTemplate] Node row = null!;

    /// <summary>
    /// Rows are spawned while the result is walked, so a second walk would double them. The base
    /// class walks it once and keeps the list.
    /// </summary>
    protected override IEnumerable<(int, Q7Toggle)> FindChoices()
    {
        row.Active = false;
        for (var year = Q7Define.Q7_RELEASE_YEAR; year <= TimeUtility.CurrentUtc.ToLocal().Year; year++)
        {
            var choice = row.Spawn(row.Parent);
            choice.Find("txt")!.Get<Label>()!.Text = $"{year}年";
            yield return (year, choice.Find("toggle")!.Get<Q7Toggle>()!);
        }
    }
}
