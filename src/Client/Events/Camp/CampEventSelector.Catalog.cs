/*
 * Opens and closes the catalog, shows its entries and keeps their counts up to date.
 * OpenCatalogList clears the shop's footer away and brings up the shelf and the catalog's own
 * footer; CloseCatalogListAsync undoes this and restores the avatars and their waving. Both end in
 * ShowView, which switches isOpenCatalog, title and headers together. A purchase leaves as an
 * ExchangeCatalogItem action, and OnExchanged writes its result into CatalogItems, the list that
 * the shelf reads.
 */
namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Gacha;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto.EventTicketLottery;
using Varnel.Ostrel.Shop;
using Varnel.Ostrel.Stores;
using Varnel.Ostrel.Visit;

// The catalog, which lies over the camp's top while it is open.
partial class CampEventSelector
{
    /// <summary>
    /// Changed only by ShowView, as the last step of opening or closing. OnBack goes by it too.
    /// </summary>
    bool isOpenCatalog;

    string CatalogTicketId => eventInfo.EventTicketInfo?.CatalogTicket?.ItemId ?? "";

    /// <summary>Entries without a master record are left out.</summary>
    List<DisplayCampCatalogItem> CatalogItems => field ??=
        [.. eventInfo.CatalogItemList.Where(entry => Master.Item.GetOrDefault(entry.Item.ItemId) is not null).Select(ToCatalogItem)];

    /// <summary>Belongs behind the fade.</summary>
    public async Task OpenCatalogList()
    {
        if (isOpenCatalog || Cleared.IsCancellationRequested) return;

        using var indicator = await LayerHandler.HoldLoadingAsync();
        LayerHandler.ForceRemoveLayer(LayerType.Middle, SubLayerType.ShopFooter, SubLayerType.CampEventQuestListLayer);
        // The loop would otherwise go on waving the avatars behind the shelf.
        // CloseCatalogListAsync starts a new one.
        waving?.Cancel();
        await CreatePairAsync(eventInfo.CoordinateList);
        Avatars.UpdatePositionForEventTicketLottery();
        characterLayer.UpdatePelorinImageAnchor(Align.Bottom);
        characterLayer.UpdateRect();

        var shelf = await ShowAsync<ShopLineupCloset>();
        // The entry is looked up on the tap, not now, so the detail shows the counts that
        // OnExchanged has written since.
        shelf.SetupCampCatalog(eventInfo.BackgroundImageUrl, index => OpenCatalogItemAsync(CatalogItems[index]).Forget(Cleared));
        shelf.UpdateCampCatalogCloset(CatalogItems.Count, CatalogItems.ElementAtOrDefault);
        // The shelf has been shown after the avatars' layer, which therefore has to come forward
        // again.
        characterLayer.MoveFront();
        (await ShowAsync<PeloraTreeFooterLayer>()).Setup(
            canTryOn: CatalogItems.All(entry => TryOnChoice.Suits(entry.DisplayParam.Category)),
            onTryOn: () => OnTryOnAsync().Forget(Cleared),
            onBack: () => fadeAction(CloseCatalogListAsync),
            onGotoChallenge: () => OpenChallengeQuestListAsync(canGotoCatalog: false).Forget(Cleared),
            CatalogTicketId);
        ShowView(isCatalog: true);
    }

    /// <summary>The server has granted an entry.</summary>
    public void OnExchanged(string catalogId)
    {
        // ProductId holds the catalog entry's id, not the item's. An entry that was left out for
        // want of a master record isn't found, and nothing changes.
        var index = CatalogItems.FindIndex(entry => entry.DisplayParam.ProductId == catalogId);
        if (index < 0) return;

        var entry = CatalogItems[index];
        // The stock is read afresh, so the player's items must be updated before this call.
        // BuyCount is only counted on from the old entry, 2 to 3, so there must be one call for
        // each exchange.
        var shown = entry.DisplayParam with { UserStock = UserModel.OwnItem.HavingCount(entry.DisplayParam.ItemId) };
        CatalogItems[index] = entry with { DisplayParam = shown, BuyCount = entry.BuyCount + 1 };
        LayerHandler.Find<ShopLineupCloset>()?.UpdateCampCatalogStock();
    }

