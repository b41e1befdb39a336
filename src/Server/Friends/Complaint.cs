namespace Varnel.Ostrel.Server.Friends;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;

/// <summary>Its owner's latest report of another player, whose number is its id.</summary>
public sealed class Complaint : Document
{
    public ReportReasonType Reason { get; set; }
    public long At { get; set; }
}
