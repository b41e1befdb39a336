namespace Varnel.Ostrel.Server.Notes;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;

static class NoteText
{
    /// <summary>For a player who searches.</summary>
    public static bool Finds(string text, string part) => SearchText.Holds(IconText.Shown(text), IconText.Shown(part));

    /// <param name="what">What the player calls this text.</param>
    public static string Checked(string text, int longest, string what) =>
        string.IsNullOrWhiteSpace(text) ? throw new Refusal($"{what}を入力してください。")
        : IconText.Shown(text).Length > longest ? throw new Refusal($"{what}は{longest}文字までです。")
        : text;
}
