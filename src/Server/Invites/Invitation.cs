namespace Varnel.Ostrel.Server.Invites;

using Varnel.Ostrel.Server.World;

/// <summary>A bonus that its owner has offered to a new player.</summary>
public sealed class Invitation : Document
{
    public long Invitee { get; set; }

    /// <summary>The start of the campaign's run in which it counts: the one of its sending, or of its acceptance.</summary>
    public long Run { get; set; }

    /// <summary>It can be answered up to and at this moment.</summary>
    public long Limit { get; set; }

    /// <summary>Null until it is answered.</summary>
    public bool? IsAccepted { get; set; }
}
