namespace Varnel.Ostrel.Events;

/// <summary>A row of rewards, which begins at its end with the latest.</summary>
public sealed class BivarsTourBuyPassPopupLayout : LayoutGroupScrollRect
{
    [FromTemplate] BivarsTourBuyPassPopupLayoutItem itemTemplate = null!;
    [FromTemplate] Node noItemIcon = null!;

    public void Setup(IReadOnlyList<ItemAmount> rewards, Action<RewardTap> onSelect)
    {
        Initialize(rewards.Count, itemTemplate, item => item.Initialize(rewards, onSelect), clear: true);
        noItemIcon.Active = rewards.Count == 0;
        if (LayoutGroup.EffectiveScroll) ScrollRect.Normalized = new(1, 1);
    }
}
