namespace Varnel.Ostrel.Room;

using System.Diagnostics.CodeAnalysis;
using Varnel.Ostrel.Proto;

public sealed partial class PotController
{
    /// <summary>A fruit to take goes before one to pass on.</summary>
    public NoticeType SharingFruitNoticeType =>
        userNoticeModel?.Exists(NoticeType.SharingFruitTake) == true ? NoticeType.SharingFruitTake
        : userNoticeModel?.Exists(NoticeType.SharingFruitPass) == true ? NoticeType.SharingFruitPass
        : NoticeType.Unknown;

    /// <summary>The nearest avatar whose body or balloon lies at a point.</summary>
    public bool TryGetHitAvorin(Camera camera, Vector2 screenPoint, [NotNullWhen(true)] out PotAvorin? avorin) =>
        PelorinOverhead.TryGetHit(avorins, overheads, camera, screenPoint, out avorin);

    public void UpdateOverHeads(CareType care) =>
        SetOverheadType(userCareModel?.GetPelorinOverheadType(care, SharingFruitNoticeType) ?? PelorinOverheadType.None);

    /// <summary>Balloons show only while the player can answer them.</summary>
    public void SetActiveBaloon(OrderReason reason)
    {
        if (reason.IsOpeable()) UpdateOverHeads(CareStatus);
        else SetOverheadType(PelorinOverheadType.None);
    }

    public void SetActiveOverhead(bool active)
    {
        foreach (var overhead in overheads) overhead.Node.Active = active;
    }

    void SetOverheadType(PelorinOverheadType type)
    {
        foreach (var overhead in overheads) overhead.UpdateOverheadType(type);
    }
}
