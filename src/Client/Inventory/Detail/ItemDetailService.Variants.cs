/*
 * Fills the item popup for the different places that open it, such as gifts, selection, try-on and
 * bonuses. Most openings go through OpenVariant, which loads the detail, shows the popup and then
 * runs the lambda given here. That lambda subscribes the buttons through On and sets up the
 * information area, and usually the footer. Handlers live in the shared variant collection, which
 * the next opening empties, so they must be added inside the lambda and not before. Actions on a
 * locked item pass through AfterUnlocking, which asks the player first.
 */
namespace Varnel.Ostrel.Inventory;

using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Proto.MonthTotalBonus;

// The variants differ in their information area, their footer and what its buttons do.
partial class ItemDetailService
{
    /// <summary>Asks to lift the item's lock, if it has one. False if it stays locked.</summary>
    /// <param name="question">One of <see cref="UnlockQuestions"/>.</param>
    public async Task<bool> UnlockAsync(string itemId, string question)
    {
        // An item without a lock property, or with an open lock, passes without a question.
        if (UserModel.Wishlist.GetItemLockProperty(itemId) is not { CurrentValue: true } isLocked) return true;

        // The lock is read again after the answer because ToggleItemLock flips it: if it was
        // lifted while the question was open, another toggle would lock the item again.
        if (!await ConfirmAsync(title: "", question, layer: LayerType.Middle)) return false;

        // Calls keep their order, so the server has lifted the lock before it hears of the action.
        if (isLocked.CurrentValue) UserModel.Wishlist.ToggleItemLock(itemId);
        // Also reached when the lock was lifted during the question, so true means that the caller
        // may go on, not that this call toggled it.
        return true;
    }

    /// <summary>Offers to give the item away and, with <paramref name="onTapRecycle"/>, to recycle it, if a copy is to spare.</summary>
    public void OpenForGift(string itemId, Action onTapOk, Action? onTapRecycle) =>
        OpenVariant(itemId, 0, allowGotoShop: true, allowSearch: true, (layer, info) =>
        {
            var master = info.Common.Master;
            // The popup closes only after the unlock question is passed. A refusal leaves it open
            // and does not call onTapOk.
            On(layer.OkObservable, () => AfterUnlocking(info, UnlockQuestions.ToGive, Closing(layer, onTapOk)));
            On(layer.RecycleObservable, () => AfterUnlocking(info, UnlockQuestions.ToRecycle, Closing(layer, onTapRecycle)));
            ShowFlavor(layer, info, GetSearchType(master));

            // One copy is kept back even if none is equipped, so 1 owned is not spare but 2 are.
            // With an equipped count of 2, owning 2 leaves no spare and owning 3 does.
            var hasSpare = UserModel.OwnItem.HavingCount(master.Id) > Math.Max(1, UserModel.CalcEquipedCount(master));
            // Apply stays set beside ApplyDisable so that its label can say why giving is
            // impossible. Recycle does not depend on IsPresent: an item that cannot be given may
            // still be recycled.
            var footer = DetailFooter.Apply | UsingMark(master)
                | When(!hasSpare || !master.IsPresent, DetailFooter.ApplyDisable)
                | When(hasSpare && master.IsRecycle && onTapRecycle != null, DetailFooter.Recycle);
            layer.SetupFooter(footer, isCloseOnSelect: false, (DetailFooter.Apply, master.IsPresent ? "ギフトを贈る" : "ギフト出来ません"));
        });

