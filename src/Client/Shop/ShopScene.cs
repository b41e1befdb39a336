/*
 * Sets up the shop's stage on load, clears it on unload, and passes the back key and schemes on to
 * the current ShopVisit. Load prepares the controller and the item holder first, because the
 * ShopSelectorUtility given to the visit is built on them. Unload goes the other way: the visit is
 * disposed before the objects it works with.
 */
namespace Varnel.Ostrel.Shop;

using Varnel.Ostrel.Gacha;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Gacha;
using Varnel.Ostrel.Room;

/// <summary>The shop's cameras and stage. What happens there belongs to a <see cref="ShopVisit"/>, and each load makes a new one.</summary>
public sealed class ShopScene : AbstractScene
{
    /// <summary>A <see cref="TurnTrial7GachaReply"/> that the player has neither bought nor given up.</summary>
    public const string TrialResultArgument = "trial_result";

    [FromTemplate] Camera sceneCamera = null!, subCamera = null!;
    [FromTemplate] ShopAvorinController avorinController = null!;
    [FromTemplate] ShopPotItemHolder potItemHolder = null!;
    [FromTemplate] Sprite voziSprite = null!, zoridoSprite = null!;

    /// <summary>
    /// Null before a load has built it and again after Unload, so OnBack and SchemeAction do
    /// nothing then.
    /// </summary>
    ShopVisit? visit;

    protected override async Task Load((string Key, object Value)[] args)
    {
        await ReloadAsync(reloadAsset: true);
        avorinController.Initilize(Master, AssetLoader.Animation, UserModel.Account.MaxCount, CellSettings);
        potItemHolder.Setup(AssetLoader, Master.Item, LayerHandler.SafeAreaSize, headerHeight: 0, new CellMap(CellSettings), SoundHandler);
        var stage = new ShopSelectorUtility(
            avorinController, potItemHolder, Master.Item, AssetLoader.Animation, AssetLoader.PotItem, SoundHandler,
            Service.EventSkin.GetEventBgmPath);
        visit = new(
            Provider, stage, new ShopAnimPlayer(sceneCamera, subCamera, SceneHandler, SoundHandler),
            currency => currency == CurrencyType.Vozi ? voziSprite : zoridoSprite,
            ShopDestination.Parse(SchemeParameter, Master.Setting.Store!.DefaultZoridoStoreId));
        // Comes before OpenAsync, so the back key is already ignored while a tutorial's first
        // screen opens.
        BackKeyIgnore = visit.Model.IsTutorial;
        await visit.OpenAsync(args.Last<TurnTrial7GachaReply>(TrialResultArgument), SchemeParameter);
    }

    protected override async Task Unload()
    {
        BackKeyIgnore = false;
        visit?.Dispose();
        visit = null;
        // The animation player was given both cameras, so they are switched on again whatever
        // state the visit ended in.
        sceneCamera.Enabled = subCamera.Enabled = true;
        avorinController.DisposeRenderTextureMode();
        avorinController.Clear();
        potItemHolder.Dispose();
        Service.Header.CloseHeader(force: true);
        await LayerHandler.ClearLayerAsync(LayerType.Back, LayerType.Middle);
        await base.Unload();
    }

    protected override void OnBack() => visit?.OnBack();

    protected override void SchemeAction(string scheme) => visit?.OpenScheme(scheme);
}
