/*
 * Carries a title, text, category, items and range into a draft, where
 * PeloraNoteDraftData.Override copies them. The static factories build it for the ready-made pages
 * and leave the range public. They pass their items through Unmarked, whose lazy sequence runs
 * only when the draft takes the items.
 */
namespace Varnel.Ostrel.Noteboard;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Proto.PeloraNote;

/// <summary>What a template, a copied page or a stored draft puts into the editor.</summary>
public sealed record PeloraNoteContent(
    string Title, string Comment, CategoryInfo? Category, IEnumerable<PeloraNoteItemInfo> Items,
    PeloraNoteRangeType Range = PeloraNoteRangeType.Public)
{
    public static PeloraNoteContent WaterRequest(ClientItemMst tree) =>
        new($"{tree.Name}にお水ください", $"{tree.Name}にお水をお願いします。", PeloraNoteDefine.WaterCategory, Unmarked([tree]));

    public static PeloraNoteContent HarvestNotice(ClientItemMst tree, ClientItemMst? fruit)
    {
        // Without a fruit the text names a generic one, and Unmarked drops the null, so only the
        // tree is attached.
        var name = fruit?.Name ?? "木の実";
        return new($"{name}どうぞ", $"{name}が実りました！\nみんな収穫してね。", PeloraNoteDefine.FruitCategory, Unmarked([tree, fruit]));
    }

    public static PeloraNoteContent FleaMarketAdvert(string storeTitle, IEnumerable<ClientItemMst?> items) =>
        new("ビヴァルズマルシェに出品しています", $"{storeTitle}に来てください", PeloraNoteDefine.FleaMarketCategory, Unmarked(items));

    /// <summary>
    /// Nulls go before the cut to SetItemMax, so they don't use up places.
    /// </summary>
    static IEnumerable<PeloraNoteItemInfo> Unmarked(IEnumerable<ClientItemMst?> items) => items.OfType<ClientItemMst>()
        .Take(PeloraNoteDefine.SetItemMax).Select(item => new PeloraNoteItemInfo(PeloraNoteExchangeItemType.All, item));
}
