/*
 * Fills the shared tab with experience. SetOptions draws the state before the gain and hides the
 * tab; the base class shows it again once a gain arrives and calls ShowResult for the state after
 * it. Both go through the same Show, which draws either the item's icon or the level ring, as the
 * last SetOptions chose.
 */
namespace Varnel.Ostrel.Events;

/// <summary>Shows an event's experience: as a level in a ring, or as the icon of its item.</summary>
public sealed class EventExpHeaderTab : EventTab<EventExpItemData>
{
    [FromTemplate] GaugeCircle gauge = null!;
    [FromTemplate] Node levelParent = null!;
    [FromTemplate] Label levelText = null!;
    [FromTemplate] Node maxMark = null!;
    [FromTemplate] Q7Image expItemIcon = null!;

    bool useExpItemAsIcon;

    protected override TimeSpan ShowTime => TimeSpan.FromSeconds(5.5);

    /// <summary>Prepares the old state. The tab shows only with the gain.</summary>
    public void SetOptions(EventExpItemData? data, ITrailTargetHolder holder, bool useEffector, bool enableTrail, bool useExpItemAsIcon)
    {
        if (data == null) return;

        // Set before the call to Show, which reads this field to choose what to draw.
        this.useExpItemAsIcon = useExpItemAsIcon;
        expItemIcon.Node.Active = useExpItemAsIcon;
        levelParent.Active = !useExpItemAsIcon;
        SetTrail(data.ExpItemId, holder, useEffector, enableTrail);
        Show(data, data.BeforeLevel, data.BeforeExp, isInstant: true);
        Node.Active = false;
    }

    public void SetLevelText(string text, bool isMax)
    {
        levelText.Text = text;
        maxMark.Active = isMax;
    }

    protected override int GainOf(EventExpItemData data) => data.AfterExp - data.BeforeExp;

    protected override void ShowResult(EventExpItemData data, bool isInstant) => Show(data, data.AfterLevel, data.AfterExp, isInstant);

    void Show(EventExpItemData data, int level, int exp, bool isInstant)
    {
        if (useExpItemAsIcon)
        {
            ShowItem(expItemIcon, data.ExpItemId);
            return;
        }

        // At the top level there is nothing to divide by, so the ring is simply full.
        var isMax = data.NeedExp == 0;
        SetLevelText($"{level}", isMax);
        // The round is the number of levels gained so far. Going from level 3 to 5 with 40 of 100
        // experience gives 0.4 and round 2; the old state gives round 0.
        if (isMax) gauge.SetValue(1, isInstant: false, round: 0);
        else gauge.SetValue((float)exp / data.NeedExp, isInstant, round: level - data.BeforeLevel);
    }
}
