namespace Varnel.Ostrel;

/// <summary>A table of pictures with a colour for each.</summary>
public abstract class TintedSpriteHolder<TKey> : Thing where TKey : struct
{
    [FromTemplate] List<Item> items = [];

    /// <summary>The picture and the colour of a key. One that the table lacks has no picture, and white.</summary>
    public (Sprite? Sprite, Color Color) Get(TKey key) =>
        items.Find(item => item.Key.Equals(key)) is { } found ? (found.Value, found.Color) : (null, Color.White);

    sealed class Item
    {
        [FromTemplate] public TKey Key { get; init; }
        [FromTemplate] public Sprite? Value { get; init; }
        [FromTemplate] public Color Color { get; init; } = Color.White;
    }
}
