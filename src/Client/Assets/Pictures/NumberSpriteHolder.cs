namespace Varnel.Ostrel;

/// <summary>Digits as pictures.</summary>
public sealed class NumberSpriteHolder : Thing
{
    [FromTemplate] List<Item> items = [];

    public Sprite? Get(int key) => items.Find(item => item.Key == key)?.Value;

    sealed class Item
    {
        [FromTemplate] public int Key { get; init; }
        [FromTemplate] public Sprite? Value { get; init; }
    }
}
