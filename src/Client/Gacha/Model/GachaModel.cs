/*
 * Holds the state of the gacha screens and carries out their calls to the server. A caller loads
 * the themes, then a detail, which sets CurrentThemeId, and then draws; a draw sends that id
 * together with the gacha of the detail passed in, so the two must match. Draws for money pass
 * through LotteryAsync, and draws for tickets end in BookTicketDrawAsync; outside the tutorial
 * both book their items through UpsertGachaItems. A tutorial draw for Vozi only previews its items
 * and keeps them in TutorialGachaResult until ConfirmTutorialGachaResultAsync books them.
 */
namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Items;
using Varnel.Ostrel.Master;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Gacha;
using Varnel.Ostrel.Shop;
using GachaClient = Varnel.Ostrel.Proto.Gacha.Gacha.GachaClient;
using TutorialClient = Varnel.Ostrel.Proto.TutorialGacha.TutorialGacha.TutorialGachaClient;

/// <summary>
/// Loads the gacha themes, draws, and books what was drawn. In the tutorial a draw is held back until the player confirms it.
/// Nothing throws: a failure goes to <paramref name="checkMaintenance"/>, and the result is null or false.
/// </summary>
public sealed class GachaModel(IAppHandlers handlers, bool isTutorial, Action<GrpcClientException> checkMaintenance)
    : AbstractHandler(handlers)
{
    /// <summary>From this level on a super rare item is an occasion to ask for a review.</summary>
    internal const int ReviewLevel = 10;

    /// <summary>
    /// The minute in which the last load began; ExpireThemes sets -1, which matches no real minute.
    /// </summary>
    long lastUpdateGachaThemeMinute;
    List<ThemeItem>? voziGachaThemeList, zoridoGachaThemeList;

    /// <summary>0 without a theme.</summary>
    public int CurrentThemeId { get; private set; }
    public ThemeDetailReply? CurrentDetail { get; private set; }
    public bool TicketEnable { get; private set; }
    public bool IsShopOpen { get; private set; }
    public bool IsTrial7Gacha { get; private set; }
    /// <summary>
    /// The sets of the last tutorial draw, which the confirmation books; another draw replaces
    /// them.
    /// </summary>
    public IReadOnlyList<GachaReward> TutorialGachaResult { get; private set; } = [];
    public float ThemeScrollPosition { get; private set; }

    /// <summary>The lists are kept until the next minute.</summary>
    public async Task LoadThemeAsync()
    {
        // A failed load leaves the list null, so the next call asks again even within the same
        // minute.
        if (voziGachaThemeList != null && ShopCalls.ThisMinute == lastUpdateGachaThemeMinute) return;

        // Taken before the request, so if the minute turns while the reply is on its way, the next
        // call loads again.
        lastUpdateGachaThemeMinute = ShopCalls.ThisMinute;
        var reply = await Network.ShopCallAsync(
            to => isTutorial
                ? new TutorialClient(to).ThemeListAsync(new Empty())
                : new GachaClient(to).ThemeListAsync(new ClientVersion { ClientVersion_ = Device.Version }),
            checkMaintenance);
        voziGachaThemeList = reply?.ThemeInfoList.Select(info => new ThemeItem(info)).ToList();
        zoridoGachaThemeList = reply?.ZoridoThemeList.Select(info => new ThemeItem(info)).ToList();
        TicketEnable = reply?.GtFlg ?? false;
        IsShopOpen = reply?.ShopIsOpen ?? false;
        // After a failure this flag keeps its value, while the lists become null and the two flags
        // above false.
        IsTrial7Gacha = reply?.IsTrial7Gacha ?? IsTrial7Gacha;
    }

    /// <summary>The next load asks the server, whatever the minute.</summary>
    public void ExpireThemes() => lastUpdateGachaThemeMinute = -1;

    /// <param name="themeId">0 loads the current theme again.</param>
    public async Task LoadDetailAsync(int themeId)
    {
        var request = new ThemeIdRequest { ThemeId = themeId == 0 ? CurrentThemeId : themeId };
        // With no theme given and none current there is nothing to ask for, and CurrentDetail
        // stays as it is.
        if (request.ThemeId == 0) return;

        CurrentDetail = await Network.ShopCallAsync(
            to => isTutorial ? new TutorialClient(to).ThemeDetailAsync(request) : new GachaClient(to).ThemeDetailAsync(request),
            checkMaintenance);
        // A failure clears the theme along with the detail, so loading with 0 then does nothing
        // until an id is given or set.
        CurrentThemeId = CurrentDetail == null ? 0 : request.ThemeId;
    }

    /// <summary>
    /// Null before the first load and after a failed one; a category without gachas throws.
    /// </summary>
    public IReadOnlyList<ThemeItem>? GetThemes(MainCategory category) => category switch
    {
        MainCategory.VoziGacha => voziGachaThemeList,
        MainCategory.ZoridoGacha => zoridoGachaThemeList,
        _ => throw new NotSupportedException($"{category} lists no gachas"),
    };

    /// <summary>
    /// Sets only the id; CurrentDetail stays as it was until LoadDetailAsync runs, for which 0 is
    /// then enough.
    /// </summary>
    public void SetGachaTheme(int id) => CurrentThemeId = id;
    public void SetThemeScrollPosition(float pos) => ThemeScrollPosition = pos;
    public void SetDisableTrial7Gacha() => IsTrial7Gacha = false;

    /// <summary>Draws for money, and then loads the balance, also after a failure.</summary>
    public async Task<LotteryResult?> LotteryAsync(DetailInfo? info, CurrencyType category, TurnType turnType)
    {
        // Leaves before any request, so the balance isn't loaded either.
        if (info == null || turnType == TurnType.Unknown) return null;

        // Another currency draws nothing and gives null, but the balance is still loaded below.
        var result = category switch
        {
            CurrencyType.Vozi => await LotteryByVoziAsync(info, turnType),
            CurrencyType.Zorido => await LotteryByZoridoAsync(info, turnType),
            _ => null,
        };

        // The list may still offer the discount that this draw has used up.
        if (result != null) ExpireThemes();
        await UserModel.Wallet.LoadBalanceAsync();
        return result;
    }

    /// <summary>
    /// Called directly, it neither expires the themes nor loads the balance; LotteryAsync adds
    /// both.
    /// </summary>
    public async Task<LotteryResult?> LotteryByVoziAsync(DetailInfo info, TurnType turnType)
    {
        var request = new TurnVoziRequest
        {
            ThemeId = CurrentThemeId,
            GachaId = info.GachaId,
            TurnType = turnType,
            Price = PriceOf(info, turnType),
        };
        // Not repeatable, since a request sent twice could draw and charge twice.
        var reply = await Network.ShopCallAsync(
            to => isTutorial ? new TutorialClient(to).TurnVoziAsync(request) : new GachaClient(to).TurnVoziAsync(request),
            checkMaintenance, repeatable: false);
        if (reply == null) return null;
        if (!isTutorial)
            return new(UpsertGachaItems(info.Type, reply.ItemList, reply.BonusItemList, reply.PresentItemList), reply.AdditiveAnimList);

        // Nothing is booked yet: the reply's items wait for the confirmation, and the caller gets
        // a preview made from them.
        TutorialGachaResult = reply.ItemList;
        return new(TutorialResultToLotteryItems(reply.ItemList));
    }

    public async Task<LotteryResult?> LotteryByZoridoAsync(DetailInfo info, TurnType turnType)
    {
        var request = new TurnZoridoRequest
        {
            ThemeId = CurrentThemeId,
            GachaId = info.GachaId,
            TurnType = turnType,
            Price = PriceOf(info, turnType),
        };
        var reply = await Network.ShopCallAsync(to => new GachaClient(to).TurnZoridoAsync(request), checkMaintenance, repeatable: false);
        if (reply == null) return null;

        // Reached only after a successful draw; once the flag is set, later draws skip this call.
        if (!UserModel.Tutorial.IsCompleted(TutorialFlag.FirstZoridoGacha))
            await UserModel.Tutorial.UpdateFlagAsync(TutorialFlag.FirstZoridoGacha);
        return new(UpsertGachaItems(info.Type, reply.ItemList), reply.AdditiveAnimList);
    }

    public async Task<LotteryResult?> LotteryByTicketAsync(DetailInfo? info, ItemRarity ticketType)
    {
        if (info == null) return null;

        var request = new TurnTicketRequest { ThemeId = CurrentThemeId, GachaId = info.GachaId, TicketRarity = ticketType };
        var reply = await Network.ShopCallAsync(to => new GachaClient(to).TurnTicketAsync(request), checkMaintenance, repeatable: false);
        return reply == null ? null : await BookTicketDrawAsync(
            info, ticketType, reply.ItemList, reply.PresentItemList, reply.AdditiveAnimList);
    }

    public async Task<LotteryResult?> LotteryByExclusiveTicketAsync(DetailInfo? info, TurnType turnType)
    {
        if (info == null) return null;

        var request = new TurnExclusiveTicketRequest { ThemeId = CurrentThemeId, GachaId = info.GachaId, TurnType = turnType };
        var reply = await Network.ShopCallAsync(
            to => new GachaClient(to).TurnExclusiveTicketAsync(request), checkMaintenance, repeatable: false);
        // The request names no ticket rarity, so the result carries Normal.
        return reply == null ? null : await BookTicketDrawAsync(
            info, ItemRarity.Normal, reply.ItemList, reply.PresentItemList, reply.AdditiveAnimList);
    }

    public async Task<bool> ConfirmTutorialGachaResultAsync()
    {
        // Outside the tutorial the draws were booked at once, so there is nothing to confirm.
        if (!isTutorial) return true;

        // The title would begin with another draw, and what the player has chosen would be gone.
        using var stay = Network.StayOnLostConnection();
        var reply = await Network.ShopCallAsync(
            to => new TutorialClient(to).ConfirmAsync(new Empty()), checkMaintenance, repeatable: false);
        // Nothing has been booked and the held result stays, so the caller can try to confirm
        // again.
        if (reply == null) return false;

        // Booked only now that the server has accepted it. The type Fashion skips the pair rule in
        // UpsertGachaItems.
        UpsertGachaItems(GachaType.Fashion, TutorialGachaResult);

        // The next scene asks again for what is refused here. The player mustn't stay, since nothing more can be drawn.
        await UserModel.Tutorial.LoadFlagAsync().SucceedsAsync();
        return true;
    }

    /// <summary>Adds a draw's items to those that the player owns.</summary>
    public LotteryItems UpsertGachaItems(
        GachaType type, IEnumerable<GachaReward> rewards, IEnumerable<Reward>? bonusItems = null, IEnumerable<Reward>? presentItems = null)
    {
        var items = new LotteryItems();
        foreach (var reward in rewards)
        {
            var set = UserModel.OwnItem.Upsert(reward.ItemList);
            // In a pair gacha the first two items of a set can be the same one. The second then
            // takes over the first's flag: new and not new become new and new. With different ids,
            // or an item that the master doesn't know, each keeps its own.
            if (type == GachaType.FashionPair && set is [{ Master: { } left }, { Master: { } right }, ..] && left.Id == right.Id)
                set[1].IsNew = set[0].IsNew;
            // Main items stay in even when the master doesn't know them, so their Master can be
            // null, unlike in the bonus and present lists.
            items.MainItems.Add(set);
            // One super rare item in a set is enough: at level 10 it sets the marker, at level 9
            // it doesn't.
            if (UserModel.Account.Level >= ReviewLevel && set.Any(item => item.Master?.Rarity == ItemRarity.SuperRare))
                TemporaryData.Add(TemporaryKey.GetItemSRByGacha, true);
        }
        items.BonusItems.AddRange(UpsertEach(bonusItems));
        items.PresentItems.AddRange(UpsertEach(presentItems));
        return items;
    }

    public LotteryItems TutorialResultToLotteryItems(IEnumerable<GachaReward> rewards) =>
        new() { MainItems = Preview(rewards, Master.Item, UserModel.OwnItem) };

    /// <summary>
    /// Any turn type but Single takes PriceMulti, even Unknown, which LotteryAsync turns away
    /// beforehand.
    /// </summary>
    public static int PriceOf(DetailInfo info, TurnType turnType) => turnType == TurnType.Single ? info.Price : info.PriceMulti;

    /// <summary>What draws would bring, without booking it. Unknown items are left out.</summary>
    internal static List<UserItemData[]> Preview(IEnumerable<GachaReward> rewards, IItemMasterHolder masters, IUserItemModel owned) =>
    [
        .. from reward in rewards
           select (UserItemData[])
           [
               .. from item in reward.ItemList
                  let master = masters.GetOrDefault(item.ItemId)
                  where master != null
                  select new UserItemData(master, item.Qty, isNew: item.Qty > 0 && owned.HavingCount(item.ItemId) < 0),
           ],
    ];

    /// <summary>
    /// The shared end of both ticket draws, reached only with a reply. It books the items, then
    /// loads the tickets so that their count follows what was spent, and only then returns the
    /// result.
    /// </summary>
    async Task<LotteryResult> BookTicketDrawAsync(
        DetailInfo info, ItemRarity ticket, IEnumerable<GachaReward> rewards, IEnumerable<Reward> presents,
        IReadOnlyList<AdditiveAnim> animations)
    {
        var items = UpsertGachaItems(info.Type, rewards, presentItems: presents);
        await UserModel.Wallet.LoadTicketAsync();
        return new(items, animations, ticket);
    }

    /// <summary>
    /// Null counts as an empty list. Items that the master doesn't know still go to Upsert and are
    /// left out only of what is returned.
    /// </summary>
    IEnumerable<UserItemData> UpsertEach(IEnumerable<Reward>? rewards) =>
        UserModel.OwnItem.Upsert(rewards ?? []).Where(item => item.Master != null);
}
