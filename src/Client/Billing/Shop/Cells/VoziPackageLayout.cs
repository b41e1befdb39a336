/*
 * Spawns one cell for each pack of a section, in the order of the list. The cells know nothing of
 * their position: the closures made here add the pack's index, so onPurchase gets that index and
 * openRewardItem gets it with the reward's.
 */
namespace Varnel.Ostrel.Billing;

using Varnel.Ostrel.Proto.Billing;

/// <summary>The cells of one section of packs.</summary>
public sealed class VoziPackageLayout : Component
{
    [FromTemplate] VoziPackageItem itemTemplate = null!;

    /// <summary>For exclusive tickets that come with something else.</summary>
    [FromTemplate] VoziPackageItem? itemWithBonusTemplate;

    public void Setup(PackShopInfo shop, Action<int> onPurchase, Action<int, int> openRewardItem, Func<string, bool> checkRatioChangeItem)
    {
        foreach (var (index, product) in shop.ProductInfoList.Index())
        {
            // Null here means the plain template, which also steps in when a ticket pack has
            // rewards but the layout has no bonus template.
            var template = shop.IsExclusiveTicket && product.RewardItemList.Count > 0 ? itemWithBonusTemplate : null;
            var cell = (template ?? itemTemplate).Spawn(Node);
            cell.Name = product.ProductInfo.ProductId;
            cell.Setup(
                product, shop.IsExclusiveTicket, () => onPurchase(index), reward => openRewardItem(index, reward), checkRatioChangeItem);
        }
    }
}
