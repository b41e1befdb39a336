namespace Varnel.Ostrel.Server.Events;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;

/// <summary>Where a player stands in one run of the season pass.</summary>
public sealed class TourProgress : Document
{
    public int Points { get; set; }
    public bool HasPass { get; set; }
    public bool HasExpUp { get; set; }

    /// <summary>The rewards of all levels up to these have been claimed.</summary>
    public int ClaimedFree { get; set; }
    public int ClaimedPremium { get; set; }

    /// <summary>How often each way has brought points on that day.</summary>
    public Dictionary<BivarsTourObtainExpRouteType, int> Earned { get; set; } = [];
    public DateOnly EarnedOn { get; set; }
}
