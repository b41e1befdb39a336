/*
 * Shows a theme's kind as a picture with its name. Show looks both up by the same ThemeIconType,
 * and the picture alone decides whether the node is active. The mark for raised odds is switched
 * apart from that, so Show leaves it as it was.
 */
namespace Varnel.Ostrel.Shop;

using Varnel.Ostrel.Gacha;

/// <summary>One kind of thing that a theme offers.</summary>
public sealed class ThemeKindIcon : Component
{
    /// <summary>
    /// BrandStore and BrandStoreCart share one name, so a name doesn't lead back to a single kind.
    /// </summary>
    static readonly Dictionary<ThemeIconType, string> Names = new()
    {
        [ThemeIconType.Fashion] = "ファッション",
        [ThemeIconType.Pot] = "インテリア",
        [ThemeIconType.Mix] = "ミックス",
        [ThemeIconType.FashionPair] = "ペア",
        [ThemeIconType.LuckyBag] = "福袋",
        [ThemeIconType.LuckyBagQuenlow] = "クエンロウセレクション",
        [ThemeIconType.LuckyBagChoice] = "ChoiceBag",
        [ThemeIconType.BrandStore] = "マトメテショップ",
        [ThemeIconType.BrandStoreCart] = "マトメテショップ",
        [ThemeIconType.BrandStoreSingle] = "2個トクショップ",
        [ThemeIconType.ZoridoStore] = "zivコレクション",
        [ThemeIconType.EventTicketLottery] = "ぐるぐるチャンス",
        [ThemeIconType.ReproductGachaEvent] = ReproductGachaEventDefines.Title,
        [ThemeIconType.CampEvent] = "わくわくキャンプ",
    };

    [FromTemplate] Image icon = null!;
    [FromTemplate] Label label = null!;
    [FromTemplate] Node status = null!;
    [FromTemplate] ShopThemeTypeSpriteHolder categoryIcons = null!;

    /// <summary>Its odds are raised.</summary>
    public bool IsRatioUp { set => status.Active = value; }

    /// <summary>
    /// A kind that the table lacks gives an empty string instead of an exception.
    /// </summary>
    public static string NameOf(ThemeIconType kind) => Names.GetValueOrDefault(kind, "");

    /// <summary>A kind without a picture hides it.</summary>
    public void Show(ThemeIconType kind)
    {
        icon.Sprite = categoryIcons.Get(kind);
        label.Text = NameOf(kind);
        // Set on each call, so a later kind with a picture brings a hidden icon back, even if its
        // label is empty.
        Node.Active = icon.Sprite is not null;
    }
}
