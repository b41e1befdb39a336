/*
 * Draws LevelInfo as a text and a round gauge, while ExpInfo from the same value gives the gain
 * and its kinds of bonus. SetValue adds those kinds and leaves the rest to the base class, which
 * the overrides tell what counts as a change and how to show it.
 */
namespace Varnel.Ostrel;

/// <summary>The player's level, and how far the next one is.</summary>
public sealed class ExpHeaderTab : HeaderTab<ChangedLevelInfo>
{
    [FromTemplate] GaugeCircle gauge = null!;
    [FromTemplate] Node level = null!;
    [FromTemplate] Node levelMax = null!;
    [FromTemplate] Q7Button detailButton = null!;

    Action<HeaderTabType> onAction = static _ => { };

    public void UpdateButtonAction(Action<HeaderTabType> action) => onAction = action;

    public void EnableButton(bool enable) => detailButton.Interactable = enable;

    public void SetLevelText(string text, bool isMax)
    {
        level.Active = !isMax;
        levelMax.Active = isMax;
        (isMax ? levelMax : level).Find("text")!.Get<Label>()!.Text = text;
    }

    /// <summary>Each kind of bonus within the gain flies in with it.</summary>
    public override void SetValue(ChangedLevelInfo value, BonusType bonus = BonusType.None)
    {
        // Flags are added to those of the caller, so both kinds can apply at once.
        if (value.ExpInfo.MonthTotalBonusExp >= 1) bonus |= BonusType.Common;
        if (value.ExpInfo.EventBivarsTourBonusExp >= 1) bonus |= BonusType.BivarsTour;
        base.SetValue(value, bonus);
    }

    protected override void OnCreate() => detailButton.Clicked.Subscribe(_ => onAction(HeaderTabType.Exp)).AddTo(this);

    protected override bool IsSame(ChangedLevelInfo one, ChangedLevelInfo other) => one.LevelInfo.Equals(other.LevelInfo);

    /// <summary>
    /// The new value brings its gain with it, so the earlier one isn't needed.
    /// </summary>
    protected override int GainOf(ChangedLevelInfo before, ChangedLevelInfo now) => (int)now.ExpInfo.TotalExp;

    protected override void Show(ChangedLevelInfo value, bool instant)
    {
        var info = value.LevelInfo;
        // A NeedExp of 0 marks the highest level. It fills the gauge and avoids a division by
        // zero. Otherwise 30 of 120 gives 0.25.
        var isMax = info.NeedExp == 0;
        SetLevelText($"{info.Level}", isMax);
        gauge.SetValue(isMax ? 1 : (float)info.Exp / info.NeedExp, instant, 0);
    }
}
