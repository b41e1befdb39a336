namespace Varnel.Ostrel.Server.World;

/// <summary>Ends a call as if it had never been made; the text tells the player what to do.</summary>
public sealed class Refusal(string text, string code = "refused") : Exception(text)
{
    public string Code => code;
}
