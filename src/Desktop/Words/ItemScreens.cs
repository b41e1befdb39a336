/*
 * Opens item details and receipt animations by name, with sample values for what a feature would
 * supply. Two tables map a variant to the call that shows it; detail and receive parse the words,
 * look up the entry and run it. Callbacks end in Toast, so a script sees which one fired. Screens
 * that the services don't open go through Open, which loads a layer and sets it up afterwards.
 */
namespace Desktop;

using Engine;
using Varnel.Ostrel;
using Varnel.Ostrel.Gacha;
using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.MonthTotalBonus;

/// <summary>Opens the item screens as the features do. Each callback shows as a toast, so that a script can wait for it.</summary>
static class ItemScreens
{
    /// <summary>
    /// The text after the variant is mostly an item's ID, but "month" and "web" parse it as an enum
    /// name and throw on an unknown one. "open", "coming" and "ended" differ only in the days left
    /// that they give to Sold.
    /// </summary>
    static readonly Dictionary<string, Action<ItemDetailService, string>> Details = new()
    {
        ["plain"] = (detail, id) => detail.Open(id, 120, allowGotoShop: true),
        ["open"] = (detail, id) => Sold(detail, id, daysLeft: 3),
        ["coming"] = (detail, id) => Sold(detail, id, daysLeft: 30),
        ["ended"] = (detail, id) => Sold(detail, id, daysLeft: -3),
        ["gift"] = (detail, id) => detail.OpenForGift(id, Report($"give {id}"), Report($"recycle {id}")),
        ["select"] = (detail, id) => detail.OpenForSelect(
            id, isInteractable: true, isSelectButtonActive: true, isContinuousSelect: true, isPresent: true, Report($"select {id}")),
        ["simple"] = (detail, id) => detail.OpenForSimple(id, 3),
        ["prerelease"] = (detail, id) => detail.OpenForPreRelease(id),
        ["tryon"] = (detail, id) => detail.OpenForTryOn(id, 1, item => Toast($"try {item}")),
        ["desire"] = (detail, id) => detail.OpenForDesire(id, item => Toast($"desire {item}")),
        ["bonus"] = (detail, id) => detail.OpenForBonusItem(MonthBonusDistItemType.DistItem, id, "2個"),
        ["month"] = (detail, type) => detail.OpenForVoziShopBonusItem(Enum.Parse<MonthBonusType>(type), "来月の購入zuが5%増量"),
        ["present"] = (detail, id) => detail.OpenForPresentItem(id, 7, "あと3日", "森のおやつ時間", 10, 1, 5, 2),
        ["vip"] = (detail, id) => detail.OpenForVipItem(
            id, "受け取る", isInteractable: true, "1個", "今月のVIPギフトです", "※選び直すことはできません", Report("vip")),
        ["tree"] = (detail, id) => detail.OpenForPeloraTree(id, "この木にする", Report("tree")),
        ["tour"] = (detail, id) => detail.OpenForBivarsTour(id, 2, isLocked: true, 1.5f),
        ["listed"] = (detail, id) => Listed(detail, id, isMyStore: true, isSoldOut: false),
        ["sold"] = (detail, id) => Listed(detail, id, isMyStore: true, isSoldOut: true),
        ["offered"] = (detail, id) => Listed(detail, id, isMyStore: false, isSoldOut: false),
        ["web"] = (detail, page) => detail.OpenWebViewPopup(Enum.Parse<ExternalUrlPage>(page), url: ""),
        ["price"] = (detail, id) => detail.OpenForDisplayFleaMarketItem(
            new() { Id = id }, 100, 500_000, 1200, 3400, isInteractable: true, isButtonActive: true, isChangePrice: false,
            price => Toast($"list {price}")),
    };

    /// <summary>
    /// Entries that show a single item use the first and ignore the rest, so they fail on an empty
    /// list. "name" drops the done callback, so no "received" toast follows it. Chunk sets the size
    /// of a draw: "pairdraws" with five items gives draws of 2, 2 and 1. Entries that ignore the
    /// service open their layer themselves.
    /// </summary>
    static readonly Dictionary<string, Action<ItemGetAnimationService, UserItemData[], Action>> Receipts = new()
    {
        ["each"] = (get, items, done) => get.PlayGet(items, done),
        ["gift"] = (get, items, done) => get.PlayGetForGift(items[0], done, canGotoShop: true),
        ["lucky"] = (get, items, done) => get.PlayGetForSecondHelping(items[0], done),
        ["invitation"] = (get, items, done) => get.PlayGetForInvitation(items[0], done),
        ["rerelease"] = (get, items, done) => get.PlayGetForReproduct(items, done),
        ["challenge"] = (get, items, done) => get.PlayGetChallengeClear(items, LayerType.Front, done),
        ["present"] = (get, items, done) => get.PlayGetPresent(items, LayerType.Front, done),
        ["button"] = (_, items, done) => Open<ItemGetLayer>(screen => screen.PlayForCloseButton(items[0], done)),
        ["lottery"] = (get, items, done) => get.PlayGetForEventTicketLottery(rank: 3, showStar: true, items[0], LayerType.Front, done),
        ["vozi"] = (get, items, done) => get.PlayGetVozi(items[0], done),
        ["pair"] = (get, items, done) => get.PlayBivar(items, done),
        ["fruit"] = (get, items, done) => get.ShowFruit(items[0], showAttention: true, done),
        ["level"] = (get, items, done) => get.ShowReward(isLevelup: true, items, done),
        ["list"] = (_, items, done) => Open<ItemGetMultiLayer>(list => list.SetupForGet(items.Chunk(1), done)),
        ["thanks"] = (_, items, done) => Open<ItemGetMultiLayer>(list => list.SetupForThankyou(items.Chunk(1), done)),
        ["popup"] = (_, items, done) => Open<ItemPopupLayer>(popup => popup.Setup("受け取りました", items[0], done)),
        ["name"] = (_, items, _) => Open<DiplayItemName>(banner => banner.Setup(500, items[0].Master!.Name)),
        ["draws"] = (_, items, done) => Draws([.. items.Chunk(1)], done),
        ["pairdraws"] = (_, items, done) => Draws([.. items.Chunk(2)], done),
        ["trial"] = (_, items, done) => Draws([.. items.Chunk(1)], done, isTrial: true),
        ["tutorial"] = (_, items, done) => Draws([.. items.Chunk(1)], done, isTutorial: true),
    };

