/*
 * Shows one step of the gauge as an open or a closed box, depending on a flag that Setup takes and
 * Open raises. Both end in ShowState, which derives the visible parts from that flag and the
 * textures present.
 */
namespace Varnel.Ostrel.Billing;

using Varnel.Ostrel.Proto.MonthTotalBonus;

/// <summary>One step on the month's gauge.</summary>
public sealed class BonusMarker : Component
{
    const double PopTime = 0.45;

    [FromTemplate] Q7Button hit = null!;
    [FromTemplate] Box present = null!;
    [FromTemplate] Q7RawImage open = null!;
    [FromTemplate] Q7RawImage close = null!;
    [FromTemplate] Node reached = null!;
    [FromTemplate] Node sparks = null!;
    [FromTemplate] Label caption = null!;

    bool isOpen;

    /// <summary>
    /// Expects a freshly spawned marker, since each call adds another subscription to the button.
    /// Index 0 is captioned BONUS1.
    /// </summary>
    public void Setup(int index, BonusInfo step, bool isOpen, Action<int>? onTap)
    {
        this.isOpen = isOpen;
        caption.Text = $"BONUS{index + 1}";
        hit.Node.Active = onTap is not null;
        hit.Clicked.Subscribe(_ => onTap?.Invoke(index)).AddTo(this);
        // ShowState is handed over as callback and reads the flag anew, so an icon that arrives
        // after Open still shows correctly.
        open.SetTextureAsync(step.OpenIconUrl, setNativeSize: false, ShowState);
        close.SetTextureAsync(step.CloseIconUrl, setNativeSize: false, ShowState);
        ShowState();
    }

    public void Open()
    {
        isOpen = true;
        ShowState();
        sparks.Active = true;
        // Starts enlarged and shrinks; OutBack dips slightly below full size before settling.
        present.Scale = new(1.6f);
        present.TweenScale(Vector3.One, PopTime).Ease(Ease.OutBack);
    }

    void ShowState()
    {
        reached.Active = isOpen;
        open.Node.Active = isOpen && open.Source is not null;
        close.Node.Active = !isOpen && close.Source is not null;
    }
}
