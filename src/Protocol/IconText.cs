namespace Varnel.Ostrel.Proto;

/// <summary>Notes as players see them: an inline icon is one character, and the letters of its tag are none.</summary>
public static class IconText
{
    const char FirstIcon = '\uE000';

    static readonly string[] tags = ["[:note:]", "[:star:]", "[:flower:]", "[:nuts:]", "[:good:]", "[:heart:]"];

    public static bool Contains(string text, string part) => Shown(text).Contains(Shown(part), StringComparison.Ordinal);

    public static string Shown(string text)
    {
        if (!text.Contains("[:", StringComparison.Ordinal)) return text;

        for (var index = 0; index < tags.Length; index++) text = text.Replace(tags[index], $"{(char)(FirstIcon + index)}");
        return text;
    }
}