    /// <param name="isPresent">The item is chosen to be given away, so its lock and its use matter.</param>
    public void OpenForSelect(
        string itemId, bool isInteractable, bool isSelectButtonActive, bool isContinuousSelect, bool isPresent, Action onTapOk) =>
        OpenVariant(itemId, 0, allowGotoShop: false, allowSearch: false, (layer, info) =>
        {
            var select = Closing(layer, onTapOk);
            // Without isPresent a locked item is selected with no question, since it is not
            // leaving the player.
            On(layer.OkObservable, isPresent ? () => AfterUnlocking(info, UnlockQuestions.ToGive, select) : select);
            ShowFlavor(layer, info, DetailSearch.None);

            // An active button selects and an inactive one deselects, but deselecting exists only
            // in continuous selection. Otherwise an inactive button is left out altogether.
            var button = (isSelectButtonActive, isContinuousSelect) switch
            {
                (true, true) => DetailFooter.ContinuousSelect,
                (true, false) => DetailFooter.Apply,
                (false, true) => DetailFooter.Deselect,
                (false, false) => DetailFooter.None,
            };
            var footer = button | When(!isInteractable, DetailFooter.ApplyDisable) | When(isPresent, UsingMark(info.Common.Master));
            layer.SetupFooter(footer, isCloseOnSelect: false, (DetailFooter.Apply, "選択する"));
        });

    public void OpenForSimple(string itemId, int amount) =>
        OpenVariant(itemId, amount, allowGotoShop: true, allowSearch: false, (layer, info) =>
        {
            // Uses the short text with the count instead of ShowFlavor, so neither a source shop
            // nor a fruit's tree is shown.
            ShowAmount(layer, info, amount);
            layer.SetupFooter(DetailFooter.None, isCloseOnSelect: true);
        });

    public void OpenForPreRelease(string itemId) =>
        OpenVariant(itemId, 1, allowGotoShop: false, allowSearch: false, (layer, info) =>
        {
            layer.DisableWishButton();
            ShowFlavor(layer, info, DetailSearch.None);
            layer.SetupFooter(DetailFooter.None, isCloseOnSelect: false);
        });

    public void OpenForTryOn(string itemId, int amount, Action<string> onTryAction) =>
        OpenVariant(itemId, amount, allowGotoShop: true, allowSearch: false, (layer, info) =>
        {
            // The popup is closed before onTryAction receives the id, so the callback can open
            // another screen without this close hitting it afterwards.
            On(layer.TryOnObservable, Closing(layer, () => onTryAction(itemId)));
            ShowAmount(layer, info, amount);
            layer.SetupFooter(DetailFooter.TryOn, isCloseOnSelect: true);
        });

    public void OpenForBonusItem(MonthBonusDistItemType type, string itemId, string subText) =>
        OpenVariant(itemId, 0, allowGotoShop: false, allowSearch: false, (layer, _) =>
            layer.SetupBonus(type, subText, tag: type == MonthBonusDistItemType.ShopInvitation ? "招待状" : "おまけ"));

    public void OpenForPresentItem(
        string itemId, int remainingGachaCount, string remainingTime, string gachaTitle, int requiredCount, int receiveAmount,
        int presentCountMax, int presentCount) =>
        OpenVariant(itemId, 0, allowGotoShop: false, allowSearch: false, (layer, _) =>
            layer.SetUpPresentItem(
                remainingGachaCount, remainingTime, gachaTitle, requiredCount, receiveAmount, presentCountMax, presentCount));

    /// <summary>A monthly purchase bonus that is no item. Nothing is loaded for it, and a store's detail below stays open.</summary>
    public void OpenForVoziShopBonusItem(MonthBonusType type, string itemDesc)
    {
        // Every type other than the next-month one is tagged as this month.
        var tag = type == MonthBonusType.NextMonthVoziIncreasel ? "来月" : "今月";
        Start(ShowBonusAsync());

        // Calls OpenPopupAsync directly because there is no item info for ShowAsync to fill in.
        // The handlers of the previous variant are still cleared.
        async Task ShowBonusAsync() => (await OpenPopupAsync()).SetupVoziShopBonusItem(type, itemDesc, tag);
    }

    public void OpenForVipItem(
        string itemId, string buttonText, bool isInteractable, string count, string infoText, string attention, Action onOk) =>
        OpenVariant(itemId, 0, allowGotoShop: false, allowSearch: false, (layer, _) =>
        {
            // Closing runs onOk after the popup has been told to close.
            On(layer.OkObservable, Closing(layer, onOk));
            layer.SetSimpleFlavor(infoText, attention, count);
            var footer = DetailFooter.Apply | When(!isInteractable, DetailFooter.ApplyDisable);
            layer.SetupFooter(footer, isCloseOnSelect: true, (DetailFooter.Apply, buttonText));
        });

