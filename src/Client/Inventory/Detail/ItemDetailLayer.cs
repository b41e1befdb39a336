/*
 * Shows one item through its parts: picture, name block, a single information area and the footer.
 * SetupCommon comes first and fills picture and name; one of the other setup methods then empties
 * the area with DisableAllOption and opens its own part with ShowArea. That order matters, because
 * both SetupCommon and DisableAllOption put out marks that later calls turn on. Taps are passed on
 * as observables, and the layer itself just handles closing and the state of the price field.
 */
namespace Varnel.Ostrel.Inventory;

using System.Globalization;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Proto.MonthTotalBonus;

/// <summary>
/// An item's detail: picture, name, one information area and a footer. <see cref="ItemDetailService"/> fills it and answers its buttons.
/// </summary>
[Screen(SubLayerType.ItemDetail, LayerType.Middle, LayerStyle.Sheet)]
public sealed partial class ItemDetailLayer : AbstractSubLayer
{
    [FromTemplate] ItemDetailContent content = null!;
    [FromTemplate] ItemDetailNameInfo nameInfo = null!;
    [FromTemplate] ItemDetailShopInfo shopInfo = null!;
    [FromTemplate] ItemDetailFruit fruit = null!;
    [FromTemplate] ItemDetailSimpleInfo simpleInfo = null!;
    /// <summary>
    /// Goes on with whichever area is shown and off when the area is emptied.
    /// </summary>
    [FromTemplate] Node areaLine = null!;
    [FromTemplate] Node flavorRoot = null!;
    [FromTemplate] Label flavorText = null!;
    [FromTemplate] Node bonusTag = null!;
    [FromTemplate] Label bonusTagText = null!;
    [FromTemplate] Node presentRoot = null!;
    [FromTemplate] Label presentRemainingText = null!;
    [FromTemplate] Label presentRemainingTime = null!;
    [FromTemplate] Label presentCaution = null!;
    [FromTemplate] Node presentRibbon = null!;
    [FromTemplate] Label presentRibbonNotice = null!;
    [FromTemplate] Label presentMaxText = null!;
    [FromTemplate] Node itemFindRoot = null!;
    [FromTemplate] Q7Button findNoteButton = null!;
    [FromTemplate] Q7Button findAlbumButton = null!;
    [FromTemplate] Node bivarsTourLockTitle = null!;
    [FromTemplate] Node bivarsTourLockIcon = null!;
    [FromTemplate] Node bivarsTourExpBonusTag = null!;
    [FromTemplate] Q7Button playButton = null!;

    /// <summary>Marks an item that isn't released yet.</summary>
    [FromTemplate] Node premiumOpenIcon = null!;
    [FromTemplate] Node wishListArea = null!;

    public Observable<Unit> WishObservable => content.WishObservable;
    public Observable<Unit> FindNoteObservable => findNoteButton.Clicked;
    public Observable<Unit> FindAlbumObservable => findAlbumButton.Clicked;
    public Observable<Unit> SelectTreeObservable => fruit.SelectTreeObservable;
    public Observable<Unit> ItemNameCopyObservable => nameInfo.ItemNameCopyObservable;
    public Observable<Unit> ShopNameCopyObservable => shopInfo.ShopNameCopyObservable;
    public Observable<Unit> GotoShopObservable => shopInfo.GotoShopObservable;
    public Observable<Unit> PlaySoundItemObservable => playButton.Clicked;

    public void SetupCommon(ItemDetailCommonDisplayInfo info)
    {
        // Clears the marks but not the information area, which keeps its content until
        // DisableAllOption runs.
        HideMarks();
        playButton.Node.Active = info.Master.Type == ItemType.Sound;
        // An unknown release time is DateTime.MinValue, which counts as long past, so the icon
        // stays off.
        premiumOpenIcon.Active = TimeUtility.CurrentUtc.ToLocal() < info.ReleaseTime;
        // SetTag has to follow SetupCommon, or its tag is lost here.
        bonusTag.Active = false;
        // Takes back what DisableWishButton did for an earlier item.
        wishListArea.Active = true;
        content.Setup(info.Master, info.WishProperty, info.WishCount, info.ItemLockProperty);
        nameInfo.UpdateInfo(info.Master, info.Stock, info.ReleaseTime, stockIncludeInItemName: false);
    }

    /// <summary>Empties the information area.</summary>
    public void DisableAllOption()
    {
        // The marks go too, so sold out, tour lock and the like have to be set after this call.
        HideMarks();
        Hide(areaLine, shopInfo.Node, fruit.Node, flavorRoot, simpleInfo.Node, itemFindRoot, presentRoot, presentRibbon, fleaMarketRoot);
    }

    public void DisableWishButton() => wishListArea.Active = false;

    public void SetWishImageForSelectDesire() => content.SetWishImage();

    /// <summary>Shows where the item is sold, or else how to get it.</summary>
    public void SetupFlavor(ItemDetailDisplayInfo info, DetailSearch searchType)
    {
        // Comes first because it also hides the search row, which SetupSearchItem may then show
        // again.
        DisableAllOption();
        SetupSearchItem(searchType);
        // A shop goes before a message. With neither, the area and its line stay hidden.
        if (info.ShopInfo.StoreType != StoreType.None)
        {
            ShowArea(shopInfo.Node);
            shopInfo.Setup(info.ShopInfo);
        }
        else if (info.Message != null)
        {
            ShowArea(flavorRoot);
            flavorText.Text = info.Message;
        }
    }

    /// <summary>
    /// Puts the tree's block where an item's shop or message would be; a tap on it goes out through
    /// SelectTreeObservable.
    /// </summary>
    public void SetupTreeFlavor(ClientItemMst tree, DetailSearch searchType)
    {
        DisableAllOption();
        SetupSearchItem(searchType);
        ShowArea(fruit.Node);
        fruit.Setup(tree);
    }

