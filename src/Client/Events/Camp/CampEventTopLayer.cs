/*
 * Shows the camp's backdrop and the next bonus, and passes the clicks on its buttons on as
 * observables without opening anything itself. Setup fills in what stays the same for the event,
 * while SetNextBonusItem is called again with each change in the number of used tickets.
 */
namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Proto.EventTicketLottery;

/// <summary>The camp site, with the ways to its prizes, its challenge and its catalog.</summary>
[Screen(SubLayerType.CampEventTopLayer, LayerType.Back)]
public sealed class CampEventTopLayer : AbstractSubLayer
{
    [FromTemplate] Q7RawImage bgImage = null!, catalogButtonImage = null!;
    [FromTemplate] Q7Button rewardListButton = null!, catalogButton = null!, questButton = null!;
    [FromTemplate] Node nextBonusRoot = null!;
    [FromTemplate] Q7Image nextBonusItem = null!;
    [FromTemplate] Label bonusCountText = null!;
    [FromTemplate] Image topBlockImage = null!, bottomBlockImage = null!;

    public override bool IgnoreBack => true;
    public Observable<Unit> GotoRewardListButtonObservable => rewardListButton.Clicked;
    public Observable<Unit> GotoCatalogButtonObservable => catalogButton.Clicked;
    public Observable<Unit> GotoQuestButtonObservable => questButton.Clicked;

    public void Setup(GetCampEventInfoReply camp)
    {
        bgImage.SetTextureAsync(camp.BackgroundImageUrl, setNativeSize: false);
        // The button's picture takes the size of its texture, whereas the background keeps the
        // size laid out for it.
        catalogButtonImage.SetTextureAsync(camp.CatalogButtonIconUrl, setNativeSize: true);
        topBlockImage.Color = camp.BackgroundTopColor.ToColor();
        bottomBlockImage.Color = camp.BackgroundBottomColor.ToColor();
    }

    /// <param name="bonus">Null once the whole challenge is done.</param>
    public void SetNextBonusItem(ItemAmount? bonus)
    {
        // Also switches the block on again if a bonus follows a null. While it is hidden, the icon
        // and the count keep their last values, as the method returns before touching them.
        nextBonusRoot.Active = bonus is not null;
        if (bonus is null) return;

        nextBonusItem.SetItemThumbnailAsync(bonus.Master.Category, IconSize.S, bonus.Master.Id, setNativeSize: false, variant: "");
        bonusCountText.Text = $"x{bonus.Amount}";
    }
}
