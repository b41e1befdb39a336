namespace Varnel.Ostrel.Memories;

using Varnel.Ostrel.Proto;

/// <summary>The mark and the colour of each type of tag.</summary>
public sealed class AlbumTagSpriteHolder : Thing
{
    [FromTemplate] Item[] items = [];

    public (Sprite? Sprite, Color Color) Get(MemoriesTagType key) =>
        Array.Find(items, item => item.Key == key) is { } found ? (found.Value, found.Color) : (null, Color.White);

    sealed class Item
    {
        [FromTemplate] public MemoriesTagType Key { get; init; }
        [FromTemplate] public Sprite? Value { get; init; }
        [FromTemplate] public Color Color { get; init; }
    }
}
