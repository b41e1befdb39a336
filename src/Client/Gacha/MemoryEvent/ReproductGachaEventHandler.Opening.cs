/*
 * Takes the player from the closed book to the gacha of the memory found, and lets them close a
 * memory early. The confirmation's yes goes through start to OpenProductAsync, which calls the
 * server, books the rewards, plays the book's scene and hands over to PresentAsync. The prices
 * come from the detail field, which the whole class shares. The stamp card is handed along as a
 * parameter, so a reload in the meantime doesn't change what counts as the state before the
 * opening.
 */
namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.ReproductGachaEvent;
using EventClient = Varnel.Ostrel.Proto.ReproductGachaEvent.ReproductGachaEvent.ReproductGachaEventClient;

// Opening a memory, from the confirmation to its gacha, and closing one before its time.
partial class ReproductGachaEventHandler
{
    async Task OnOpenReproductAsync()
    {
        // After a refused reload the prices may be old, so they are loaded again first; if that is
        // refused too, no question is asked.
        if (isOutdated) await ReloadAsync();
        if (isOutdated) return;

        var confirm = await OpenAsync<ReproductGachaEventConfirm>();
        ShowPrice(confirm);
        globalHeader.Live()?.MoveFront();
        eventHeader.Live()?.EnableHowToButton(false);
        await confirm.WaitClosedAsync(Gone);
        eventHeader.Live()?.EnableHowToButton(true);
    }

    /// <summary>
    /// Needs a loaded detail. Refresh calls it too while the sheet is open, so the sheet follows a
    /// new price. The stamp card is read once the player has said yes, not here.
    /// </summary>
    void ShowPrice(ReproductGachaEventConfirm confirm) => confirm.Setup(
        detail!.EventItemCount, detail.NeedOpenItemCount, detail.NeedOpenItemCountOrigin, detail.OpenCount,
        onSelect: () => start(() => OpenProductAsync(detail.StampCard ?? new())));

    /// <param name="card">As it was before.</param>
    async Task OpenProductAsync(StampCardInfo card)
    {
        // A failed call gives null and ends the opening here, with nothing booked or shown.
        if (await Network.TryCallAsync(to => new EventClient(to).OpenGachaAsync(new Empty())).WaitAsync(Gone) is not { } reply) return;

        // All is booked before anything is shown.
        var stampRewards = Book(reply.StampRewardInfo?.RewardList ?? []);
        var openRewards = Book(reply.OpenRewardList);
        await UserModel.Wallet.RefreshTicketAsync().WaitAsync(Gone);
        // Each stamp reward becomes a set of its own, so two rewards give two sets of one item.
        var result = new LotteryResult(
            new() { MainItems = [.. stampRewards.Select(item => new[] { item })] }, Pictures: PicturesOf(card, reply.OpenThemeInfo));
        await playOpenBookAnim(result);
        await PresentAsync(reply.OpenThemeInfo, card, openRewards, stampRewards);
    }

    /// <summary>Those of all stamps; the opened memory's comes first.</summary>
    static string[] PicturesOf(StampCardInfo card, ReproductThemeInfo opened) =>
        [.. card.StampInfoList.OrderByDescending(stamp => stamp.ThemeId == opened.ThemeInfo.ThemeId).Select(stamp => stamp.StampUrl)];

    /// <summary>What the master doesn't know can't be shown.</summary>
    UserItemData[] Book(IEnumerable<Reward> rewards) =>
        [.. UserModel.OwnItem.Upsert(rewards).Where(item => item.Master is not null)];

    async Task PresentAsync(ReproductThemeInfo memory, StampCardInfo card, UserItemData[] openRewards, UserItemData[] stampRewards)
    {
        // New means that the earlier card lists this theme unstamped; a theme that the card lacks
        // counts as not new and gets no stamp scene.
        var isNew = card.StampInfoList.FirstOrDefault(stamp => stamp.ThemeId == memory.ThemeInfo.ThemeId) is { IsStamped: false };
        var found = await OpenAsync<ReproductGachaEventGet>();
        await found.PlayAsync(memory.ThemeInfo, card, isNew, Master.Item.GetOrDefault);
        // Waits until the animation reports its end through done; the memory's screen stays open
        // until then.
        await found.AnswerAsync<Unit>(done => Service.ItemGetAnimation.PlayGetForReproduct(openRewards, () => done(default)));
        await found.CloseWait(force: true);
        foreach (var item in stampRewards)
        {
            var screen = await OpenAsync<ItemGetLayer>(LayerType.Front);
            screen.Play(item, onFinish: null);
            await screen.WaitClosedAsync(Gone);
        }
        // A themeId of 0 picks the memory just opened, and with it its real end time.
        await gotoGacha(GotoGachaParam.To(themeId: 0, memory) with { FromAnim = true, UseFade = true });
    }

    async Task OnCloseProductAsync()
    {
        var popup = await OpenAsync<ImagePopupLayer>(LayerType.Middle);
        // The answer is awaited only further down, so that the button colour and the picture can
        // be set while the question is open.
        var answer = popup.ConfirmAsync(
            "メモリーを閉じます",
            "<color=memory-loss>再びメモリーを見つけるまで\nこのガチャを回すことはできません</color>",
            yes: "メモリーを閉じる", no: "キャンセル");
        popup.SetSelectButtonColor(PopupLayer.SelectButtonType.GreenWhite);
        popup.SetImage(ImagePopupSpriteHolder.ImageType.ReproductClose);
        // A failed call gives null, which Refresh ignores, so the screen stays as it was.
        if (await answer) Refresh(await Network.TryCallAsync(to => new EventClient(to).CloseGachaAsync(new Empty())).WaitAsync(Gone));
    }
}
