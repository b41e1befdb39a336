/*
 * Chooses the first screen of a visit: an undecided trial result if there is one, otherwise what
 * Destination names. The lists are the fallback, and also come first for a memory event or an
 * event that isn't running. Headers are opened before any of these, as the screens rely on them.
 */
namespace Varnel.Ostrel.Shop;

using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Gacha;

// What opens first.
partial class ShopVisit
{
    /// <param name="trialResult">Shows before anything else.</param>
    /// <param name="scheme">May name a page of the Vozi shop.</param>
    public async Task OpenAsync(TurnTrial7GachaReply? trialResult, string scheme)
    {
        var isBackFromTryOn = SceneHandler.BeforeScene is SceneType.Dressup or SceneType.PotLayout;
        // The saved filter is put back just for a player who returns from one of these two scenes;
        // anyone else starts without it.
        if (isBackFromTryOn && TemporaryData.Get<ItemSortingParameter>(TemporaryKey.ClosedGachaFilter) is { } filter)
            Model.ClosedShop.SetRequestParam(filter);

        Headers = (await ShopHeaders.OpenAsync(this)).AddTo(this);
        Headers.Show(new() { Currency = Destination.IsValidTerm ? Model.CurrentMainCategory : null });
        if (trialResult is null) await OpenFirstAsync(scheme).WaitAsync(Gone);
        else
        {
            Model.LootBoxStatus = LootBoxStatusType.Trial;
            Start(() => Trial.ResumeAsync(trialResult));
        }
    }

    /// <summary>
    /// The first arm that matches wins. A destination with ThemeId 12 and a StoreId opens the
    /// gacha, and the store is ignored.
    /// </summary>
    Task OpenFirstAsync(string scheme) => Destination switch
    {
        { Event: StoreType.ReproductGachaEvent } => OpenMemoryAsync(),
        { Event: StoreType.EventTicketLottery or StoreType.CampEvent } => OpenTicketEventAsync(),
        { ThemeId: not 0 } => OpenGachaAsync(),
        { LuckyShopId: not "" } => OpenBagsAsync(),
        { StoreId: not "" } => Stores.OpenDirectlyAsync(Destination.StoreId, Destination.StoreCategory, Destination.TermStatus),
        _ => OpenListsAsync(scheme),
    };

    /// <summary>Of the kind that the link names. That a theme has ended counts only for the way back from its own screen.</summary>
    Task OpenListsAsync()
    {
        Model.LootBoxStatus = Destination.ListKind;
        return ShowListsAsync();
    }

    async Task OpenListsAsync(string scheme)
    {
        await OpenListsAsync();
        // Follows the lists, so that a page named by the scheme opens after they are in place.
        OpenScheme(scheme);
    }

    async Task OpenMemoryAsync()
    {
        await OpenListsAsync();
        await (Destination.GoesOn ? Memory.OpenGachaAsync() : Memory.OpenAsync());
    }

    Task OpenGachaAsync()
    {
        Guide?.SkipTutorial();
        if (Destination.ListKind != LootBoxStatusType.Trial)
            return Gachas.OpenAsync(Destination.ThemeId, Destination.TermStatus, undoStoreId: Destination.UndoStoreId);

        // The trial is opened through StartFaded, and the finished task lets the caller go on
        // without waiting for it.
        StartFaded(() => Gachas.OpenAsync(Destination.ThemeId, LootBoxStatusType.Trial));
        return Task.CompletedTask;
    }

    /// <summary>The list tells whether breach tickets can be used.</summary>
    async Task OpenBagsAsync()
    {
        await Model.Store.LoadThemeAsync(MainCategory.Shop);
        await Bags.OpenAsync(Destination.LuckyShopId, Destination.TermStatus);
    }

    /// <summary>A ticket alone means that the lottery runs; with a catalog ticket it is the camp.</summary>
    async Task OpenTicketEventAsync()
    {
        await Model.Store.LoadThemeAsync(MainCategory.Shop);
        if (Model.Store.GetThemes(MainCategory.Shop) is null)
        {
            await OpenListsAsync();
            return;
        }

        var isCamp = Destination.Event == StoreType.CampEvent;
        var tickets = Model.Store.CurrentEventTicketInfo;
        // The second half compares two booleans. With a ticket but no catalog ticket it reads
        // false == isCamp: a link to the lottery opens it, while a link to the camp falls through
        // to the popup.
        if (tickets is { Ticket.ItemId: not "" } && tickets.CatalogTicket is { ItemId: not "" } == isCamp)
        {
            await (isCamp ? Camp.OpenAsync(Destination.TermStatus, Destination.GoesOn) : Lottery.OpenAsync(Destination.TermStatus));
            return;
        }

        await OpenListsAsync();
        var popup = await OpenAsync<PopupLayer>(LayerType.Middle);
        // Isn't awaited, so the visit counts as open before the player dismisses the popup.
        popup.NotifyAsync(title: "", isCamp ? "わくわくキャンプは\n現在開催期間外です" : "ぐるぐるチャンスは\n現在開催期間外です").Forget(Gone);
    }
}
