/*
 * Places dots, posts, bar and balloon along one scale where product number n sits at Margin + step
 * * (n - 1). Setup rebuilds the scale on each call and then looks for the next tier beyond the
 * current count. If there is one, bar and balloon stop at the count's own dot; if not, they jump
 * to the fixed full positions.
 */
namespace Varnel.Ostrel.Stores;

using Varnel.Ostrel.Proto.Store;

/// <summary>The cart's way to the largest discount, with a dot for each product and a post for each tier.</summary>
public sealed class ShopDiscountGauge : Component
{
    const float Margin = 33, FullWidth = 460, FullEnd = 487;

    [FromTemplate] Box gaugeRoot = null!, scaleGauge = null!, discountBaloon = null!;
    [FromTemplate] Box tickTemplate = null!, tierTemplate = null!;
    [FromTemplate] Node maxMarker = null!;
    [FromTemplate] Label discountDiscription = null!, baloonCount = null!, baloonRate = null!;
    [FromTemplate] Label discountMaxCount = null!, discountMaxRateLabel = null!;

    readonly List<Box> ticks = [];

    /// <param name="discounts">At least one, in the order of their counts.</param>
    public void Setup(IReadOnlyList<DiscountInfo> discounts, int count, int rate, bool showBar)
    {
        var largest = discounts[^1];
        // The dots stand for counts 1 to largest.Count - 1, with the largest count beyond them.
        // With a width of 366 and a largest count of 5, step is (366 - 66) / 3 = 100 and the dots
        // are at 33, 133, 233 and 333. With a largest count of 2 there is a single dot, and the
        // check avoids dividing by zero.
        var step = largest.Count > 2 ? (gaugeRoot.Rect.Width - 2 * Margin) / (largest.Count - 2) : 0;
        foreach (var tick in ticks) tick.Destroy();
        ticks.Clear();
        for (var i = 0; i < largest.Count - 1; i++)
        {
            AddTick(tickTemplate, Margin + step * i);
            if (discounts.Any(tier => tier.Count == i + 1)) AddTick(tierTemplate, Margin + step * i);
        }

        var next = discounts.FirstOrDefault(tier => tier.Count > count && tier.Rate > 0);
        // With step 100 and two products the end is 133. With none it is -67, which is why the
        // bar's width is held at zero below and the balloon is hidden.
        var end = next is null ? FullEnd : Margin + step * (count - 1);
        discountDiscription.Node.Active = next is not null;
        discountDiscription.Text = $"あと{next?.Count - count}点購入で{next?.Rate}%OFF";
        maxMarker.Active = next is null;
        scaleGauge.Active = showBar;
        scaleGauge.Grow = scaleGauge.Grow with { X = next is null ? FullWidth : Math.Max(0, end - scaleGauge.Shift.X) };
        discountBaloon.Active = count >= 1;
        discountBaloon.Shift = discountBaloon.Shift with { X = end };
        baloonCount.Text = $"{count}点";
        baloonRate.Text = $"{rate}%\nOFF";
        discountMaxCount.Text = $"{largest.Count}点";
        discountMaxRateLabel.Text = $"{largest.Rate}%\nOFF";
    }

    void AddTick(Box template, float x)
    {
        var tick = (Box)template.Spawn(template.Parent);
        tick.Shift = tick.Shift with { X = x };
        // Dots and posts share this list, so the next Setup destroys both.
        ticks.Add(tick);
    }
}
