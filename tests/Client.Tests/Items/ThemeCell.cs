/*
 * Remembers an id and counts selection updates, so the layout test can see both.
 */
namespace Client.Tests.Items;

using Engine;
using Varnel.Ostrel.Items;

public sealed class ThemeCell : Component, IThemeLayoutItem
{
    public string Id { get; set; } = "";
    public int Updates { get; private set; }

    public void UpdateSelect() => Updates++;
}
