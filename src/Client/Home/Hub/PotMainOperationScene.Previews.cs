/*
 * Shows layers and animations with sample data, without the events that normally lead to them.
 * Sample builds the items from the master data, and SampleEffectAsync asks the shop for the one
 * thing that can't be made up here. Most methods open a layer and set it up at once, and the
 * purchase bonus is played through the real shop handler.
 */
namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Billing;
using Varnel.Ostrel.Develop;
using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto.MonthTotalBonus;

// Presentations on demand, for developers. They book nothing, and nothing in the game calls them.
partial class PotMainOperationScene
{
    const string SampleClothes = "1003-1-002-F", SampleShoes = "1003-1-032-F";

    DebugFruitBadgeCreate DebugFruitBadge => field ??= new(LayerHandler, AssetLoader, UserModel.Fashion, Master.Tree);

    public async Task OpenTakePhoto()
    {
        LayerHandler.AddDebugLayer();
        (await OpenAsync<DebugTakePausePhoto>())
            .Setup(Features.Stories, Master.PhotoPause, Service.SaveToLocal, otherCoordi: null, potItems: null);
    }

    public async Task AddLevelUpLayer() =>
        (await OpenAsync<LevelUpLayer>()).Setup(level: 2, [Sample(SampleClothes)], UserModel.Fashion.Coordinates, onComplete: null);

    public void OpenItemGet() => Service.ItemGetAnimation.PlayGetVozi(Sample(Q7Define.VoziItemId, amount: 50), onFinish: null);

    /// <summary>A month's gauge that fills up and opens one step.</summary>
    public async Task OpenVoziPurchaseBonus(bool playItemGet, bool playSecond, bool playSecondOnly)
    {
        // The step opens at 20 and the gauge below ends at 100 of 100, so the step is passed and
        // the gauge is full.
        var step = new BonusInfo { MinAmount = 20 };
        step.MonthBonusItemList.Add(await SampleEffectAsync(MonthBonusType.NextMonthVoziIncreasel, value: "20"));
        if (playItemGet) step.MonthBonusDistItemList.Add(new MonthBonusDistItem { ItemId = SampleClothes, Cnt = 1 });

        // The flags combine: playSecondOnly leaves out the gauge by passing null for Changed and
        // shows the second helping, while playSecond shows both. playItemGet adds the bonus item
        // in either case.
        await Features.Content.VoziShop.PlayRewardAnimAsync(new PurchaseRewards(
            Tickets: [],
            Items: [],
            SecondHelpingItems: playSecond || playSecondOnly ? [Sample(SampleShoes)] : [],
            BonusItems: playItemGet ? [Sample(SampleClothes)] : [],
            Changed: playSecondOnly ? null : new() { MaxAmount = 100, AfterMonthTotalAmount = 100 },
            Steps: [step]));
    }

    public void ShowDebugFruitBadge()
    {
        // Does nothing while the room has no tree.
        if (hub.Room.TreeObject is { } tree) DebugFruitBadge.Show(tree.ItemId);
    }

    /// <summary>Only the shop knows the address of an effect's panel.</summary>
    async Task<MonthBonusItem> SampleEffectAsync(MonthBonusType type, string value)
    {
        using var shop = new VoziShopModel(Network, UserModel.Account);
        await shop.LoadShopInfoAsync();
        // A lazy query: it runs in the next statement, while the shop model is still undisposed.
        var effects = shop.PurchaseBonusProgress?.BonusInfoList.SelectMany(step => step.MonthBonusItemList);
        // Takes the first effect of the wanted type. If the progress or the type is missing, the
        // panel gets an empty address instead of failing.
        return new() { Type = type, Value = value, IconUrl = effects?.FirstOrDefault(effect => effect.Type == type)?.IconUrl ?? "" };
    }

    UserItemData Sample(string id, int amount = 1) => new(Master.Item.GetOrDefault(id), amount);
}
