namespace Engine;

using SkiaSharp;

/// <summary>The pictures that stand for tags inside texts.</summary>
static class TextIcons
{
    static readonly List<(string Tag, SKImage Picture)> icons = [];

    /// <summary>Null if the icons have changed since the text was laid out.</summary>
    public static SKImage? Picture(int number) => number < icons.Count ? icons[number].Picture : null;

    public static void Clear()
    {
        icons.Clear();
        TextLayout.Forget();
    }

    public static void Add(string tag, byte[] file)
    {
        if (tag.Length == 0 || SKImage.FromEncodedData(file) is not { } picture) return;

        int known = icons.FindIndex(icon => icon.Tag == tag);
        if (known < 0) icons.Add((tag, picture));
        else icons[known] = (tag, picture);
        TextLayout.Forget();
    }

    /// <summary>The icon whose tag begins the text, or -1.</summary>
    public static int Find(ReadOnlySpan<char> text, out int length)
    {
        for (int i = 0; i < icons.Count; i++)
        {
            length = icons[i].Tag.Length;
            if (text.StartsWith(icons[i].Tag)) return i;
        }
        length = 0;
        return -1;
    }
}