    public void SetupSearchItem(DetailSearch searchType)
    {
        // None is 1 and not 0, so it has to be passed itself to hide the row. Note opens the row
        // with one button, All with both.
        itemFindRoot.Active = searchType != DetailSearch.None;
        findNoteButton.Node.Active = searchType.HasFlag(DetailSearch.Note);
        findAlbumButton.Node.Active = searchType.HasFlag(DetailSearch.Album);
    }

    public void SetSimpleFlavor(string message, string attention, string countText)
    {
        DisableAllOption();
        // An empty text leaves the count as UpdateInfo has set it.
        nameInfo.SetCountOnly(countText);
        nameInfo.ReleaseDataSetActive(false);
        // Without a message the area stays closed, but count and date have been dealt with by
        // then.
        if (string.IsNullOrEmpty(message)) return;

        ShowArea(simpleInfo.Node);
        simpleInfo.Setup(message, attention);
    }

    public void SetTag(string tag)
    {
        // An empty tag hides the label.
        bonusTag.Active = tag != "";
        bonusTagText.Text = tag;
    }

    public void SetupBonus(MonthBonusDistItemType type, string text, string tag)
    {
        ClearToBackButton();
        SetTag(tag);
        // An invitation's text takes the place of the whole name block; for the other types the
        // name stays and the text goes beside it as a count.
        if (type == MonthBonusDistItemType.ShopInvitation) nameInfo.SetTextOnly(text);
        else nameInfo.SetCountOnly(text);
    }

    public void SetupVoziShopBonusItem(MonthBonusType type, string itemDesc, string tag)
    {
        ClearToBackButton();
        // There is no item master here, so what SetupCommon showed for an earlier item is removed
        // by hand.
        Hide(playButton.Node, premiumOpenIcon);
        content.SetupMonthBonusIcon(type);
        // Also ends the subscription to the earlier item's lock, which SetupMonthBonusIcon leaves
        // alone.
        content.SetLockIconActive(false);
        SetTag(tag);
        nameInfo.SetTextOnly(itemDesc);
    }

    /// <summary>Shows how far the player is from the present that a gacha gives for every so many draws.</summary>
    public void SetUpPresentItem(
        int remainingCount, string remainingTime, string gachaTitle, int requiredCount, int receiveAmount,
        int presentCountMax, int presentCount)
    {
        ClearToBackButton();
        ShowArea(presentRoot);
        presentRibbon.Active = true;
        // A maximum of 0 means there is no limit, and the line about it is hidden.
        var isLimited = presentCountMax > 0;
        presentMaxText.Node.Active = isLimited;
        presentMaxText.Text = $"最大{presentCountMax}個まで入手可能（{presentCount}/{presentCountMax})";
        presentCaution.Text = $"※ネスタヴァル・ファッションに関わらず\n「{gachaTitle}」をまわした数がカウントされます";
        // With a maximum of 3 and 3 received, the text shows 0 draws whatever remainingCount says.
        // With no limit, remainingCount is shown however many have been received.
        var isAllGiven = isLimited && presentCount >= presentCountMax;
        presentRemainingText.Text = $"{(isAllGiven ? 0 : remainingCount)}<size=28>回</size>";
        presentRemainingTime.Text = remainingTime;
        presentRibbonNotice.Text = $"ガチャを{requiredCount}回まわすごとに{receiveAmount}個プレゼント!";
    }

    public void SetupBivarsTour(ItemDetailCommonDisplayInfo info, int qty, bool isLocked, float expUpRatio)
    {
        // Writes the name block anew, this time with the quantity inside the name.
        nameInfo.UpdateInfo(info.Master, qty, info.ReleaseTime, stockIncludeInItemName: true);
        if (info.Master.Type == ItemType.EventBivarsTourExpUp)
        {
            // Keeps the decimal point in every language, so 1.5 is written as 1.5 and not 1,5.
            var ratio = expUpRatio.ToString(CultureInfo.InvariantCulture);
            // Has to follow UpdateInfo, which would write the name over this text and show the
            // copy button again.
            nameInfo.SetInfoAsItemName($"獲得できるペローラレベルの\n経験値が<color=red>{ratio}倍</color>になります");
            // Nothing here turns the tag off for other items; that is left to HideMarks, by way of
            // SetupCommon or DisableAllOption.
            bivarsTourExpBonusTag.Active = true;
        }
        bivarsTourLockTitle.Active = bivarsTourLockIcon.Active = isLocked;
        // The tour has lock marks of its own, so the ordinary icon goes, along with its
        // subscription.
        content.SetLockIconActive(false);
    }

    protected override Task OnOpen()
    {
        // The footer's subscriptions are made on opening and not in SetupFooter, which would add
        // another set with each call.
        WireFooter();
        fleaMarketPriceInput.onSelected.Subscribe(OnPriceSelected).AddTo(this);
        return base.OnOpen();
    }

    static void Hide(params ReadOnlySpan<Node> nodes)
    {
        foreach (var node in nodes) node.Active = false;
    }

    /// <summary>
    /// The areas aren't closed against each other here, so the caller empties them first.
    /// </summary>
    void ShowArea(Node area) => area.Active = areaLine.Active = true;

    void HideMarks() =>
        Hide(fleaMarketSoldOutIcon, fleaMarketRearrangeButton.Node, bivarsTourLockTitle, bivarsTourLockIcon, bivarsTourExpBonusTag);

    /// <summary>
    /// For details that can just be looked at: area emptied, and back as the one button in the
    /// footer.
    /// </summary>
    void ClearToBackButton()
    {
        DisableAllOption();
        SetupFooter(DetailFooter.None, isCloseOnSelect: true);
    }
}
