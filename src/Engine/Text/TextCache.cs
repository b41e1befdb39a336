namespace Engine;

/// <summary>Keeps the layouts asked for lately. When the young half is full, the old half is forgotten.</summary>
sealed class TextCache(int cells)
{
    Dictionary<(string, TextStyle, Vector2), TextLayout> young = [], old = [];
    int filled;

    public TextLayout? Find(string text, in TextStyle style, Vector2 room)
    {
        var key = (text, style, room);
        if (young.TryGetValue(key, out var layout)) return layout;
        if (old.Remove(key, out layout)) Add(text, style, room, layout);
        return layout;
    }

    public void Add(string text, in TextStyle style, Vector2 room, TextLayout layout)
    {
        if (filled > cells)
        {
            (young, old) = (old, young);
            young.Clear();
            filled = 0;
        }
        young[(text, style, room)] = layout;
        filled += layout.Length + Overhead;
    }

    public void Clear()
    {
        young.Clear();
        old.Clear();
        filled = 0;
    }

    // The fixed cost of one layout, counted in characters.
    const int Overhead = 16;
}
