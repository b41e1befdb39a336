namespace Varnel.Ostrel.Gacha;

/// <summary>Tells how many of a lineup's items the player owns, and crowns a complete one.</summary>
public sealed class CollectCounter : Component
{
    [FromTemplate] Image background = null!;
    [FromTemplate] Label completeLabel = null!;
    [FromTemplate] Node completeRoot = null!;
    [FromTemplate] Color defaultColor, completeColor;

    /// <param name="headerLine">The line on which it lies, which takes its colour.</param>
    public void Show(int got, int total, Image headerLine)
    {
        Node.Active = total > 0;
        completeRoot.Active = total > 0 && got == total;
        background.Enabled = got != total;
        completeLabel.Text = $"GET {got}/{total}";
        headerLine.Color = completeRoot.Active ? completeColor : defaultColor;
    }
}
