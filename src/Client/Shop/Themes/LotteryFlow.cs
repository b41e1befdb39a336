/*
 * Opens the ticket lottery's theme: it loads the event, falls back to the lists if there is none,
 * and passes the selector, pictures and story to the shop. Drawing and the screen's actions are
 * left to TicketEventFlow, which gets the prices from Terms and the load from LoadAsync.
 */
namespace Varnel.Ostrel.Shop;

using Varnel.Ostrel.Events;
using Varnel.Ostrel.Gacha;
using Varnel.Ostrel.Proto;

public sealed class LotteryFlow(ShopVisit shop) : TicketEventFlow(shop, StoreType.EventTicketLottery, AnimType.EventTicketLottery)
{
    /// <summary>
    /// Null until a lottery is loaded. Two counts are passed because the original count and the
    /// count used may differ.
    /// </summary>
    protected override TurnTerms? Terms => Model.Event.CurrentLotteryDetail is { } lottery
        ? new(lottery.EventLotteryTicketInfo, lottery.OriginTicketCnt, lottery.UseTicketCnt)
        : null;

    public override async Task OpenAsync(LootBoxStatusType status)
    {
        if (!await LoadAsync().WaitAsync(Gone) || Model.Event.CurrentLotteryDetail is not { } lottery)
        {
            await Shop.ShowListsAsync();
            return;
        }

        Model.UpdateMainCategory(MainCategory.Shop, status);
        var headers = new ShopHeaderView { Kind = StoreType.EventTicketLottery, Event = EventHeaders.Ticket };
        // Terms! holds here, since Terms reads the same detail that was just checked.
        await Shop.ShowAsync(new(this, Terms!.EventId, new EventTicketLotterySelector(Handlers, Shop.Stage, lottery), status, headers)
        {
            ItemIds = PrizeIdsOf(lottery.ItemLayers),
            Pictures =
            [
                lottery.BackgroundImageUrl, lottery.TopImageUrl, lottery.BottomImageUrl, lottery.ShelfImageUrl, lottery.StarImageUrl,
                lottery.StandImageUrl,
            ],
            StoryId = lottery.StoryId,
            StoryOutfits = UserModel.Fashion.Coordinates,
        });
    }

    protected override Task<bool> LoadAsync() => Model.Event.LoadEventDetailAsync();
}
