/*
 * Draws the shop block from an ItemDetailShopDisplayInfo. Setup writes the texts, hides the rows
 * that would say nothing, and picks colours and the button label by whether the term is valid.
 * KindOf words the type of shop from the name table and the item's flags. Taps are only passed on
 * as observables, so whoever holds the component must react to them.
 */
namespace Varnel.Ostrel.Inventory;

using Varnel.Ostrel.Proto;

/// <summary>The block of an item's detail that says where it is or was sold.</summary>
public sealed class ItemDetailShopInfo : Component
{
    /// <summary>
    /// A type missing here gets an empty kind from KindOf, which makes Setup hide the type row.
    /// </summary>
    static readonly Dictionary<StoreType, string> StoreTypeNameDict = new()
    {
        [StoreType.Gacha] = "zuガチャ",
        [StoreType.ZoridoGacha] = "zivガチャ",
        [StoreType.LuckyBag] = "福袋",
        [StoreType.BrandStore] = "マトメテショップ",
        [StoreType.ZoridoStore] = "zivコレクション",
        [StoreType.LuckyBagQuenlow] = "クエンロウセレクション",
        [StoreType.BrandStoreCart] = "マトメテショップ",
        [StoreType.BrandStoreSingle] = "2個トクショップ",
        [StoreType.LuckyBagChoice] = "ChoiceBag",
    };

    [FromTemplate] Label blockTitle = null!;
    [FromTemplate] Label shopTypeText = null!;
    [FromTemplate] Label shopTitle = null!;
    [FromTemplate] Label shopTermText = null!;
    [FromTemplate] Q7Button gotoShopButton = null!;
    [FromTemplate] Label gotoShopLabel = null!;
    [FromTemplate] Q7Button shopNameCopy = null!;
    [FromTemplate] Image background = null!;
    [FromTemplate] Image dotLine = null!;
    [FromTemplate] Color closedTitleColor, openTitleColor, closedBackgroundColor, openBackgroundColor;

    public Observable<Unit> ShopNameCopyObservable => shopNameCopy.Clicked;
    public Observable<Unit> GotoShopObservable => gotoShopButton.Clicked;

    public void Setup(ItemDetailShopDisplayInfo info)
    {
        var isPermanent = info.StoreType == StoreType.ZoridoStore;
        shopTypeText.Text = KindOf(info);
        // The parent is switched, not just the label, so the whole row disappears. A ZoridoStore
        // hides both this row and the term.
        shopTypeText.Node.Parent!.Active = !isPermanent && shopTypeText.Text != "";
        shopTermText.Node.Parent!.Active = !isPermanent && !info.EndTime.IsEndless();
        shopTitle.Text = info.StoreName;
        shopTermText.Text = $"{info.StartTime.FormatTimeYYYYMD()} ～ {info.EndTime.FormatTimeYYYYMD()}";
        background.Color = info.IsValidTerm ? openBackgroundColor : closedBackgroundColor;
        blockTitle.Color = dotLine.Color = info.IsValidTerm ? openTitleColor : closedTitleColor;
        // Visibility depends on CanGotoShop alone: an expired shop can keep its button, with the
        // label for closed titles.
        gotoShopButton.Node.Active = info.CanGotoShop;
        gotoShopLabel.Text = info.IsValidTerm ? "ショップへ" : "公開終了タイトルへ";
    }

    /// <summary>
    /// The arms run from specific to general, so their order matters. Exclusive wins over limited
    /// and drops the type name. A limited Gacha with a present gives "zuガチャ (招待限定/プレゼント)"; with the
    /// single-flag arm first, the present would go unmentioned.
    /// </summary>
    static string KindOf(ItemDetailShopDisplayInfo info) => !StoreTypeNameDict.TryGetValue(info.StoreType, out var name) ? "" : info switch
    {
        { IsExclusiveGachaItem: true, IsGachaPresent: true } => "専用チケットガチャ（プレゼント付）",
        { IsExclusiveGachaItem: true } => "専用チケットガチャ",
        { IsLimited: true, IsGachaPresent: true } => $"{name} (招待限定/プレゼント)",
        { IsLimited: true } => $"{name} (招待限定)",
        { IsGachaPresent: true } => $"{name} (プレゼント付)",
        _ => name,
    };
}
