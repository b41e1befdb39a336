namespace Varnel.Ostrel.Catalog;

using Varnel.Ostrel.Items;

/// <summary>The swatch of each colour by which items are filtered.</summary>
public sealed class ColorTypeSettingHolder : Thing
{
    [FromTemplate] List<Item> items = [];

    /// <summary>No picture and white for a colour that it lacks.</summary>
    public (Sprite? Sprite, Color Color) Get(ColorType key) =>
        items.Find(item => item.Key == key) is { } found ? (found.Value, found.Color) : (null, Color.White);

    sealed class Item
    {
        [FromTemplate] public ColorType Key { get; init; }
        [FromTemplate] public Sprite? Value { get; init; }
        [FromTemplate] public Color Color { get; init; } = Color.White;
    }
}
