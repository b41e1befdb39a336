namespace Varnel.Ostrel.Proto.Platform;

/// <summary>What the game's server writes into a push message, and the game reads.</summary>
public static class PushTerms
{
    /// <summary>The entry that names a message's kind.</summary>
    public const string Kind = "q7type";

    /// <summary>The kind that tells of new badges.</summary>
    public const string Notice = "NOTICE";

    /// <summary>What a player who looks elsewhere gets to read, and the link to the place that it speaks of, if one leads there.</summary>
    public const string Title = "title", Text = "text", Link = "link";
}
