/*
 * Loads a gacha theme, shows it with its tabs, and routes what its screen reports. Both ways of
 * opening end in the OpenAsync that takes a numeric theme ID, which fills
 * Model.Gacha.CurrentDetail; the odds, the movie and the ticket popup read the theme from there
 * later. OnAction starts each of its own actions without waiting for it and leaves the rest to
 * ThemeFlow. During the tutorial Shop.Guide takes part in choosing the first tab and is then given
 * the selector.
 */
namespace Varnel.Ostrel.Shop;

using System.Globalization;
using Varnel.Ostrel.Gacha;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Gacha;

/// <summary>The gachas. <c>GachaFlow.Draw.cs</c> leads from the draw button through the results and back.</summary>
public sealed partial class GachaFlow(ShopVisit shop) : ThemeFlow(shop)
{
    /// <summary>
    /// The theme's ID has to be a whole number; int.Parse throws on anything else.
    /// </summary>
    public override Task OpenAsync(ThemeItem theme, LootBoxStatusType status) =>
        OpenAsync(int.Parse(theme.Id, CultureInfo.InvariantCulture), status);

    /// <param name="gachaId">The tab to begin with; 0 for the one that a link has named. The first if the theme has no such gacha.</param>
    /// <param name="undoStoreId">The store to which the screen returns, if it does.</param>
    /// <param name="isReturn">The player comes back from a draw.</param>
    public async Task OpenAsync(int themeId, LootBoxStatusType status, int gachaId = 0, string undoStoreId = "", bool isReturn = false)
    {
        await Model.Gacha.LoadDetailAsync(themeId).WaitAsync(Gone);
        // Comes before the count is checked, so a trial theme left without any gacha leads to the
        // lists and not to an empty screen.
        if (status == LootBoxStatusType.Trial) Model.Gacha.CurrentDetail?.RemovePairGachas();
        if (Model.Gacha.CurrentDetail is not { DetailInfoList.Count: > 0 } detail)
        {
            await Shop.ShowListsAsync();
            return;
        }

        // If the guide says that the player has already played, the first fashion gacha wins over
        // any ID. Otherwise the ID decides: with gachaId 7 the tab is 7; with 0 and a link that
        // names 12 it is 12. An ID that isn't found gives null.
        var first = Shop.Guide is { AlreadyPlay: true }
            ? detail.DetailInfoList.FirstOrDefault(gacha => gacha.Type == GachaType.Fashion)
            : detail.FindGacha(gachaId == 0 ? Shop.Destination.GachaId : gachaId);
        var selector = new GachaSelector(Handlers, Model.IsTutorial, themeId, detail, first, Shop.Stage, undoStoreId);
        await Shop.ShowAsync(new(this, $"{themeId}", selector, status, HeadersOf(detail, status))
        {
            UndoStoreId = undoStoreId,
            IsReturn = isReturn,
            ItemIds =
            [
                .. ItemIdsOf(detail.CoordeInfo),
                .. detail.DetailInfoList.SelectMany(gacha => gacha.ItemList).SelectMany(prize => prize.ItemList, (_, item) => item.ItemId),
            ],
            StoryId = detail.StoryId,
            StoryOutfits = detail.CoordeInfo?.CoordinateList,
            HasPreview = true,
            Lock = detail.LockedPageInfo,
        });
        // The event is tracked for ordinary visits; a guided visit goes on with the guide instead,
        // which needs the selector already on show.
        if (Shop.Guide is null) UserEventTracker.TrackEvent(UserEvent.OpenGachaDetail);
        else Shop.Guide.GuideDetail(selector);
    }

    public override void OnAction(ShopAction action)
    {
        switch (action)
        {
            case ShopAction.Draw draw: OnLotteryGacha(draw.GachaId).Forget(Gone); break;
            case ShopAction.DrawTrial draw: Shop.Trial.OnLotteryTrial7Gacha(draw.GachaId).Forget(Gone); break;
            case ShopAction.ShowOdds odds: OpenGachaRatio(odds.GachaId).Forget(Gone); break;
            case ShopAction.ExplainTicket: OpenExclusiveTicketPopup().Forget(Gone); break;
            case ShopAction.PlayMovie: OpenMovieAsync().Forget(Gone); break;
            case ShopAction.ShowLineup lineup: ChangeCategory(lineup.IsPair); break;
            default: base.OnAction(action); break;
        }
    }

    /// <summary>
    /// The currency shows for a theme of normal status that isn't paid with tickets, the ticket's
    /// ID for a ticket theme that is on sale. A closed ticket theme that is off sale thus shows
    /// neither. Event is carried over from the present headers, because a new view would otherwise
    /// reset it.
    /// </summary>
    ShopHeaderView HeadersOf(ThemeDetailReply detail, LootBoxStatusType status) => new()
    {
        Kind = StoreType.Gacha,
        HasMovie = detail.PvUrl != "" && !Model.IsTutorial,
        Currency = status == LootBoxStatusType.Normal && detail.Currency() != CurrencyType.Ticket ? MainCategory.VoziGacha : null,
        ExclusiveTicketId = detail.Currency() == CurrencyType.Ticket && detail.IsOnSale() ? detail.ExclusiveTicketId : "",
        Event = Shop.Headers.View.Event,
    };

    /// <summary>The pet would walk through the picture of a pair.</summary>
    void ChangeCategory(bool isPair)
    {
        Shop.Memory.ChangeCategory(isPair);
        Shop.Stage.Pot.ShowPet(!isPair);
    }

    async Task OpenMovieAsync()
    {
        // The address is tested first, so CanPlayMovie isn't asked for a theme without a movie.
        if (Model.Gacha.CurrentDetail is not { PvUrl: not "" } detail || !await Model.CanPlayMovie(Model.Gacha.CurrentThemeId)) return;

        // The layer opens before the music pauses, so if opening throws, the music plays on. The
        // layer receives the callback that resumes it.
        var layer = await OpenAsync<ShopMovieLayer>();
        Shop.App.Sound.PauseBgmLoop();
        layer.Setup(detail.PvUrl, detail.Name, Shop.App.Sound.UnpauseBgmLoop);
    }

    Task OpenGachaRatio(int gachaId)
    {
        if (Model.Gacha.CurrentDetail?.FindGacha(gachaId) is not { } gacha) return Task.CompletedTask;

        // In a trial the pairs were also taken out of the theme when it opened, so the odds must
        // not list them either.
        var needHidePairGacha = Model.IsTutorial || Model.LootBoxStatus == LootBoxStatusType.Trial;
        return OpenRatioAsync(
            Model.LoadGachaRatioAsync(Model.Gacha.CurrentThemeId),
            (screen, ratio, items) => screen.SetupForGacha(ratio, gacha.Type, needHidePairGacha, items));
    }

    async Task OpenExclusiveTicketPopup()
    {
        if (Model.Gacha.CurrentDetail is not { } detail || await OpenOnceAsync<LootboxExclusiveTicketPopup>() is not { } popup) return;

        // The popup closes before the link is followed, so it doesn't stay over the place to which
        // the link leads.
        popup.Setup(detail.ExclusivePopImageUrl, () =>
        {
            popup.Close();
            Shop.OpenScheme("exclusive_pack");
        });
    }
}
