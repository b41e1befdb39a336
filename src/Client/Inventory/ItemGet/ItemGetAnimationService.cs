/*
 * Operations for the item screen pass a Presenter to Present, which answers for items without a
 * master, opens the screen through Open and, for a rate-up item, puts ShowRatioChangeAsync between
 * the player's tap and the caller's callback. The pair, fruit and level-up screens go straight to
 * Open. Sequences go through InTurn, which calls the single-item operations with its own next step
 * as their callback. The shared state is the counter clears: Open and UntilCleared note it and
 * compare it later, so that a wrapped step or a half-opened screen from before a Clear is dropped.
 */
namespace Varnel.Ostrel.Inventory;

using Varnel.Ostrel.Items;
using Varnel.Ostrel.Outfit;
using Varnel.Ostrel.Proto;

/// <summary>
/// Shows the player what has just been received. Each operation returns at once and calls back when the player has seen it all.
/// There is no queue: chain presentations through their callbacks, or pass the items as one sequence.
/// </summary>
public sealed partial class ItemGetAnimationService(
    LayerHandler layer, INetworkHandler network, ISceneHandler sceneHandler, TemporaryData temporaryData, IUserLevel userLevel,
    IUserFashionCood userFashionCood, Func<string, bool> isRatioChangeItem)
{
    /// <summary>Counts the calls of <see cref="Clear"/>.</summary>
    int clears;

    /// <summary>Starts a play on the open screen and decorates it.</summary>
    delegate void Presenter(ItemGetLayer screen, Action? onFinish, bool notClose);

    /// <summary>The scene is being left: sequences end with the item that is shown, without calling back.</summary>
    public void Clear()
    {
        // Steps wrapped by UntilCleared and openings still under way now hold an older number,
        // which makes them stale. The callback of a lone ordinary item isn't wrapped, so closing
        // its screen still runs it.
        clears++;
        // Scenes leave the front layer as it is.
        layer.Find<ItemGetLayer>()?.EndSequence();
    }

    public void PlayGet(UserItemData item, Action? onFinish) => PlayGet(item, LayerType.Front, onFinish);

    public void PlayGet(UserItemData item, LayerType layerType, Action? onFinish) =>
        PlayGet(item, layerType, layerType, onFinish, canGotoShop: true);

    public void PlayGet(UserItemData item, LayerType layerType, LayerType ratioBannerLayerType, Action? onFinish, bool canGotoShop) =>
        Present(item, layerType, new(ratioBannerLayerType, canGotoShop), onFinish, (screen, finish, notClose) =>
        {
            screen.Play(item, finish, notClose);
            // Playing clears the decorations and their curtain, so the option has to be set
            // afterwards.
            SetOption(screen, item);
        });

    /// <summary>
    /// The next item waits until the banner of the one before, if it has one, has been answered.
    /// </summary>
    public void PlayGet(IEnumerable<UserItemData> items, Action? onFinish, bool canGotoShop = true) =>
        InTurn(items, onFinish, (item, next) => PlayGet(item, LayerType.Front, LayerType.Front, next, canGotoShop));

    public void PlayGet(IEnumerable<UserItemData> items, LayerType layerType, Action? onFinish) =>
        InTurn(items, onFinish, (item, next) => PlayGet(item, layerType, next));

    /// <summary>
    /// The item stands on the given layer, but a banner opens on the front one and is told that the
    /// shop can't be reached.
    /// </summary>
    public void PlayGetLoginBonus(UserItemData item, LayerType layerType, Action? onFinish) =>
        PlayGet(item, layerType, LayerType.Front, onFinish, canGotoShop: false);

    public void PlayGetForGift(UserItemData item, Action? onFinish, bool canGotoShop) =>
        PlayGetForGift(item, LayerType.Front, onFinish, canGotoShop);

    public void PlayGetForGift(UserItemData item, LayerType layerType, Action? onFinish, bool canGotoShop) =>
        Present(item, layerType, new(layerType, canGotoShop), onFinish, (screen, finish, notClose) =>
        {
            screen.PlayForGift(item, finish, notClose);
            SetOption(screen, item);
        });

    public void PlayGetForSecondHelping(UserItemData item, Action? onFinish) => PlayGetForSecondHelping(item, LayerType.Front, onFinish);

    public void PlayGetForSecondHelping(UserItemData item, LayerType layerType, Action? onFinish) =>
        Present(item, layerType, new(layerType, CanGotoShop: false), onFinish, (screen, finish, notClose) =>
        {
            screen.PlayForGift(item, finish, notClose);
            screen.SetLuckyOption(true);
        });

    public void PlayGetForEventTicketLottery(int rank, bool showStar, UserItemData item, Action? onFinish) =>
        PlayGetForEventTicketLottery(rank, showStar, item, LayerType.Back, onFinish);

    /// <summary>The screen stays open behind what follows, until the caller removes it.</summary>
    public void PlayGetForEventTicketLottery(int rank, bool showStar, UserItemData item, LayerType layerType, Action? onFinish) =>
        Present(item, layerType, new(layerType, CanGotoShop: false, KeepsItemOpen: true), onFinish, (screen, finish, _) =>
        {
            // The notClose argument is dropped because this play leaves the screen open by itself.
            // KeepsItemOpen makes ShowRatioChangeAsync leave it open too, so a rate-up prize
            // behaves the same.
            screen.PlayForEventTicketLottery(rank, showStar, item, finish);
            SetOption(screen, item);
        });

    /// <summary>
    /// With a null banner Present skips the rate-up check and passes notClose as false, so the tap
    /// that ends the play also closes the screen.
    /// </summary>
    public void PlayGetVozi(UserItemData data, Action? onFinish) =>
        Present(data, LayerType.Front, banner: null, onFinish, (screen, finish, _) =>
        {
            screen.Play(data, finish);
            screen.SetGetOption(true);
        });

    public void PlayGetChallengeClear(UserItemData item, LayerType layerType, Action? onFinish) =>
        Present(item, layerType, new(layerType, CanGotoShop: false), onFinish, (screen, finish, notClose) =>
        {
            screen.Play(item, finish, notClose);
            screen.SetChallengeClearOption(true);
        });

    public void PlayGetChallengeClear(IEnumerable<UserItemData> items, LayerType layerType, Action? onFinish) =>
        InTurn(items, onFinish, (item, next) => PlayGetChallengeClear(item, layerType, next));

    public void OpenGetPresentItem(UserItemData item, LayerType layerType, Action? onFinish) =>
        Present(item, layerType, new(layerType, CanGotoShop: true), onFinish, (screen, finish, notClose) =>
        {
            screen.PlayForGift(item, finish, notClose);
            screen.SetPresentItemOption(true);
        });

    public void PlayGetPresent(IEnumerable<UserItemData> items, LayerType layerType, Action? onFinish) =>
        InTurn(items, onFinish, (item, next) => OpenGetPresentItem(item, layerType, next));

    public void PlayGetForInvitation(UserItemData data, Action? onFinish) =>
        Present(data, LayerType.Front, new(LayerType.Front, CanGotoShop: true), onFinish, (screen, finish, notClose) =>
        {
            screen.PlayForInvitation(data, finish, notClose);
            screen.SetInvitationOption(true);
        });

    public void OpenGetLayerReproduct(UserItemData data, Action? onFinish) =>
        Present(data, LayerType.Front, new(LayerType.Front, CanGotoShop: true), onFinish, (screen, finish, notClose) =>
        {
            screen.Play(data, finish, notClose);
            screen.SetReproductBonusOption(true);
        });

    public void PlayGetForReproduct(IEnumerable<UserItemData> datas, Action? onFinish) => InTurn(datas, onFinish, OpenGetLayerReproduct);

    /// <summary>The first item stands on the left, the second on the right.</summary>
    public void PlayBivar(IReadOnlyList<UserItemData> data, Action? onFinish)
    {
        // The pair screen reads the masters of its items, so one item without a master sends the
        // list down the one-by-one route, where Present passes over it. A pair with one such item
        // shows a single screen and then runs onFinish.
        if (data.Any(item => item.Master == null)) PlayGet(data, onFinish);
        else Open<ItemGetBivarLayer>(LayerType.Front, onFinish, screen => screen.Play(data, onFinish));
    }

    public void ShowFruit(UserItemData? fruit, bool showAttention, Action? onComplete)
    {
        // A missing fruit, or one without a master, counts as seen at once. Otherwise both the
        // popup and Open get onComplete, the latter for a popup that can't be opened.
        if (fruit?.Master is not { } master) onComplete?.Invoke();
        else Open<FruitPopupLayer>(LayerType.Front, onComplete, popup =>
            popup.Setup(master, fruit.Amount, fruit.IsNew, showAttention, onComplete));
    }

    /// <summary>Presents a new level with its rewards, or else the rewards one by one.</summary>
    public void ShowReward(bool isLevelup, IEnumerable<UserItemData>? rewards, Action? onComplete)
    {
        // Null counts as no rewards. Without a level-up an empty list runs onComplete before this
        // method returns, while a level-up opens its screen even with no rewards.
        UserItemData[] items = [.. rewards ?? []];
        if (!isLevelup) PlayGet(items, onComplete);
        else Open<LevelUpLayer>(LayerType.Front, onComplete, screen =>
            screen.Setup(userLevel.Level, items, userFashionCood.Coordinates, onComplete));
    }

    static void SetOption(ItemGetLayer screen, UserItemData item) =>
        screen.SetGetOption(item.Master is { Category: ItemCategory.EventTicket, Type: not ItemType.EventBivarsTourPoint });

    /// <param name="onFailure">Lets the caller go on when the screen can't be opened.</param>
    void Open<T>(LayerType layerType, Action? onFailure, Action<T> setup) where T : AbstractSubLayer
    {
        OpenAsync().Forget();

        async Task OpenAsync()
        {
            // Taken before the wait: a different number afterwards means that Clear ran while the
            // screen was opening.
            var before = clears;
            T screen;
            try
            {
                screen = await layer.OpenAsync<T>(layerType);
            }
            catch (Exception fault) when (fault is not OperationCanceledException && clears == before)
            {
                // Without this call a sequence would stop at the failed screen; with it, the next
                // item follows. A cancelled opening, or one overtaken by Clear, doesn't get here
                // and calls nobody back.
                onFailure?.Invoke();
                throw;
            }

            // This stands outside the try so that a fault in setup doesn't run onFailure, which
            // the screen may already hold as its finish. A screen that opened too late is closed
            // without setup, so it has no callback to run.
            if (clears == before) setup(screen);
            else screen.Close(force: true);
        }
    }

    /// <param name="banner">Where a rate-up item's banner follows the presentation; null for none.</param>
    void Present(UserItemData item, LayerType layerType, Banner? banner, Action? onFinish, Presenter present)
    {
        if (item.Master is not { } master)
        {
            // Answering at once keeps a sequence going: if the second of three items has no
            // master, the first and the third are presented.
            onFinish?.Invoke();
            return;
        }

        Open<ItemGetLayer>(layerType, onFinish, screen =>
        {
            // An ordinary item's screen closes at the tap and then runs onFinish. A rate-up item's
            // screen has to stay while its banner is fetched and shown, so the tap only starts
            // ShowRatioChangeAsync, which later closes the screen, unless KeepsItemOpen is set,
            // and runs onFinish. The screen forgets its callback before calling it, so that later
            // close doesn't start the banner again.
            if (banner == null || !isRatioChangeItem(master.Id)) present(screen, onFinish, notClose: false);
            else present(screen, UntilCleared(() => ShowRatioChangeAsync(master.Id, screen, banner, onFinish).Forget()), notClose: true);
        });
    }

    void InTurn(IEnumerable<UserItemData> items, Action? onFinish, Action<UserItemData, Action> present)
    {
        // The copy reads the source once, and later changes to it don't reach a running sequence.
        var waiting = new Queue<UserItemData>(items);
        Next();

        void Next()
        {
            // Next is the callback of the item it has just started. For two items it runs three
            // times, the last time to call onFinish; for none it calls onFinish at once.
            if (waiting.TryDequeue(out var item)) present(item, UntilCleared(Next));
            else onFinish?.Invoke();
        }
    }

    /// <summary>A screen that is swept away with its scene calls back too, and nothing new may open then.</summary>
    Action UntilCleared(Action step)
    {
        // Noted when the step is wrapped, not when it runs. If clears is 2 here and Clear makes it
        // 3, this step does nothing, while steps wrapped from then on run again.
        var before = clears;
        return () =>
        {
            if (clears == before) step();
        };
    }
}
