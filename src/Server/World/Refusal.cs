namespace Varnel.Ostrel.Server.World;

/// <summary>Rejects a call and rolls it back; the text is shown to the player.</summary>
public sealed class Refusal(string text, string code = "refused") : Exception(text)
{
    public string Code => code;
}
