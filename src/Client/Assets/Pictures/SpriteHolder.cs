namespace Varnel.Ostrel;

/// <summary>A table of pictures.</summary>
public abstract class SpriteHolder<TKey> : Thing where TKey : struct
{
    [FromTemplate] List<Item> items = [];

    /// <summary>The picture of a key, or null.</summary>
    public Sprite? Get(TKey key) => items.Find(item => item.Key.Equals(key))?.Value;

    sealed class Item
    {
        [FromTemplate] public TKey Key { get; init; }
        [FromTemplate] public Sprite? Value { get; init; }
    }
}
