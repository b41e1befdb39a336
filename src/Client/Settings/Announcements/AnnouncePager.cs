/*
 * Shows the count as "current/max": Setup sets the total and first number, or closes the screen
 * when the total is 0, and Increment moves on, stopping at the total.
 */
namespace Varnel.Ostrel.Settings;

/// <summary>Counts the start-up popups.</summary>
[Screen(SubLayerType.AnnouncePager, LayerType.Front)]
public sealed class AnnouncePager : AbstractSubLayer
{
    [FromTemplate] Label pageText = null!;

    int current, max;

    public override bool IgnoreBack => true;

    public void Setup(int start, int max)
    {
        this.max = max;
        if (max == 0) Close();
        else ShowPage(start);
    }

    public void Increment() => ShowPage(Math.Min(current + 1, max));

    void ShowPage(int page)
    {
        current = page;
        pageText.Text = $"{current}/{max}";
    }
}
