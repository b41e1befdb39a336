namespace Varnel.Ostrel;

/// <summary>When a caller hears of an ordinary refusal.</summary>
public enum NetworkErrorNotifyRule
{
    /// <summary>At once, beside a popup.</summary>
    OpenTiming,

    /// <summary>When the player closes the popup.</summary>
    CloseTiming,

    /// <summary>At once, without a popup.</summary>
    Ignore,
}
