namespace Varnel.Ostrel.Server.World;

using Varnel.Ostrel.Proto;

/// <summary>Finds what players type, also in the other case.</summary>
static class SearchText
{
    /// <inheritdoc cref="TypedText.Holds"/>
    public static bool Holds(string text, string typed) => TypedText.Holds(text.ToUpperInvariant(), typed.ToUpperInvariant());

    /// <summary>Equal for texts that count as the same.</summary>
    public static string Fold(string text) => string.Concat(text.ToUpperInvariant().Select(TypedText.Fold));
}
