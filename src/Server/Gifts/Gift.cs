namespace Varnel.Ostrel.Server.Gifts;

using Varnel.Ostrel.Server.World;

/// <summary>One kind of goods that waits in its owner's gift box. The document's id is the gift's key.</summary>
public sealed class Gift : Document
{
    public string ItemId { get; set; } = "";
    public int Count { get; set; }
    public string Title { get; set; } = "";
    public string Text { get; set; } = "";
    public long DeliveredAt { get; set; }

    /// <summary>The player who gave it; 0 is the game.</summary>
    public long Sender { get; set; }

    /// <summary>When it vanishes unopened; 0 is never.</summary>
    public long Until { get; set; }

    /// <summary>The owner's own goods, coming back from an exchange or a stall.</summary>
    public bool IsReturned { get; set; }

    /// <summary>Of returned Vozi, so many had been bought, and count as bought again.</summary>
    public int BoughtVozi { get; set; }

    public bool IsOver(long now) => Until != 0 && now >= Until;
}
