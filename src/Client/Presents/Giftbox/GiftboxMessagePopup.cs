/*
 * Shows one of two explanations: either only time-limited gifts were left to ask for, or the
 * server opened none of those requested.
 */
namespace Varnel.Ostrel.Presents;

/// <summary>Tells why "receive all" has brought nothing.</summary>
[Screen(SubLayerType.GiftboxMessagePopup, LayerType.Front, LayerStyle.Popup)]
public sealed class GiftboxMessagePopup : AbstractSubLayer
{
    [FromTemplate] Node onlyLimitedTimeItemText = null!;
    [FromTemplate] Node notAllClaimedText = null!;

    public void Setup(bool onlyTimeLimited)
    {
        onlyLimitedTimeItemText.Active = onlyTimeLimited;
        notAllClaimedText.Active = !onlyTimeLimited;
    }
}
