namespace Varnel.Ostrel.Visit;

using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Proto;

/// <summary>Asks whether a badge is to take the place of the one on the profile.</summary>
[Screen(SubLayerType.BadgeChangePopupLayer, LayerType.Middle, LayerStyle.Popup)]
public sealed class FruitBadgeChangePopupLayer : BadgeQuestionPopup
{
    [FromTemplate] Q7Image badgeNowThumbImage = null!;
    [FromTemplate] Q7Image badgeChangedThumbImage = null!;
    [FromTemplate] Node noneBadgeIcon = null!;

    /// <param name="nowBadgeId">Empty while none is worn.</param>
    public Task<bool> AskAsync(string nowBadgeId, string changeBadgeId)
    {
        noneBadgeIcon.Active = nowBadgeId == "";
        badgeNowThumbImage.ShowSmall(nowBadgeId, ItemCategory.Badge);
        badgeChangedThumbImage.ShowSmall(changeBadgeId, ItemCategory.Badge);
        return WaitForAnswerAsync();
    }
}