    async Task CloseCatalogListAsync()
    {
        if (!isOpenCatalog || Cleared.IsCancellationRequested) return;

        using var indicator = await LayerHandler.HoldLoadingAsync();
        await LayerHandler.RemoveLayerAsync(LayerType.Back, SubLayerType.ShopLineup);
        await LayerHandler.RemoveLayerAsync(LayerType.Middle, SubLayerType.PeloraTreeFooterLayer);
        await CreatePelorinAsync();
        // Waits for the new pair, on which the clips play. No greeting comes before it here, so
        // the first wave is due at once.
        StartWaving(atOnce: true);
        characterLayer.UpdatePelorinImageAnchor(Align.Center);
        characterLayer.UpdateRect();
        await OpenFooterAsync(canTurn: true);
        ShowView(isCatalog: false);
    }

    void ShowView(bool isCatalog)
    {
        isOpenCatalog = isCatalog;
        Action(new ShopAction.ShowTitle(!isCatalog));
        Action(new ShopAction.KeepHeaders(isCatalog ? EventHeaders.CatalogTicket : EventHeaders.All));
    }

    DisplayCampCatalogItem ToCatalogItem(CatalogItemInfo entry, int index)
    {
        // Relies on CatalogItems having dropped the entries without a master record. The index
        // counts what is left: if the second of three is dropped, the others get 0 and 1.
        var master = Master.Item.GetOrDefault(entry.Item.ItemId)!;
        var shown = new DisplayParam(index, master, UserModel.OwnItem.HavingCount(master.Id))
        {
            ProductId = entry.Id,
            Price = entry.NeedTicketCnt,
        };
        return new(shown, CatalogTicketId, entry.BuyLimit, entry.BuyCount, entry.Item.Quantity, entry.Description);
    }

    async Task OpenCatalogItemAsync(DisplayCampCatalogItem entry)
    {
        var shown = entry.DisplayParam;
        // The number of tickets at the moment of the tap. It decides whether the entry can be paid
        // for: 10 held at a price of 10 is enough.
        var held = UserModel.Wallet.EventTicket.GetCountProperty(CatalogTicketId).CurrentValue;
        var ticket = await assetHandler.Sprite
            .LoadIconAsync(IconType.EventTicket, IconSize.L, Master.Item.GetAlternativeId(CatalogTicketId), "")
            .FirstOrDefaultAsync(cancellationToken: Cleared);
        var detail = new StoreItemDetail(shown.Price, ticket, entry.BuyCount, entry.BuyLimit, StoreStock: -1)
        {
            Camp = new(shown.Category, entry.Description, held >= shown.Price, OnBuy: _ => Action(new ShopAction.ExchangeCatalogItem(shown.ProductId))),
        };
        var isOpen = await Service.ItemDetail.OpenForCampEvent(
            shown.ItemId, entry.Quantity, detail, LootBoxStatus, onClose: () => Action(new ShopAction.RaiseHeaders(WithButtons: true)));
        // The headers lose their buttons only if the detail has really opened, as it is its
        // onClose that brings them back.
        if (isOpen) Action(new ShopAction.RaiseHeaders(WithButtons: false));
    }

    /// <summary>
    /// The try-on receives the items of the whole catalog, whichever choice is made.
    /// </summary>
    async Task OnTryOnAsync() => (await ShowAsync<LootboxTryOnSelectLayer>()).Offer(
        Handlers, [.. CatalogItems.Select(entry => entry.DisplayParam.Category)], _ => new TryOnData
        {
            OnBackScene = SceneType.Shop,
            OnBackScheme = "camp_event,open_catalog",
            TryOnItemIds = [.. CatalogItems.Select(entry => entry.DisplayParam.ItemId)],
        });
}
