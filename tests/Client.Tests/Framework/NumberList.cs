/*
 * Backs list tests with rows whose height, visibility and text the test controls: Fill passes this
 * list to the rows it sets up, and a row's UpdateData then asks Heights, Shows and Texts by its
 * index.
 */
namespace Client.Tests.Framework;

using Corvel.UI;
using Engine;

public sealed class NumberList : LayoutGroupScrollRect
{
    [FromTemplate] NumberRow row = null!;

    public string[] Texts { get; } = [.. Enumerable.Range(0, 50).Select(i => $"ともだち {i}")];
    public Func<int, float>? Heights { get; set; }
    public Func<int, bool> Shows { get; set; } = static _ => true;

    public ScrollView View => ScrollRect;
    public LayoutGroup Layout => LayoutGroup;

    public IEnumerable<NumberRow> Rows =>
        ScrollRect.Content.Children.Select(child => child.Get<NumberRow>()).OfType<NumberRow>().Where(row => row.Node.Active)
            .OrderBy(row => row.Index);

    public void Fill(int count, bool clear = false) => Initialize(count, row, item => item.List = this, clear);
}
