/*
 * Shows the buttons and tabs that fit the current gacha or bag and turns clicks into ShopAction
 * reports. OnOpen wires the buttons, then either Setup or SetupForLuckyBag supplies the callback
 * and the texts. Which main button is seen follows from canDraw and lacksTicket, kept by
 * SetButtonStatus and SetExclusiveTicketGuideButton and applied in ShowDrawButton. A change of
 * tab, tapped or made through UpdateSelect, passes OnSelectTab, which updates the bar before it
 * reports.
 */
namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Gacha;
using Varnel.Ostrel.Shop;

/// <summary>The bar below a gacha theme or a bag shop. It decides nothing: each button and tab is reported.</summary>
[Screen(SubLayerType.LootboxFooter, LayerType.Middle, LayerStyle.Page)]
public sealed class LootboxFooterLayer : AbstractSubLayer
{
    const float TryOnOffset = 35;

    [FromTemplate] GachaTypeTabs tabs = null!;
    [FromTemplate] Box backgroundRect = null!;
    [FromTemplate] Q7Button closeButton = null!, ratioButton = null!, tryOnButton = null!;
    [FromTemplate] Q7Button lotteryButton = null!, trialLotteryButton = null!, lockedButton = null!, exclusiveTicketGuideButton = null!;
    [FromTemplate] Label gachaNameLabel = null!, gachaNameSubLabel = null!;
    [FromTemplate] Label lockedNameLabel = null!, lockedNameSubLabel = null!, exclusiveTicketNameLabel = null!;
    [FromTemplate] Q7Image lockedFrontImage = null!, lockedBackImage = null!, exclusiveTicketImage = null!, lotteryIcon = null!;
    [FromTemplate] ShopTitleSpriteHolder kindIcons = null!;
    [FromTemplate] Node ratioChangeIcon = null!;

    /// <summary>
    /// Holds the one subscription to the current gacha's rate-up; assigning a new one disposes of
    /// the last.
    /// </summary>
    readonly SerialDisposable rateUp = new();
    IList<DetailInfo> detailInfos = [];
    Action<ShopAction>? onSelect;
    int currentId;
    bool isTutorial, canDraw, lacksTicket;
    /// <summary>
    /// The button's height as the template has it, read once on opening.
    /// </summary>
    float tryOnY;

    public override bool IgnoreBack => true;
    public Box? FashionTab => tabs.TabOf(GachaType.Fashion);
    public Box ContentsRect => backgroundRect;

    public static string LuckyBagStoreName(StoreType storeType) => storeType switch
    {
        StoreType.LuckyBag => "福袋",
        StoreType.LuckyBagChoice => "ChoiceBag",
        _ => "クエンロウセレクション",
    };

    public void Setup(ThemeDetailReply detail, DetailInfo first, bool isTutorial, Action<ShopAction> onSelect)
    {
        detailInfos = detail.DetailInfoList;
        this.isTutorial = isTutorial;
        this.onSelect = onSelect;
        gachaNameSubLabel.Text = "をまわす";
        SetLockButton(detail.IsLocked, first.ButtonLabel, "をまわすには？", detail.LockedPageInfo?.InvitationId ?? "");
        ShowGacha(first);
        // A theme with a Mix gacha has no tabs. They are then not set up at all, so FashionTab is
        // null and UpdateSelect has no effect.
        backgroundRect.Active = detailInfos.All(gacha => gacha.Type != GachaType.Mix);
        if (!backgroundRect.Active) return;

        tabs.Setup(detailInfos.Select(gacha => (gacha.Type, gacha.WatchRateUp())), first.Type, detailInfos.Count);
        tabs.Selected.Subscribe(OnSelectTab).AddTo(this);
    }

    /// <summary>
    /// A bag shop has neither gachas nor tabs: the list stays empty, and the id in the reports
    /// stays 0.
    /// </summary>
    public void SetupForLuckyBag(StoreType storeType, bool isLocked, string invitationId, Action<ShopAction> onSelect)
    {
        if (storeType is not (StoreType.LuckyBag or StoreType.LuckyBagQuenlow or StoreType.LuckyBagChoice))
            throw new NotSupportedException($"{storeType} sells no bags");

        this.onSelect = onSelect;
        backgroundRect.Active = false;
        lotteryIcon.Sprite = kindIcons.Get(storeType);
        SetLotteryButtonInteractableAndLabel(active: true, storeType, "を購入する");
        SetLockButton(isLocked, LuckyBagStoreName(storeType), "を購入するには？", invitationId);
    }

    /// <summary>
    /// The lock button belongs to the Normal status and the trial button to Trial. A Closed theme
    /// shows none of the draw, lock and trial buttons.
    /// </summary>
    public void SetButtonStatus(LootBoxStatusType lootBoxStatus, bool isLocked)
    {
        canDraw = lootBoxStatus == LootBoxStatusType.Normal && !isLocked;
        ShowDrawButton();
        lockedButton.Node.Active = lootBoxStatus == LootBoxStatusType.Normal && isLocked;
        trialLotteryButton.Node.Active = lootBoxStatus == LootBoxStatusType.Trial;
    }

