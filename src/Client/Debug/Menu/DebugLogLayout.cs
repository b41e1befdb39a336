/*
 * Refreshes the rows from a list that others keep changing, by reading its count anew on each
 * tick.
 */
namespace Varnel.Ostrel.Develop;

/// <summary>The log's rows, filled anew once a second.</summary>
public sealed class DebugLogLayout : LayoutGroupScrollRect
{
    [FromTemplate] DebugLogLayoutItem rowTemplate = null!;

    IReadOnlyList<LogItem> source = [];

    public void Setup(IReadOnlyList<LogItem> source)
    {
        this.source = source;
        // Rows look up this.source at each call, so a list swapped in by UpdateList reaches
        // existing rows too.
        Initialize(source.Count, rowTemplate, row => row.Initialize(index => this.source[index]));
        Observable.Interval(TimeSpan.FromSeconds(1)).Subscribe(_ => UpdateList(this.source)).AddTo(this);
    }

    public void UpdateList(IReadOnlyList<LogItem> source)
    {
        this.source = source;
        LayoutGroup.ForceUpdate(source.Count);
    }
}
