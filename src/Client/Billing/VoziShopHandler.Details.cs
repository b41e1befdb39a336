/*
 * Answers taps on the shop's list with a web page, a popup or a trip to the try-on room. Taps on
 * bonus steps and rewards carry ids and indexes, which are looked up in the model at that moment;
 * a lookup that finds nothing drops the tap silently. From a pack's reward, try-on leads through
 * the item popup to GotoTryOnAsync, which hands over to another handler.
 */
namespace Varnel.Ostrel.Billing;

using Varnel.Ostrel.Gacha;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Billing;

// What opens over the shop's list: pages, bonus steps and the items of packs.
partial class VoziShopHandler
{
    void OpenPage(ExternalUrlPage page) => Service.ItemDetail.OpenWebViewPopup(page, url: "");

    void OpenBonusDetailPage()
    {
        // The address comes with the bonus data, so no known page is named.
        if (model.PurchaseBonusProgress is { HowToPlayUrl: not "" and var url })
            Service.ItemDetail.OpenWebViewPopup(ExternalUrlPage.Unknown, url);
    }

    async Task OpenPurchaseBonusAsync(int index)
    {
        if (model.PurchaseBonusProgress?.BonusInfoList.ElementAtOrDefault(index) is not { } step) return;

        var list = await OpenAsync<VoziPurchaseBonusList>();
        list.Setup(index, step, Master.Item.GetOrDefault, Service.ItemDetail.OpenForBonusItem, Service.ItemDetail.OpenForVoziShopBonusItem);
    }

    void OpenPackageRewardItem(string shopId, int itemIndex, int rewardIndex)
    {
        if (model.FindPackShop(shopId) is not { } shop) return;
        if (shop.ProductInfoList.ElementAtOrDefault(itemIndex)?.RewardItemList.ElementAtOrDefault(rewardIndex) is not { } reward) return;

        var category = Master.Item.GetCategory(reward.ItemId);
        if (TryOnChoice.Suits(category))
            Service.ItemDetail.OpenForTryOn(reward.ItemId, reward.Qty, _ => GotoTryOnAsync(shop, isPot: category == ItemCategory.Pot).Forget(Gone));
        else Service.ItemDetail.OpenForSimple(reward.ItemId, reward.Qty);
    }

    /// <summary>With the items of all packs of the section. The way back leads to the room, and there to the packs.</summary>
    async Task GotoTryOnAsync(PackShopInfo shop, bool isPot)
    {
        // If the player stays, nothing has changed by then.
        if (!await mayLeaveAsync()) return;

        // Packs with rewards 1, 2 and 2, 3 give 1, 2, 3: an item in several packs is offered once.
        Handlers.GotoTryOn(isPot, new()
        {
            OnBackScene = SceneType.Pot,
            OnBackScheme = PacksScheme,
            TryOnItemIds = [.. shop.ProductInfoList.SelectMany(pack => pack.RewardItemList).Select(reward => reward.ItemId).Distinct()],
        });
    }
}
