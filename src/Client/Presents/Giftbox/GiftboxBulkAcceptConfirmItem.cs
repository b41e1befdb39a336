/*
 * Fills one summary row from finished values: Setup copies the texts, hides the icon's node when
 * there is no picture, shows the warning only for limited gifts, and drops the separator under the
 * last row.
 */
namespace Varnel.Ostrel.Presents;

/// <summary>The totals of one group of gifts.</summary>
public sealed class GiftboxBulkAcceptConfirmItem : Component
{
    [FromTemplate] Image icon = null!;
    [FromTemplate] Label categoryText = null!;
    [FromTemplate] Label contentText = null!;
    [FromTemplate] Node limitedTimeWarningText = null!;
    [FromTemplate] Node separatorLine = null!;

    public void Setup(Sprite? picture, string label, string content, bool hasLimited, bool isLast)
    {
        icon.Sprite = picture;
        icon.Node.Active = picture != null;
        categoryText.Text = label;
        contentText.Text = content;
        limitedTimeWarningText.Active = hasLimited;
        separatorLine.Active = !isLast;
    }
}
