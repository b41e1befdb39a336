namespace Varnel.Ostrel;

/// <summary>
/// A failure that the player must see. A call may wait for it, so whoever shows it runs either <see cref="OnClose"/> or
/// <see cref="OnLeave"/>.
/// </summary>
public sealed record ErrorPopupParam
{
    public string Title { get; init; } = "";
    public string Message { get; init; } = "";

    /// <summary>The player chooses between going on and the title.</summary>
    public bool Select { get; init; }

    /// <summary>The popup leads to the title.</summary>
    public bool ReturnTitle { get; init; }

    /// <summary>The title then offers its login.</summary>
    public bool ShouldActiveLogin { get; init; }

    /// <summary>The player goes on.</summary>
    public Action? OnClose { get; init; }

    /// <summary>The player chose the title, or the popup wasn't shown.</summary>
    public Action? OnLeave { get; init; }
}
