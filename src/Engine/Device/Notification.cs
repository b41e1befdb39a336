namespace Engine;

/// <summary>A message to the player that shows at its time.</summary>
[Serializable]
public sealed record Notification
{
    public int Id { get; init; }

    /// <summary>What belongs together and is cancelled together.</summary>
    public string Group { get; init; } = "";
    public string Title { get; init; } = "";
    public string Text { get; init; } = "";

    /// <summary>In UTC.</summary>
    public DateTime Time { get; init; }
}
