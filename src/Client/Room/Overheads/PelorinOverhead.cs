namespace Varnel.Ostrel.Room;

using System.Diagnostics.CodeAnalysis;
using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Proto;

/// <summary>An avatar's name plate, and the balloon that shows what it wants.</summary>
public sealed class PelorinOverhead : Component
{
    const float CanvasScale = 0.01f, PhysiologyIconScale = 0.02f;
    const float NameShift = 25, NameScale = 1.6f, LongNameScale = 1.4f, MostRise = 160;

    /// <summary>A longer name takes two lines, so that the plates of a pair don't overlap.</summary>
    const float WidestName = 190;
    const double NameFadeTime = 0.3;

    [FromTemplate] Color leftColor, rightColor;
    [FromTemplate] Box balloonObject = null!;
    [FromTemplate] Image statusImage = null!;
    [FromTemplate] Image nameObject = null!;
    [FromTemplate] Image nameColor = null!;
    [FromTemplate] Label nameText = null!;
    [FromTemplate] ToastSpriteHolder holder = null!;

    bool nameActive = true;
    bool balloonActive;

    public PelorinOverheadType CurrentOverheadType { get; private set; }
    public Box BalloonObjectTransform => balloonObject;

    public static ToastType GetToastTypeByOverheadType(PelorinOverheadType overheadType) => overheadType switch
    {
        PelorinOverheadType.CareToilet => ToastType.Toilet,
        PelorinOverheadType.CareBath => ToastType.Bath,
        PelorinOverheadType.CareSleep => ToastType.Bed,
        PelorinOverheadType.CareFureai => ToastType.Fureai,
        PelorinOverheadType.FleaMarket => ToastType.FleaMarket,
        PelorinOverheadType.RecoveryEnergy => ToastType.RecoveryEnergyBySubscription,
        PelorinOverheadType.SharingFruitPass => ToastType.SharingFruitPass,
        PelorinOverheadType.SharingFruitTake => ToastType.SharingFruitTake,
        _ => ToastType.None,
    };

    /// <summary>The nearest avatar whose body or overhead lies at a point. Both lists have the same order.</summary>
    public static bool TryGetHit(
        IEnumerable<PotAvorin> avorins, IReadOnlyList<PelorinOverhead> overheads, Camera camera, Vector2 screenPoint,
        [NotNullWhen(true)] out PotAvorin? avorin)
    {
        avorin = avorins.Where((one, index) => overheads[index].IsHit(camera, screenPoint) || one.IsHit(camera, screenPoint))
            .MaxBy(one => one.SortOrder);
        return avorin is not null;
    }

    /// <summary>A copy of this template that goes and turns with an avatar.</summary>
    public PelorinOverhead CloneFor(Avorin avorin, string name, int index)
    {
        var overhead = this.Clone(avorin.Node);
        overhead.Initialize(name, directionIndex: index, colorIndex: index, PelorinOverheadType.None);
        overhead.UpdateDirection(avorin.GetDirection());
        avorin.DirectionObservable.Subscribe(overhead.UpdateDirection).AddTo(overhead);
        return overhead;
    }

    /// <summary>The plates of a pair lie a little apart and have their own colours; both indices are 0 for the first avatar.</summary>
    public void Initialize(string? name, int directionIndex, int colorIndex, PelorinOverheadType overheadType)
    {
        Node.Scale = new(CanvasScale);
        RaiseAboveHat();
        nameObject.Box.Shift += new Vector2(directionIndex == 0 ? -NameShift : NameShift, 0);
        nameColor.Color = colorIndex == 0 ? leftColor : rightColor;
        SetName(name);
        UpdateOverheadType(overheadType);
    }

    public void SetName(string? name)
    {
        nameActive = !string.IsNullOrEmpty(name);
        nameText.Text = name ?? "";
        BreakName();
        nameObject.Node.Scale = new(nameText.Wrap ? LongNameScale : NameScale);
        nameObject.Node.Active = nameActive;
        SetActiveName(true);
    }

    public void SetActiveName(bool active)
    {
        if (!nameActive) return;

        var plate = nameObject.Node.Get<Group>()!;
        Tween.Kill(plate);
        if (active) plate.Node.Active = true;
        plate.TweenAlpha(active ? 1 : 0, NameFadeTime).OnDone(() => plate.Node.Active = active);
    }

    public void UpdateOverheadType(PelorinOverheadType overheadType)
    {
        CurrentOverheadType = overheadType;
        var icon = GetToastTypeByOverheadType(overheadType);
        if (icon != ToastType.None) SetIcon(icon);
        balloonObject.Active = icon != ToastType.None;
    }

    public void SetActiveBalloon(bool active, CareType care, NoticeType noticeType)
    {
        balloonActive = active;
        var sharing = noticeType is NoticeType.SharingFruitPass or NoticeType.SharingFruitTake;
        if (sharing && statusImage.Sprite is null) SetIcon(SharingIcon(noticeType));
        balloonObject.Active = active && (sharing || care != CareType.CareNone);
    }

    /// <summary>The flea market goes before a notice, and that before a need.</summary>
    public void UpdateCareStatus(CareType careStatus, NoticeType noticeType, bool isEnableFleaMarketOverhead = false)
    {
        var hasNews = isEnableFleaMarketOverhead || noticeType != NoticeType.Unknown;
        if (hasNews) SetIcon(isEnableFleaMarketOverhead ? ToastType.FleaMarket : SharingIcon(noticeType));
        else if (careStatus.ToToastType() is var icon and not ToastType.None) SetIcon(icon);
        balloonObject.Active = hasNews || (balloonActive && careStatus != CareType.CareNone);
    }

    public bool IsHit(Camera camera, Vector2 screenPoint) =>
        balloonObject.Running && balloonObject.Get<RectHolder>()?.IsHit(camera, screenPoint) == true;

    /// <summary>Turns back what the avatar has turned, so that nothing reads mirrored.</summary>
    public void UpdateDirection(AvorinDef.Direction direction) => Node.FlipX2D(AvorinDef.IsRight(direction));

    /// <summary>Shrinks as the camera comes closer, while the balloon stays over the head.</summary>
    public void OnZoom(float zoomScale)
    {
        var scale = Math.Clamp(1 - zoomScale, 0.4f, 1) * PhysiologyIconScale;
        balloonObject.Shift *= Node.Scale.X / scale;
        Node.Scale = new(scale, scale, Node.Scale.Z);
    }

    static ToastType SharingIcon(NoticeType notice) =>
        notice == NoticeType.SharingFruitPass ? ToastType.SharingFruitPass : ToastType.SharingFruitTake;

    /// <summary>Gives a long name about the least width at which it takes two lines.</summary>
    void BreakName()
    {
        float whole = nameText.WantedWidth, width = whole / 2;
        nameText.Wrap = whole > WidestName;
        if (nameText.Wrap)
        {
            do nameText.Box.Grow = nameText.Box.Grow with { X = width += nameText.Size / 2 };
            while (width < whole && nameText.WantedHeight > nameText.Size * 3);
        }
        nameText.Node.Get<Hint>()!.Wanted = new(nameText.Wrap ? width : -1, -1);
    }

    void RaiseAboveHat()
    {
        var usual = balloonObject.Shift.Y;
        var top = Node.Above<Avorin>()!.Height / CanvasScale;
        balloonObject.Shift = new(0, Math.Clamp(top, usual, usual + MostRise));
    }

    void SetIcon(ToastType icon) => statusImage.Sprite = holder.Get(icon);
}
