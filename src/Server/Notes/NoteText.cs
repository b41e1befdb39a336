namespace Varnel.Ostrel.Server.Notes;

using Varnel.Ostrel.Server.World;

/// <summary>Texts as players see them: an inline icon is one character, and the letters of its tag are none.</summary>
static class NoteText
{
    const char FirstIcon = '\uE000';

    static readonly string[] tags = ["[:note:]", "[:star:]", "[:flower:]", "[:nuts:]", "[:good:]", "[:heart:]"];

    public static bool Contains(string text, string part) => Shown(text).Contains(Shown(part), StringComparison.Ordinal);

    /// <summary>The same for a player who searches.</summary>
    public static bool Finds(string text, string part) => SearchText.Holds(Shown(text), Shown(part));

    /// <param name="what">What the player calls this text.</param>
    public static string Checked(string text, int longest, string what) =>
        string.IsNullOrWhiteSpace(text) ? throw new Refusal($"{what}を入力してください。")
        : Shown(text).Length > longest ? throw new Refusal($"{what}は{longest}文字までです。")
        : text;

    static string Shown(string text)
    {
        if (!text.Contains("[:", StringComparison.Ordinal)) return text;

        foreach (var (index, tag) in tags.Index()) text = text.Replace(tag, $"{(char)(FirstIcon + index)}");
        return text;
    }
}
