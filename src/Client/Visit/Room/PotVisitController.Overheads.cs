namespace Varnel.Ostrel.Visit;

using System.Diagnostics.CodeAnalysis;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Room;

// The hosts' name plates and the balloon of their stall; the guests' balloon for energy.
partial class PotVisitController
{
    private protected override IEnumerable<PelorinOverhead> ZoomedOverheads => HostOverheads;

    IEnumerable<PelorinOverhead> HostOverheads => overheads.Skip(FirstHost);

    /// <summary>The nearest avatar whose body or balloon lies at a point.</summary>
    public bool TryGetHitAvorin(Camera camera, Vector2 screenPoint, [NotNullWhen(true)] out PotAvorin? avorin) =>
        PelorinOverhead.TryGetHit(avorins, overheads, camera, screenPoint, out avorin);

    public PelorinOverheadType GetCurrentOverheadTypeBy(PotAvorin avorin) =>
        overheads.ElementAtOrDefault(Array.IndexOf(avorins, avorin))?.CurrentOverheadType ?? PelorinOverheadType.None;

    public void UpdateOwnAvorinOverheadType(PelorinOverheadType type)
    {
        foreach (var overhead in overheads.Take(FirstHost)) overhead.UpdateOverheadType(type);
    }

    /// <summary>Whether the hosts' overheads are shown.</summary>
    public bool IsOverheadActive() => HostOverheads.Any(overhead => overhead.Node.Active);

    public bool IsOverheadActive(PotAvorin avorin) => HostOverheadOf(avorin)?.Node.Active == true;

    public bool IsOverheadBalloonActive(PotAvorin avorin) => HostOverheadOf(avorin)?.BalloonObjectTransform.Active == true;

    /// <summary>Leaves those of the guests alone.</summary>
    public void SetActiveOverhead(bool active)
    {
        foreach (var overhead in HostOverheads) overhead.Node.Active = active;
    }

    PelorinOverhead? HostOverheadOf(PotAvorin avorin) =>
        Array.IndexOf(avorins, avorin) is >= FirstHost and var slot ? overheads[slot] : null;

    /// <summary>One balloon, between the two hosts, invites to their stall.</summary>
    void ShowFleaMarketOverhead()
    {
        foreach (var overhead in HostOverheads) overhead.UpdateOverheadType(PelorinOverheadType.FleaMarket);
        overheads[FirstHost].SetActiveBalloon(active: false, CareType.CareNone, NoticeType.Unknown);
        var balloon = overheads[FirstHost + 1].BalloonObjectTransform;
        balloon.Grow = new(158, 154);
        balloon.Pivot = new(1, 0.5f);
    }
}
