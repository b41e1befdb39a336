/*
 * Writes the item's id into its cell for the layout test to read.
 */
namespace Client.Tests.Items;

using Varnel.Ostrel.Items;

public sealed class ThemeBundle : ItemThemeBundle<ThemeItem, ThemeCell>
{
    protected override void Show(ThemeCell cell, ThemeItem item) => cell.Id = item.Id;
}
