/*
 * Takes the first due board from the user's login bonus model, books its items, builds its
 * template and hands over to PresentAsync. Load prepares this in order: the stage, the layers, the
 * camera, the avatars, then the board; Open starts the presentation only if a board was loaded.
 * CurrentTapAction decides what a tap on the screen does and which buttons show. ReturnPotScene
 * leads out and destroys the stage, and with it the presentation and the subscriptions tied to it.
 */
namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Loginbonus;

/// <summary>Stamps one login board and presents the day's items. The room comes here again for each further board.</summary>
public sealed partial class LoginBonusScene : AbstractScene
{
    public const float AvorinScale = 0.4f;
    const float BlendTime = 0.1f;

    [FromTemplate] Camera camera = null!;

    /// <summary>Its end ends the presentation.</summary>
    Node stage = null!;

    LoginBonusLayer loginBonusLayer = null!;
    GestureLayer gestureLayer = null!;
    ILoginBonusAsset? loginBonusAsset;
    Avorin[] avorins = [];
    UserItemData[] rewardItems = [];
    MontlyRewardStatus monthlyRewardStatus;

    /// <summary>The avatars stand beside today's cell.</summary>
    bool viewAvorin;

    enum TapAction { None, CloseGroupResult, CloseLoginBonus }

    /// <summary>
    /// Setting it also switches the buttons, so loginBonusLayer must be open by then. None hides
    /// next, history and close alike.
    /// </summary>
    TapAction CurrentTapAction
    {
        get;
        set
        {
            field = value;
            loginBonusLayer.ShowAttention(value == TapAction.CloseLoginBonus);
            loginBonusLayer.ShowClose(value == TapAction.CloseGroupResult);
        }
    }

    LoginBonusLimitedAsset? LimitedAsset => loginBonusAsset as LoginBonusLimitedAsset;

    protected override async Task Load((string Key, object Value)[] args)
    {
        stage = new Node("presentation", Node);
        SoundHandler.PlayBgm(Service.EventSkin.GetCurrentBgmPath(SceneType.LoginBonus));
        gestureLayer = await OpenAsync<GestureLayer>();
        loginBonusLayer = await OpenAsync<LoginBonusLayer>();
        SetupCamera();
        await SetupPelorinsAsync();
        if (!await OpenLoginBonusLayerIfExistsAsync()) ReturnPotScene();
    }

    protected override void Open()
    {
        if (loginBonusAsset != null) PresentAsync(loginBonusAsset).Forget(stage.Gone);
    }

    protected override void OnBack() => ReturnPotScene();

    protected override Task Unload()
    {
        // Covers a leaving that did not go through ReturnPotScene; an item screen cut short is
        // then taken away as well.
        stage.Destroy();
        LayerHandler.ForceRemoveLayer(LayerType.Back, SubLayerType.ItemGet);
        return base.Unload();
    }

    void SetupCamera()
    {
        var canvas = LayerHandler.CanvasSize;
        var aspect = (float)Screen.Width / Screen.Height;
        // The larger of the canvas's height and the height needed to fit its width counts, so a
        // narrower screen shows more from top to bottom. A canvas 1000 wide and 2000 high gives 10
        // at an aspect of 0.5, but 12.5 at 0.4, as 1000 / 0.4 = 2500.
        camera.Size = Math.Max(canvas.X / aspect, canvas.Y) / 200;
    }

    async Task SetupPelorinsAsync()
    {
        var outfits = UserModel.Fashion.GetCoordinatesEmptyHanded();
        avorins = await AvorinCreator.CreateSelfAsync(outfits, Node);
        foreach (var (index, avorin) in avorins.Index())
        {
            avorin.SetScale(AvorinScale);
            avorin.SetDirection(index == 0 ? AvorinDef.Direction.RIGHT_DOWN : AvorinDef.Direction.LEFT_DOWN);
            avorin.Animation.Play(AnimationType.Idle, BlendTime, loop: true);
            avorin.Node.Active = false;
        }
    }

