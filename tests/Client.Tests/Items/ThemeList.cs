/*
 * Opens the layout's scroll view and visible bundles to the test.
 */
namespace Client.Tests.Items;

using Engine;
using Varnel.Ostrel.Items;

public sealed class ThemeList : ItemThemeLayout<ThemeBundle, ThemeItem, ThemeCell>
{
    public ScrollView View => ScrollRect;

    /// <summary>
    /// Unused bundles stay in the pool but inactive. Y falls down the list, so descending order
    /// reads from top to bottom.
    /// </summary>
    public IEnumerable<ThemeBundle> Shown => Bundles.Where(bundle => bundle.Node.Active).OrderByDescending(bundle => bundle.Box.Shift.Y);
}