    public void SetLockButton(bool isLocked, string label, string subLabel, string invitationId)
    {
        // The texts and pictures of an unlocked theme are never seen, so they aren't filled.
        if (!isLocked) return;
        lockedFrontImage.ShowTicket(invitationId);
        lockedBackImage.ShowTicket(invitationId);
        lockedNameLabel.Text = label;
        lockedNameSubLabel.Text = subLabel;
    }

    public void SetLotteryButtonInteractable(bool active) => lotteryButton.Interactable = active;

    public void SetLotteryButtonInteractableAndLabel(bool active, StoreType storeType, string subLabel) =>
        SetLotteryButtonInteractableAndLabel(active, LuckyBagStoreName(storeType), subLabel);

    public void SetLotteryButtonInteractableAndLabel(bool active, string nameLabel, string subLabel)
    {
        SetLotteryButtonInteractable(active);
        gachaNameLabel.Text = nameLabel;
        gachaNameSubLabel.Text = subLabel;
    }

    /// <param name="isActive">The guide takes the draw button's place, since the player has no ticket.</param>
    public void SetExclusiveTicketGuideButton(string exTicketId, bool isActive, bool isFinished)
    {
        lacksTicket = isActive;
        // Can only take the right to draw away. SetButtonStatus alone grants it, by setting
        // canDraw anew.
        canDraw &= !isFinished;
        ShowDrawButton();
        if (isActive) exclusiveTicketImage.ShowTicket(exTicketId);
    }

    /// <summary>
    /// Works through the tab, so the change is reported just like a tap. An unknown id is ignored.
    /// </summary>
    public void UpdateSelect(int gachaId)
    {
        if (detailInfos.FirstOrDefault(gacha => gacha.GachaId == gachaId) is { } gacha) tabs.Select(gacha.Type);
    }

    /// <summary>Makes room for a caution below the try-on button.</summary>
    public void SetTryOnButtonOffset() => tryOnButton.Box.Shift = tryOnButton.Box.Shift with { Y = tryOnY + TryOnOffset };

    public void ShowFooter(bool show) => Show(show);
    public void SetToggleInteractable(bool active) => tabs.SetTakesTaps(active);

    /// <summary>For all but the draw button. They keep their looks.</summary>
    public void SetButtonInteractable(bool active)
    {
        foreach (var button in new[] { closeButton, ratioButton, tryOnButton }) button.Node.Get<Group>()!.TakesHits = active;
    }

    protected override async Task OnOpen()
    {
        rateUp.AddTo(this);
        tryOnY = tryOnButton.Box.Shift.Y;
        await base.OnOpen();
        // The action is built at the click, so it carries the id of the gacha shown at that
        // moment. Before a setup has supplied the callback, clicks do nothing.
        Report(closeButton, () => new ShopAction.Close());
        Report(lotteryButton, () => new ShopAction.Draw(currentId));
        Report(ratioButton, () => new ShopAction.ShowOdds(currentId));
        Report(trialLotteryButton, () => new ShopAction.DrawTrial(currentId));
        Report(tryOnButton, () => new ShopAction.TryOn());
        Report(lockedButton, () => new ShopAction.ExplainLock());
        Report(exclusiveTicketGuideButton, () => new ShopAction.ExplainTicket());

        void Report(Q7Button button, Func<ShopAction> action) => button.Clicked.Subscribe(_ => onSelect?.Invoke(action())).AddTo(this);
    }

    /// <summary>
    /// At most one of the two is visible. Without the right to draw both are hidden, whether or not
    /// a ticket is missing.
    /// </summary>
    void ShowDrawButton()
    {
        lotteryButton.Node.Active = canDraw && !lacksTicket;
        exclusiveTicketGuideButton.Node.Active = canDraw && lacksTicket;
    }

    void OnSelectTab(GachaType type)
    {
        // Finds a match since the tabs were made from this same list. Where two gachas share a
        // type, both the tab and this search take the first.
        var gacha = detailInfos.First(gacha => gacha.Type == type);
        // Choosing the gacha that is already shown is not reported and so doesn't load it again.
        if (gacha.GachaId == currentId) return;

        ShowGacha(gacha);
        onSelect?.Invoke(new ShopAction.SelectGacha(currentId));
    }

    void ShowGacha(DetailInfo gacha)
    {
        currentId = gacha.GachaId;
        gachaNameLabel.Text = lockedNameLabel.Text = exclusiveTicketNameLabel.Text = gacha.ButtonLabel;
        // In the tutorial a Pot gacha can be looked at but not drawn.
        lotteryButton.Interactable = !isTutorial || gacha.Type != GachaType.Pot;
        tryOnButton.Node.Active = gacha.Type == GachaType.FashionPair;
        rateUp.Disposable = gacha.WatchRateUp().Subscribe(term => ratioChangeIcon.Active = term != null);
    }
}
