namespace Varnel.Ostrel.Server.Invites;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;

/// <summary>Lets a browser act once for its owner. Each player has one at most.</summary>
public sealed class SnsTicket : Document
{
    public string Secret { get; set; } = "";
    public SNSType Network { get; set; }
    public long Until { get; set; }
}
