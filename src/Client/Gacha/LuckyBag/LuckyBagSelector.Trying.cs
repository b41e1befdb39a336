/*
 * Lets the player try on the bags' items. OnTryOn asks where: the avatars or room of the player's
 * own are reached through GotoTryOn, while the stage replaces the list of bags with mixItemList.
 * From then on taps arrive in SelectItemAsync, and a non-null mixItemList is the sign of trying
 * mode for the whole selector. Steps that wait compare it with the list they began with, because
 * the player may have gone back meanwhile.
 */
namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Shop;

// Trying on what the bags hold: on the stage, in place of the list of bags, or on the player's own avatars or room.
partial class LuckyBagSelector
{
    const float NameMargin = 20;

    protected override float NamePositionY => (mixItemList?.RectHeightProperty.CurrentValue ?? 0) + NameMargin;
    protected override bool AlwaysShowsRecord => true;

    /// <summary>Items that the master doesn't know are left out.</summary>
    IEnumerable<DisplayParam> Showcase =>
        from item in shopInfo.ItemList
        let master = Master.Item.GetOrDefault(item.ItemId)
        where master != null
        select new DisplayParam(displayId: 0, master, UserModel.OwnItem.HavingCount(master.Id));

    protected override void ShowOtherScreens(bool show) => footer.ShowFooter(show);
    protected override Task EndTimelineAsync() => UnlessCleared(utility.WaitTimelineObject());

    void OnTryOn() => ChooseTryOnAsync().Forget(Cleared);

    async Task ChooseTryOnAsync()
    {
        var hasFashion = Showcase.Any(item => item.IsFashion);
        // Without fashion the room is offered whatever the bags hold, so the dialog has at least
        // one of the two choices.
        var hasRoom = !hasFashion || Showcase.Any(item => item.Category == ItemCategory.Pot);
        var choice = await ShowAsync<LootboxTryOnSelectLayer>();
        choice.Setup(TryOnStage, hasRoom ? () => GotoTryOn(isPot: true) : null, hasFashion ? () => GotoTryOn(isPot: false) : null);

        void TryOnStage()
        {
            choice.Close();
            // With a mixItemList the stage is in trying mode already.
            if (mixItemList is null) ChangeModeAsync(TransitionTryingModeAsync).Forget(Cleared);
        }
    }

    void GotoTryOn(bool isPot)
    {
        Handlers.GotoTryOn(isPot, new()
        {
            OnBackScene = SceneType.Shop,
            OnBackScheme = $"lucky_shop_id={shopId}{(lootBoxStatus == LootBoxStatusType.Closed ? ",InvalidTerm" : "")}",
            TryOnItemIds = [.. shopInfo.ItemList.Select(item => item.ItemId)],
            TryOnThemeIds = [shopId],
        });
    }

    async Task TransitionTryingModeAsync()
    {
        // The stock has no list to appear in while items are tried on; the way back starts polling
        // again.
        StopPolling();
        PlayMusic();
        footer.SetButtonStatus(LootBoxStatusType.Closed, isLocked: false);
        Room.ChangeViewMode(force: false);
        onAction(new ShopAction.ShowHeaders(false));
        var bags = itemList!;
        // Cleared before the wait, so that selecting and reloading do nothing while the list
        // closes.
        itemList = null;
        await UnlessCleared(Task.WhenAll(header.CloseWait(), bags.CloseWait()));

        var list = mixItemList = await ShowAsync<LootboxMixItemList>();
        Listen(list, SelectItemAsync, OnTryOn, OnSwapAvorin);
        list.Setup(
            cautionText: "", Avatars.Avorins.Count, useZoom: true, useTryOn: false, showableSwapButton: true,
            [.. Showcase.Select(item => new DisplayItems(item))],
            index => avorinSwapModel.GetThubnail(index, GachaType.Pot), () => avorinSwapModel.GetNextAvorinIndex(GachaType.Fashion));
        list.SetActiveTryingTab(true);
        Room.SetFooterHeight(list.RectHeightProperty);
    }

    async Task SelectItemAsync(int index, string itemId)
    {
        if (IsStageBusy || mixItemList is not { } list || Master.Item.GetOrDefault(itemId) is not { } item) return;

        var isFashion = item.Category is ItemCategory.Fashion or ItemCategory.PelorinPerfume;
        // Fashion always ends a running timeline; other items do so only if the utility finds that
        // they need its place.
        if (isFashion || utility.NeedReplaceForTimelineObject(itemId, item.Type)) await UpdateTaskAsync(utility.StopTimelineAsync);
        // The list may have been closed or replaced during the wait.
        if (mixItemList != list) return;

        UpdateTryingMode(isFashion);
        // Fashion is put on only when the camera has arrived, a room item at once. Other
        // categories aren't tried on at all.
        if (isFashion) Room.FocusCenter(onComplete: TryOn);
        else if (item.Category == ItemCategory.Pot) TryOn();

        void TryOn()
        {
            // The camera's callback can come after the player has left the list, hence one more
            // check.
            if (mixItemList == list) TryItemAsync(index, item).Forget(Cleared);
        }
    }

    void OnSwapAvorin(bool needPlayAnimation, Action onCompleteAnimation)
    {
        Avatars.SetCurrentSelectedIndex(SwapAvatar(GachaType.Fashion));
        // The index is already changed by now; the animation only shows it. Without it the
        // callback isn't called.
        if (needPlayAnimation) Avatars.RotatePosition(GachaType.Fashion, onCompleteAnimation);
    }
}
