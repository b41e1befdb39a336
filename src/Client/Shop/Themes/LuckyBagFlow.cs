/*
 * Shows a bag shop and takes a purchase from the buy button to the opened bag and back. OpenAsync
 * refreshes the tickets, loads the shop into Model.Lucky.CurrentShopInfo and shows it; OnAction
 * works on that shop. Buying goes through a confirmation, a check of the balance and the draw,
 * after which OpenAsync runs again so that the screen is built from newly loaded data.
 */
namespace Varnel.Ostrel.Shop;

using Varnel.Ostrel.Gacha;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.LuckyBag;

/// <summary>The bag shops, and the way from their buy button through the opening of the bag and back.</summary>
public sealed class LuckyBagFlow(ShopVisit shop) : ThemeFlow(shop)
{
    /// <summary>So long a bag's items show before the way back is offered.</summary>
    const double ResultSeconds = 2;

    public override Task OpenAsync(ThemeItem theme, LootBoxStatusType status) => OpenAsync(theme.Id, status);

    /// <param name="isReturn">The player comes back from a purchase.</param>
    public async Task OpenAsync(string shopId, LootBoxStatusType status, bool isReturn = false)
    {
        // A sold-out bag can be bought with a ticket, if there is one.
        await UserModel.Wallet.RetryTicketsAsync().WaitAsync(Gone);
        await Model.Lucky.LoadShopInfoAsync(shopId).WaitAsync(Gone);
        // Without a shop there is nothing to build the screen from, so the lists show instead.
        if (Model.Lucky.CurrentShopInfo is not { } info)
        {
            await Shop.ShowListsAsync();
            return;
        }

        // The currency shows at normal status; for any other it is null. Whether breach tickets
        // show is asked of the model with the same status.
        var headers = new ShopHeaderView
        {
            Kind = info.StoreType,
            Currency = status == LootBoxStatusType.Normal ? MainCategory.Shop : null,
            HasBreachTickets = Model.NeedShowingBreachTicket(MainCategory.Shop, status),
        };
        await Shop.ShowAsync(new(this, shopId, new LuckyBagSelector(Handlers, Model.Store, shopId, info, Shop.Stage), status, headers)
        {
            IsReturn = isReturn,
            ItemIds =
            [
                .. ItemIdsOf(info.CoordinateList),
                .. info.PotItems.Select(item => item.ItemId),
                .. info.ItemList.Select(item => item.ItemId),
            ],
            StoryId = info.StoryId,
            StoryOutfits = info.CoordinateList,
            HasPreview = true,
            Lock = info.LockedPageInfo,
        });
    }

    public override void OnAction(ShopAction action)
    {
        // Without a loaded shop every action is dropped, also those that the base class would
        // handle.
        if (Model.Lucky.CurrentShopInfo is not { } info) return;

        switch (action)
        {
            case ShopAction.ShowBagOdds odds:
                OpenLuckyBagRatio(Model.Lucky.CurrentShopId, odds.BagId, info.StoreType).Forget(Gone);
                break;
            case ShopAction.BuyBag buy: OnPurchaseLuckyBag(info, buy.BagId).Forget(Gone); break;
            default: base.OnAction(action); break;
        }
    }

    /// <summary>
    /// Any kind of store without an animation of its own gets the common one.
    /// </summary>
    static AnimType AnimOf(StoreType kind) => kind switch
    {
        StoreType.LuckyBagQuenlow => AnimType.LuckyBagQuenlow,
        StoreType.LuckyBagChoice => AnimType.LuckyBagChoice,
        _ => AnimType.LuckyBag,
    };

    /// <param name="bagId">Empty for the whole shop.</param>
    Task OpenLuckyBagRatio(string shopId, string bagId, StoreType kind) => OpenRatioAsync(
        Model.LoadLuckyBagRatioAsync(shopId, bagId),
        (screen, ratio, items) => screen.SetupForLuckyBag(ratio, kind, isIndividualBag: bagId != "", items));

    async Task OnPurchaseLuckyBag(ShopReply info, string bagId)
    {
        // An unknown bag ends here before a layer is opened, and so does a confirmation that
        // OpenOnceAsync doesn't supply.
        if (info.FindBag(bagId) is not { } bag || await OpenOnceAsync<LootboxConfirmLayer>() is not { } confirm) return;

        var tickets = UserModel.Wallet.BreachTicket;
        // Set anew at each confirmation, so a choice made for an earlier bag doesn't linger. A
        // sold-out bag with a ticket in hand gives true; a bag still on sale gives false even if
        // the player holds a ticket.
        Model.Lucky.UseBreachTicket = bag.IsSoldOut() && tickets.HasTicket;
        Shop.Headers.StayAbove(confirm);
        confirm.OpenWebObservable.Subscribe(page => Service.ItemDetail.OpenWebViewPopup(page, url: "")).AddTo(confirm);
        confirm.SetupForLuckyBag(
            info.ShopName, bag.LuckyBagName, bag.Price, bag.BuyLimit, bag.BuyCount, Model.Lucky.UseBreachTicket ? tickets.TicketId : null,
            onExecute: () => Shop.Start(() => BuyAsync(bag, AnimOf(info.StoreType))));
    }

    async Task BuyAsync(ProductInfo bag, AnimType anim)
    {
        // A balance equal to the price is enough: at a price of 300, 300 goes on and 299 opens the
        // shortage dialog.
        if (UserModel.Wallet.ChangedVoziInfo.CurrentValue.TotalVozi < bag.Price)
        {
            await OpenShortageDialog(CurrencyType.Vozi);
            return;
        }
        // False means that no bag was opened. The player stays on the shop's screen, which is told
        // so if it is still the bag selector.
        if (!await Shop.Results.DrawAsync(anim, () => Model.Lucky.PurchaseAsync(bag)))
        {
            (Shop.Selector as LuckyBagSelector)?.OnRefused();
            return;
        }

        await Wait.Seconds(ResultSeconds, Gone);
        // The answer isn't used, because a bag can't be repeated from the results; the wait just
        // holds the items on show until the player moves on.
        await Shop.Results.AskAsync(StoreType.LuckyBag, canRepeat: false);
        // The shop is opened afresh as a return.
        await Shop.Results.LeaveAsync(
            () => OpenAsync(Model.Lucky.CurrentShopId, LootBoxStatusType.Normal, isReturn: true), resumesMusic: false);
    }
}
