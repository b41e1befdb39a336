/*
 * Shows the log item at a given index, fetched through the function that Initialize must supply
 * before UpdateData runs.
 */
namespace Varnel.Ostrel.Develop;

public sealed class DebugLogLayoutItem : Component, IListItem
{
    [FromTemplate] Label label = null!;

    Func<int, LogItem> getCellData = null!;

    public void Initialize(Func<int, LogItem> getCellData) => this.getCellData = getCellData;

    public bool UpdateData(int index)
    {
        label.Text = getCellData(index).ToLogString();
        return true;
    }
}
