namespace Varnel.Ostrel.Settings;

/// <summary>One wheel of the time picker.</summary>
public sealed class TimeSetScrollListLayout : LayoutGroupScrollRect
{
    [FromTemplate] TimeSetScrollListItem timeTextPrefab = null!;

    int[] values = [];

    public int CurrentTimeNum => values[Scroll.CurrentVIndex];

    SnapScrollRect Scroll => (SnapScrollRect)ScrollRect;

    /// <summary>Starts at the row that is nearest to the initial value.</summary>
    public void Setup(int[] values, int initialTime)
    {
        this.values = values;
        Initialize(values.Length, timeTextPrefab, row => row.Setup(index => this.values[index]));
        var nearest = values.Index().MinBy(row => Math.Abs(row.Item - initialTime)).Index;
        Scroll.Setup(verticalPages: values.Length, horizontalPages: 0, horizontalIndex: 0, verticalIndex: nearest);
    }
}