    /// <summary>
    /// Read anew at each use, so it follows the current provider. It must not be used before there
    /// is one.
    /// </summary>
    static IApplicationProvider Game => ApplicationManager.Provider!;

    [Word("detail")]
    static void Detail(Drive drive, string rest)
    {
        // Needs exactly two words. The variant is looked up only once the shape fits, and a miss
        // lists the known names.
        if (rest.Split(' ') is not [var variant, var id] || !Details.TryGetValue(variant, out var open))
            throw new InvalidOperationException($"It takes one of {string.Join(", ", Details.Keys)} and an item");

        open(drive.Provider.Service.ItemDetail, id);
    }

    [Word("receive")]
    static void Receive(Drive drive, string rest)
    {
        // The items may be missing here, which gives an empty array. Whether that works depends on
        // the entry.
        if (rest.Split(' ') is not [var how, .. var items] || !Receipts.TryGetValue(how, out var present))
            throw new InvalidOperationException($"It takes one of {string.Join(", ", Receipts.Keys)} and items, each as ID or ID*COUNT");

        // All items are looked up before the entry runs, so an unknown ID throws before any screen
        // opens.
        present(drive.Provider.Service.ItemGetAnimation, [.. items.Select(Item)], Report("received"));
    }

    /// <summary>
    /// Reads "ID" or "ID*COUNT": "coin*5" is five coins and "coin" is one. Each item is marked as
    /// new.
    /// </summary>
    static UserItemData Item(string text)
    {
        var parts = text.Split('*');
        var master = Game.Master.Item.GetOrDefault(parts[0]) ?? throw new InvalidOperationException($"There is no item {parts[0]}");
        return new(master, parts is [_, var count] ? int.Parse(count) : 1, isNew: true);
    }

    /// <summary>
    /// Shows an item in a shop whose sale lasts 25 days, counted back from its end. With 3 days
    /// left it began 22 days ago, with 30 it begins in 5 days, and with -3 it began 28 days ago and
    /// is over.
    /// </summary>
    static void Sold(ItemDetailService detail, string id, int daysLeft)
    {
        var end = TimeUtility.GetCurrentUnixTimestampMillis() + daysLeft * TimeSpan.MillisecondsPerDay;
        var start = end - 25 * TimeSpan.MillisecondsPerDay;
        var shop = new ShopDetailInfo { StoreType = StoreType.Gacha, Name = "森のおやつ時間", StartTime = start, EndTime = end };
        // The release date is the sale's start, and only a sale that has ended counts as limited.
        detail.Open(Item(id).Master!, new() { WishCount = 128, ItemReleaseDate = start, ShopList = { shop }, IsLimited = daysLeft < 0 });
    }

    /// <summary>
    /// Each callback toasts its own word, so a script can tell which button was pressed.
    /// </summary>
    static void Listed(ItemDetailService detail, string id, bool isMyStore, bool isSoldOut) => detail.OpenForFleaMarket(
        id, 123_456, isMyStore, isSoldOut, isStoreClosed: false, Report("rearrange"), Report("ok"), Report("cancel"), Report("closed"));

    /// <summary>
    /// Plays the draws, then opens the confirmation while the result is still there. The inner
    /// array holds the items of one draw. A tutorial offers no retry.
    /// </summary>
    static void Draws(UserItemData[][] draws, Action done, bool isTrial = false, bool isTutorial = false) =>
        Open<LootboxLotteryResultLayer>(result => result.Play(draws, () => Open<LootboxLotteryResultConfirmLayer>(choice =>
            choice.Setup(isRetry: !isTutorial, isTutorial, isTrial, price: 1200, StoreType.Gacha, _ =>
            {
                // The answer itself is ignored: whatever is chosen, both layers close, the
                // confirmation first. Only then does done run, so its toast means that the screens
                // were told to close.
                choice.Close();
                result.Close();
                done();
            }))));

    /// <summary>
    /// Returns before the layer has loaded, and setup runs once it has. Callers can't rely on the
    /// screen being there yet; they learn of its end through the callbacks they pass to setup.
    /// </summary>
    static void Open<T>(Action<T> setup) where T : AbstractSubLayer
    {
        // Not awaited, so an exception from loading or setup doesn't reach the caller.
        OpenAsync().Forget();

        async Task OpenAsync() => setup(await Game.LayerHandler.OpenAsync<T>());
    }

    /// <summary>
    /// Builds the callback and shows nothing yet; the toast comes when the screen calls it.
    /// </summary>
    static Action Report(string text) => () => Toast(text);

    /// <summary>
    /// A callback may run when there is no provider, and then the message is dropped instead of
    /// throwing.
    /// </summary>
    static void Toast(string text) => ApplicationManager.Provider?.Service.Header.AddToast(text);
}
