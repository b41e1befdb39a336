/*
 * Numbers the toggles by position, from 1 for the first, so their order decides the month.
 */
namespace Varnel.Ostrel.Items;

public sealed class SortingReleaseMonthSelector() : SortingFilterSelector<int>(ItemFilterType.ReleaseMonth)
{
    protected override IEnumerable<(int, Q7Toggle)> FindChoices() =>
        Node.Below<Q7Toggle>(sleeping: true).Select((toggle, at) => (at + 1, toggle));
}
