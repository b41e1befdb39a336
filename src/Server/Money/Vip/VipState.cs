namespace Varnel.Ostrel.Server.Money;

using Varnel.Ostrel.Server.World;

/// <summary>How far a player is with the VIP gift, under the month's id.</summary>
public sealed class VipState : Document
{
    public DateOnly? AnnouncedOn { get; set; }
    public bool IsTaken { get; set; }
}
