/*
 * Builds the lottery's screen from the reply given at construction. The base class's LoadAsync
 * starts OpenScreensAsync, which waits for each step before the next: avatars, shelf, character
 * layer, footer.
 */
namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.EventTicketLottery;
using Varnel.Ostrel.Shop;

/// <summary>Runs the lottery's screen: the pair before the shelf of prizes.</summary>
public sealed class EventTicketLotterySelector(IAppHandlers handlers, ShopSelectorUtility stage, GetLotteryReply lotteryReply)
    : AbstractTicketSelector(handlers, stage, StoreType.EventTicketLottery)
{
    protected override (EventBgmType Event, BgmType Plain) Music => (EventBgmType.SpecialShop, BgmType.Lootbox);

    protected override async Task OpenScreensAsync()
    {
        await CreatePairAsync();
        // The pair must have been created before it can be placed.
        Avatars.UpdatePositionForEventTicketLottery();
        var lineup = await ShowAsync<EventTicketLineupCloset>();
        lineup.Setup(lotteryReply, EventTicketLotteryRowInfo.Of(lotteryReply.ItemLayers, Master.Item.GetOrDefault), OnSelectItem);
        await OpenCharacterLayerAsync(lotteryReply.BottomImageUrl);
        // Any status but Normal still opens the footer, with its buy button inactive.
        await OpenFooterAsync(canTurn: LootBoxStatus == LootBoxStatusType.Normal);
    }

    protected override void Greet() => Avatars.PlayLanding();
}