    /// <summary>False when there is nothing to show.</summary>
    async Task<bool> OpenLoginBonusLayerIfExistsAsync()
    {
        var model = UserModel.LoginBonus;
        if (model.LoginBonuses.Values.FirstOrDefault(board => board.CellItemId.Count > 0) is not { } due) return false;

        // A board that stayed due because it can't be shown would send the player here again and again.
        var board = due.Clone();
        // Must come before ClearRewards, which forgets that the board was restored.
        var isOwned = model.IsRestored(board.MstLogboId);
        model.ClearRewards(board.MstLogboId);
        if (board.Cell(board.CurrentCellNo) is not { } today) return false;

        // Done before the template loads, so the items are owned even if the board then can't be
        // shown.
        rewardItems = Receive(today, isOwned);
        viewAvorin = today.PelorinView;
        monthlyRewardStatus = board.MonthlyStatus();
        loginBonusAsset = (await LoadTemplateAsync(board.LogboUi))?.Clone(Node).Get<ILoginBonusAsset>();
        if (loginBonusAsset == null) return false;

        loginBonusAsset.Setup(board.CellInfos, board, avorins);
        if (monthlyRewardStatus == MontlyRewardStatus.ExtraReward) ShowCompletionTemplate();

        var config = LoginBonusLayerConfig.Parse(board.LogboConfig);
        loginBonusLayer.Setup(config.attention_text, config.AttentionColor, Master.Item.GetOrDefault(board.ExtraRewardId() ?? ""));
        loginBonusLayer.NextClicked.Subscribe(_ => ReturnPotScene()).AddTo(stage);
        loginBonusLayer.CloseClicked.Subscribe(_ => CloseResult()).AddTo(stage);
        loginBonusLayer.HistoryClicked.SubscribeFlow(OpenHistoryAsync).AddTo(this);
        gestureLayer.OnScreenTapped.Subscribe(OnScreenTapped).AddTo(stage);
        return true;
    }

    /// <summary>
    /// Restored items are only wrapped for display, since adding them again would count them twice;
    /// new ones go through Upsert.
    /// </summary>
    UserItemData[] Receive(CellInfo cell, bool isOwned) => isOwned
        ? [.. cell.CelItems.Select(item => new UserItemData(Master.Item.GetOrDefault(item.CellItemId), item.CellItemCount))]
        : UserModel.OwnItem.Upsert(cell.CelItems.Select(item => new UpsertItemData(item.CellItemId, item.CellItemCount)));

    /// <summary>The template is named like the last part of its bundle's path.</summary>
    async Task<Node?> LoadTemplateAsync(string bundle)
    {
        // A bundle the loader doesn't list gives null, and loading then ends with the return to
        // the pot scene.
        if (!AssetLoader.GetAssetBundleNames(bundle).Contains(bundle)) return null;

        await AssetLoader.LoadAssetBundlesAsync([bundle]);
        return await AssetLoader.NonCacheTemplate.LoadAsync(bundle, bundle.Split('/')[^1], variant: "").FirstOrDefaultAsync();
    }

    void OnScreenTapped(Vector2 point)
    {
        if (!Q7Button.TryTap()) return;

        if (CurrentTapAction != TapAction.CloseLoginBonus) return;

        // On a limited board a tap on a gift box's detail area opens its list; any other tap, and
        // every tap on other boards, leaves.
        if (LimitedAsset?.GetDetailHitCell(camera, point) is { } cell) OpenGroupListAsync(cell.CellInfo).Forget(Gone);
        else ReturnPotScene();
    }

    async Task OpenGroupListAsync(CellInfo cell)
    {
        SoundHandler.PlaySystemSe(SeType.Tap.ToName());
        // Items without a master entry are left out. The query runs only when Setup goes through
        // it.
        var items =
            from item in cell.CelItems
            let master = Master.Item.GetOrDefault(item.CellItemId)
            where master != null
            select new LoginBonusGroupItemInfo(master, item.CellItemCount);
        var list = await OpenAsync<LoginBonusGroupListLayer>();
        list.Setup(cell.CellNo, items, itemId => Service.ItemDetail.Open(itemId, allowGotoShop: false));
    }

    async Task OpenHistoryAsync()
    {
        var months = await UserModel.LoginBonus.LoadHistoryAsync().WaitAsync(Gone);
        // The stage may have gone during the call; then, as with an empty history, no screen
        // opens.
        if (months.Count > 0 && stage.Live() != null) (await OpenAsync<LoginBonusHistoryLayer>()).Setup(months);
    }

    void ReturnPotScene()
    {
        // Taps, the next button, the back key and the presentation can all end up here; the first
        // call destroys the stage and later ones stop.
        if (stage.Live() == null) return;

        stage.Destroy();
        SetSchemeParameter(SchemeParameter);
        SceneHandler.LoadScene(SceneType.Pot);
    }
}
