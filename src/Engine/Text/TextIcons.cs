using SkiaSharp;

namespace Engine;

/// <summary>The pictures that stand for tags inside texts.</summary>
static class TextIcons
{
    static readonly List<(string Tag, SKImage Picture)> icons = [];

    public static SKImage Picture(int number) => icons[number].Picture;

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
