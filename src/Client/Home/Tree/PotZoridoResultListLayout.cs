/*
 * Builds one row per index and hands each row the same two callbacks; Setup comes first, and
 * UpdateSource afterwards refreshes the rows with a new count.
 */
namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Proto;

/// <summary>The players who have helped with the own tree.</summary>
public sealed class PotZoridoResultListLayout : LayoutGroupScrollRect
{
    [FromTemplate] PotZoridoResultListItem row = null!;

    public void Setup(int count, Func<int, TreeActionInfo?> getData, Action<int> onSelect)
    {
        Initialize(count, row, item => item.Initialize(getData, onSelect));
        ScrollRect.Normalized = new(0, 1);
    }

    public void UpdateSource(int count) => LayoutGroup.ForceUpdate(count);
}
