/*
 * Opens the camp event's theme and answers its screen. OpenAsync loads the event, builds the
 * selector and passes both to the shop in a ThemePage; the screen then reports through OnAction,
 * which handles the headers, the catalog and the fruit trade and leaves other actions to the base
 * class. The loaded camp is shared through Model.Event.CurrentCampEventDetail, so LoadAsync has to
 * succeed before the theme can show.
 */
namespace Varnel.Ostrel.Shop;

using Varnel.Ostrel.Events;
using Varnel.Ostrel.Gacha;
using Varnel.Ostrel.Proto;

/// <summary>The camp, with its catalog and the trade of fruit for tickets.</summary>
public sealed class CampFlow(ShopVisit shop, ExchangeEventTicketService exchange)
    : TicketEventFlow(shop, StoreType.CampEvent, AnimType.CampEvent)
{
    /// <summary>
    /// Null while no camp is loaded, so Terms! is used below just where the camp has been found.
    /// The camp's one ticket count fills both count arguments, where the lottery passes two
    /// different ones.
    /// </summary>
    protected override TurnTerms? Terms => Model.Event.CurrentCampEventDetail is { } camp
        ? new(camp.EventTicketInfo, camp.TurnNeedTicketCnt, camp.TurnNeedTicketCnt, camp.BackgroundImageUrl)
        : null;

    public override Task OpenAsync(LootBoxStatusType status) => OpenAsync(status, openCatalog: false);

    public async Task OpenAsync(LootBoxStatusType status, bool openCatalog)
    {
        // If Gone is cancelled, WaitAsync throws and nothing below runs. A failed load and a
        // missing camp both lead back to the lists.
        if (!await LoadAsync().WaitAsync(Gone) || Model.Event.CurrentCampEventDetail is not { } camp)
        {
            await Shop.ShowListsAsync();
            return;
        }

        Model.UpdateMainCategory(MainCategory.Shop, status);
        var selector = new CampEventSelector(
            Handlers, Shop.App.Asset, Shop.Stage, camp, Model.Event.TotalUsedTicketObservable, Shop.StartFaded);
        var headers = new ShopHeaderView { Kind = StoreType.CampEvent, Event = EventHeaders.All };
        await Shop.ShowAsync(new(this, Terms!.EventId, selector, status, headers)
        {
            ItemIds =
            [
                .. ItemIdsOf(camp.CoordinateList),
                .. PrizeIdsOf(camp.GachaItemList),
                .. camp.ChallengeRewardList.Select(step => step.Reward.ItemId),
                .. camp.CatalogItemList.Select(entry => entry.Item.ItemId),
            ],
            Pictures = [camp.BackgroundImageUrl, camp.CatalogButtonIconUrl, camp.ChallengeTopImageUrl, camp.RewardButtonIconUrl],
            StoryId = camp.StoryId,
            StoryOutfits = UserModel.Fashion.Coordinates,
            SkipsStory = openCatalog,
        });
        // Waits until ShowAsync has finished, since the catalog opens on the selector shown there.
        // SkipsStory was set for the same case, so a story that is due doesn't hold up the way to
        // the catalog.
        if (openCatalog) await selector.OpenCatalogList();
    }

    public override void OnAction(ShopAction action)
    {
        switch (action)
        {
            case ShopAction.KeepHeaders headers: Shop.Headers.Keep(headers.Kept); break;
            case ShopAction.ShowTitle title: ShowTitle(title.Show); break;
            case ShopAction.ExchangeCatalogItem exchange: Shop.Start(() => ExchangeCampCatalog(exchange.CatalogId)); break;
            case ShopAction.ExchangeFruit: OpenExchange(); break;
            default: base.OnAction(action); break;
        }
    }

    protected override Task<bool> LoadAsync() => Model.Event.LoadCampEventDetailAsync();

    /// <summary>The catalog has neither the title nor the button that explains the camp.</summary>
    void ShowTitle(bool show) => Shop.Headers.Show(Shop.Headers.View with
    {
        Kind = show ? StoreType.CampEvent : StoreType.None,
        Event = show ? EventHeaders.All : EventHeaders.All & ~EventHeaders.HowTo,
    });

    void OpenExchange()
    {
        // While the exchange is in use the headers shrink to the ticket; closing it brings them
        // all back.
        if (Model.Event.CurrentCampEventDetail is { } camp)
            exchange.Open(
                camp.ExchangeNeedFruitCnt, camp.MaxExchangeCnt, Terms!.TicketId, headerMove: () => Shop.Headers.Keep(EventHeaders.Ticket),
                onClose: () => Shop.Headers.Keep(EventHeaders.All));
    }

    async Task ExchangeCampCatalog(string catalogId)
    {
        // Null means that nothing was exchanged, so the entry isn't marked and no animation plays.
        if (await Model.Event.ExchangeCatalogItemAsync(catalogId).WaitAsync(Gone) is not { } items) return;

        (Shop.Selector as CampEventSelector)?.OnExchanged(catalogId);
        Service.ItemGetAnimation.PlayGet(items, onFinish: null);
    }
}