    public void OpenForPeloraTree(string itemId, string buttonText, Action onOk) =>
        OpenVariant(itemId, 0, allowGotoShop: true, allowSearch: false, (layer, info) =>
        {
            On(layer.OkObservable, Closing(layer, onOk));
            // Calls the layer directly rather than ShowFlavor, so a fruit shows where it comes
            // from and not its tree.
            layer.SetupFlavor(info, DetailSearch.None);
            layer.SetupFooter(DetailFooter.Apply, isCloseOnSelect: true, (DetailFooter.Apply, buttonText));
        });

    public void OpenForBivarsTour(string itemId, int qty, bool isLocked, float expUpRatio) =>
        OpenVariant(itemId, qty, allowGotoShop: false, allowSearch: true, (layer, info) =>
        {
            ShowFlavor(layer, info, GetSearchType(info.Common.Master));
            layer.SetupFooter(DetailFooter.None, isCloseOnSelect: false);
            // Uses the same qty that was given to OpenVariant, so the loaded detail and the tour
            // block agree on the amount.
            layer.SetupBivarsTour(info.Common, qty, isLocked, expUpRatio);
        });

    /// <summary>The wish button calls <paramref name="onDesire"/> instead of changing the wish.</summary>
    public void OpenForDesire(string itemId, Action<string> onDesire) =>
        OpenVariant(itemId, 0, allowGotoShop: false, allowSearch: true, (layer, info) =>
        {
            // Must be set here, after opening: OpenPopupAsync resets onWish to the normal toggle
            // each time. That reset also keeps onDesire from leaking into the next variant.
            onWish = onDesire;
            ShowFlavor(layer, info, GetSearchType(info.Common.Master));
            layer.SetWishImageForSelectDesire();
            layer.SetupFooter(DetailFooter.None, isCloseOnSelect: false);
        });

    /// <summary>
    /// The flag argument is evaluated even if the condition is false, so it must not have side
    /// effects.
    /// </summary>
    static DetailFooter When(bool condition, DetailFooter flag) => condition ? flag : DetailFooter.None;

    /// <summary>
    /// The close is skipped if the layer is no longer live, but the action still runs. A null
    /// action makes the button just close the popup.
    /// </summary>
    static Action Closing(ItemDetailLayer layer, Action? then) => () =>
    {
        layer.Live()?.Close();
        then?.Invoke();
    };

    static void ShowAmount(ItemDetailLayer layer, ItemDetailDisplayInfo info, int amount)
    {
        var master = info.Common.Master;
        // For these two categories the separate count is left blank; others get the amount as text
        // without the name.
        var isInName = master.Category is ItemCategory.CurrencyVozi or ItemCategory.Function;
        layer.SetSimpleFlavor(message: "", attention: "", isInName ? "" : master.ToDetailCountString(amount, includeName: false));
    }

    DetailFooter UsingMark(ClientItemMst master) => When(IsEquipFashion(master), DetailFooter.ItemUsing);

    /// <summary>
    /// Ties the subscription to the current variant. Without this, a refilled popup would also run
    /// the actions of the variant before it.
    /// </summary>
    void On(Observable<Unit> taps, Action act) => variant.Add(taps.Subscribe(_ => act()));

    /// <summary>Acts at once, or for a locked item once the player has agreed to unlock it.</summary>
    void AfterUnlocking(ItemDetailDisplayInfo info, string question, Action act)
    {
        // A missing lock property counts as unlocked, and act then runs synchronously within the
        // tap.
        if (info.Common.ItemLockProperty is { CurrentValue: true }) Start(AskAsync());
        else act();

        async Task AskAsync()
        {
            // UnlockAsync checks the lock again itself, so a lock lifted in the meantime brings no
            // question.
            if (await UnlockAsync(info.Common.Master.Id, question)) act();
        }
    }
}
