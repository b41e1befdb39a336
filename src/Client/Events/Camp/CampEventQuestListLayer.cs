/*
 * Fills a page with the challenge's steps and with the number of tickets still needed for the next
 * one. Setup may run again on a page that is already open, and then it fills the list anew. The
 * remaining count isn't part of Setup: CampEventSelector sends it through SetRemainToNextCountText
 * whenever the used count changes.
 */
namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.EventTicketLottery;

/// <summary>The camp's challenge: a ladder of rewards for the tickets used.</summary>
[Screen(SubLayerType.CampEventQuestListLayer, LayerType.Middle, LayerStyle.Page)]
public sealed class CampEventQuestListLayer : AbstractSubLayer
{
    [FromTemplate] Q7RawImage bannerImage = null!, catalogButtonImage = null!;
    [FromTemplate] Q7Button catalogButton = null!;
    [FromTemplate] CampEventQuestListLayout layout = null!;
    [FromTemplate] Label remainToNextText = null!;
    [FromTemplate] Q7Image nextTicketIcon = null!;

    public Observable<Unit> GotoCatalogButtonObservable => catalogButton.Clicked;

    public void Setup(
        GetCampEventInfoReply camp, IReadOnlyList<CampChallengeQuestItemInfo> steps, int focusRow, Action<ItemAmount> onSelect,
        bool canGotoCatalog)
    {
        bannerImage.SetTextureAsync(camp.ChallengeTopImageUrl, setNativeSize: true);
        catalogButtonImage.SetTextureAsync(camp.CatalogButtonIconUrl, setNativeSize: true);
        // CampEventSelector passes false when the page is opened from the catalog's footer, where
        // the button would only lead to the catalog that is already open.
        catalogButton.Node.Active = canGotoCatalog;
        var ticketId = camp.EventTicketInfo?.Ticket?.ItemId ?? "";
        nextTicketIcon.SetItemThumbnailAsync(IconType.EventTicket, IconSize.S, ticketId, setNativeSize: false, variant: "");
        layout.Setup(steps, focusRow, onSelect);
    }

    public void SetRemainToNextCountText(int count) => remainToNextText.Text = ItemCategory.EventTicket.ToDetailCountString(count);
}
