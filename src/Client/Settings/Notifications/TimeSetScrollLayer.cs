/*
 * Offers the hours 0 to 23 and the minutes in tens, and hands the chosen pair to its caller. Setup
 * gives both wheels their values and starting rows. The button applies the pair before it closes
 * the sheet, while closing without it only runs onClose.
 */
namespace Varnel.Ostrel.Settings;

/// <summary>Picks a time of day on two wheels.</summary>
[Screen(SubLayerType.TimeSetScrollLayer, LayerType.Front, LayerStyle.Sheet)]
public sealed class TimeSetScrollLayer : AbstractSubLayer
{
    static readonly int[] Hours = [.. Enumerable.Range(0, 24)], Minutes = [0, 10, 20, 30, 40, 50];

    [FromTemplate] TimeSetScrollListLayout hrListLayout = null!;
    [FromTemplate] TimeSetScrollListLayout minListLayout = null!;
    [FromTemplate] Q7Button applyButton = null!;

    Action<int, int>? onApply;
    Action? onClose;

    /// <param name="onClose">Runs when it begins to close, also after <paramref name="onApply"/>.</param>
    public void Setup(int initialHr, int initialMin, Action<int, int> onApply, Action onClose)
    {
        this.onApply = onApply;
        this.onClose = onClose;
        hrListLayout.Setup(Hours, initialHr);
        // A minute between two steps starts at the nearer one, or the earlier on a tie: 25 gives
        // 20, and 59 gives 50 without touching the hour.
        minListLayout.Setup(Minutes, initialMin);
    }

    protected override void OnCreate()
    {
        applyButton.Clicked.Subscribe(_ => OnApply()).AddTo(this);
    }

    protected override Task OnClose(bool force)
    {
        // Still null when the picker is closed before Setup, as PickTimeAsync may do.
        onClose?.Invoke();
        return base.OnClose(force);
    }

    void OnApply()
    {
        onApply?.Invoke(hrListLayout.CurrentTimeNum, minListLayout.CurrentTimeNum);
        Close();
    }
}
