namespace Desktop;

/// <summary>
/// Makes a method <c>static void Name(Drive drive, string rest)</c> a word of scripts.
/// Several methods may carry one word; all of them run, so that each feature does its share of <c>unlock</c> or <c>friends</c>.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
sealed class WordAttribute(string word) : Attribute
{
    public string Word => word;

    /// <summary>It changes the player on the server. After a run of such words the client enters again.</summary>
    public bool Reloads { get; init; }
}
