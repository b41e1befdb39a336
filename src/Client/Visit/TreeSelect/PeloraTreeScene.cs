/*
 * Lets the player pick one tree from the server's offer, try trees on, and receive the chosen one.
 * Load sets up both avatars on a stage and then opens the list and its footer; without an offer it
 * goes back to the player's room. A tap on a tree leads through its details to ChooseAsync, which
 * asks for confirmation, sends the choice, shows the presentation and leaves for another scene.
 * The isChoosing flag shuts out the back key, further taps and try-on while that runs.
 */
namespace Varnel.Ostrel.Visit;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Billing;
using Varnel.Ostrel.Dressup;
using Varnel.Ostrel.Gacha;
using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Outfit;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

/// <summary>The nursery in which a tree ticket is exchanged for a tree of the player's choice.</summary>
public sealed class PeloraTreeScene : AbstractScene
{
    [FromTemplate] Camera sceneCamera = null!;

    readonly Dictionary<int, DressupAvorin> avorins = [];

    /// <summary>From the confirmation on, the scene leads to its end by itself.</summary>
    bool isChoosing;

    /// <summary>By their numbers, 1 and 2.</summary>
    public IReadOnlyDictionary<int, DressupAvorin> Avorins => avorins;

    protected override async Task Load((string Key, object Value)[] args)
    {
        await ReloadAsync(reloadAsset: true);
        SoundHandler.PlayBgm(Service.EventSkin.GetCurrentBgmPath(SceneType.PeloraTree));

        var outfits = UserModel.Fashion.Coordinates;
        var layeringCount = new LayeringCount(UserModel.Account.MaxCount);
        // Index counts from 0 and the keys from 1, so outfits[0] belongs to avatar 1. Both avatars
        // share one layeringCount.
        foreach (var (index, figure) in (await AvorinCreator.CreateSelfAsync(outfits, parent: null)).Index())
            avorins[index + 1] = new DressupAvorin(figure, outfits[index], layeringCount).AddTo(this);

        var stage = await OpenAsync<DressupMainLayer>(LayerType.Middle, SubLayerType.PeloraTreeDressupLayer);
        stage.Setup(sceneCamera, avorins, SelectType.Wearing, footerHeight: 0);
        stage.EnablePinch = false;
        if (!await OpenPeloraTreeAsync()) GotoPot();
    }

    protected override async Task Unload()
    {
        await LayerHandler.ClearLayerAsync(LayerType.Back, LayerType.Middle);
        await base.Unload();
    }

    protected override void OnBack()
    {
        if (!isChoosing) GotoPot();
    }

    void GotoPot() => SceneHandler.LoadScene(SceneType.Pot);

    /// <summary>False if the server has no offer.</summary>
    async Task<bool> OpenPeloraTreeAsync()
    {
        // Null stands for a failed call as well as for no offer, and the caller treats both alike
        // by leaving.
        if (await Network.TryCallAsync(to => new TreeSelect.TreeSelectClient(to).GetTreeListAsync(new Empty())) is not { } offer)
            return false;

        var list = await OpenAsync<PeloraTreeLayer>();
        // Ids that the item master does not know give null, which OfType drops, so they do not
        // appear in the list.
        var trees = offer.ItemIdList.Select(Master.Item.GetOrDefault).OfType<ClientItemMst>();
        list.Setup(trees, offer.ExpireTime, isOwnItem: id => UserModel.OwnItem.HavingCount(id) > 0, OnTapItem);

        var footer = await OpenAsync<PeloraTreeFooterLayer>();
        // The back button is given OnBack rather than GotoPot, so it obeys isChoosing just like
        // the back key.
        footer.Setup(canTryOn: true, () => OpenTryOnAsync(offer).Forget(Gone), OnBack, onGotoChallenge: null, ticketId: "");
        return true;
    }

    void OnTapItem(ClientItemMst tree)
    {
        if (!isChoosing) Service.ItemDetail.OpenForPeloraTree(tree.Id, "これにする", () => ChooseAsync(tree).Forget(Gone));
    }

    async Task ChooseAsync(ClientItemMst tree)
    {
        // The await finishes only on confirmation. Closing the popup cancels it, nothing below
        // runs, and isChoosing stays false so that another tree can be tapped.
        await (await OpenAsync<PeloraTreePopupLayer>()).ConfirmAsync(tree);
        // Set before the request, so that no second choice or exit can begin while the server
        // answers. It is not reset, as both outcomes below load another scene.
        isChoosing = true;
        if (await Network.TryCallAsync(to => new TreeSelect.TreeSelectClient(to).SelectTreeAsync(new() { Id = tree.Id })) == null)
        {
            GotoPot();
            return;
        }

        // The tree is entered among the player's items only after the server has accepted the
        // choice, and quest progress is checked after that.
        await ShowGetActionAsync(UserModel.OwnItem.Upsert(tree.Id, 1));
        Service.QuestNotice.CheckProgress();
        if (await ConfirmAsync(title: "", "さっそく模様替えを行いますか？", "模様替えする", "ネスタヴァルに戻る", LayerType.Middle))
            SceneHandler.LoadScene(SceneType.PotLayout);
        else GotoPot();
    }

    async Task ShowGetActionAsync(UserItemData tree)
    {
        var movie = await OpenAsync<VipGetAnimLayer>(LayerType.Middle);
        await movie.SetupAsync(UserModel.Fashion.GetCoordinatesEmptyHanded());
        // The movie has to close before the item is presented. The presentation reports its end
        // through a callback, which WaitAsync turns into something to await.
        await movie.WaitClosingAsync(Gone);

        var presentation = await OpenAsync<ItemGetLayer>(LayerType.Middle);
        await Callbacks.WaitAsync(done => presentation.PlayForGift(tree, done), Gone);
    }

    async Task OpenTryOnAsync(TreeSelectReply offer)
    {
        if (isChoosing) return;

        var choice = await OpenAsync<LootboxTryOnSelectLayer>();
        // Try-on gets the offered ids unfiltered, and the scene to come back to.
        var trees = new TryOnData { OnBackScene = SceneType.PeloraTree, TryOnItemIds = [.. offer.ItemIdList] };
        choice.Setup(onTapModel: null, onTapFashion: null, onTapNestaval: () => AppHandlers.GotoTryOn(isPot: true, trees));
    }
}
