namespace Varnel.Ostrel.Billing;

using Varnel.Ostrel.Proto.MonthTotalBonus;

/// <summary>The month's total as a bar, with a box at each step.</summary>
public sealed class BonusGauge : Component
{
    /// <summary>The fill, as long as the bar. It slides in from the left.</summary>
    [FromTemplate] Box bonusGauge = null!;
    [FromTemplate] Box bonusItemRoot = null!;
    [FromTemplate] BonusMarker bonusItemTemplate = null!;

    readonly List<(int MinAmount, BonusMarker Marker)> closed = [];
    int maxAmount;

    /// <param name="onTap">Gets the index of a tapped step.</param>
    public void Setup(int amount, int maxAmount, IEnumerable<BonusInfo> steps, Action<int>? onTap = null)
    {
        this.maxAmount = maxAmount;
        bonusItemRoot.RemoveChildren();
        closed.Clear();
        Fill(amount);
        foreach (var (index, step) in steps.Index())
        {
            var marker = bonusItemTemplate.Spawn(bonusItemRoot);
            marker.Box.Shift = new(Share(step.MinAmount) * bonusItemRoot.Rect.Width, 0);
            marker.Setup(index, step, isOpen: step.MinAmount <= amount, onTap);
            if (amount < step.MinAmount) closed.Add((step.MinAmount, marker));
        }
    }

    /// <summary>Moves the fill on. True if a box opens as it passes.</summary>
    public bool Advance(float amount)
    {
        Fill(amount);
        var passed = closed.FindAll(step => step.MinAmount <= amount);
        foreach (var step in passed)
        {
            closed.Remove(step);
            step.Marker.Open();
        }
        return passed.Count > 0;
    }

    void Fill(float amount) => bonusGauge.Shift = new((Share(amount) - 1) * bonusGauge.Rect.Width, 0);

    float Share(float amount) => Math.Clamp(amount / maxAmount, 0, 1);
}
