namespace Varnel.Ostrel.Settings;

/// <summary>A number on a wheel of the time picker.</summary>
public sealed class TimeSetScrollListItem : Component, IListItem
{
    [FromTemplate] Label text = null!;

    Func<int, int> getData = null!;

    public void Setup(Func<int, int> getData) => this.getData = getData;

    public bool UpdateData(int index)
    {
        text.Text = $"{getData(index)}";
        return true;
    }
}
