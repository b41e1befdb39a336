/*
 * Opens the screens of a ticket event and passes the player's shop actions on to the caller.
 * LoadAsync keeps the callback and the status, then leaves the building to the subclass's
 * OpenScreensAsync, which puts it together from CreatePairAsync, OpenCharacterLayerAsync and
 * OpenFooterAsync. DisplayLayer then starts the music, reports Opened and lets the avatars land.
 * Once Cleared is cancelled, DisplayLayer does nothing and Action drops whatever it is given.
 */
namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Shop;
using Varnel.Ostrel.Stores;

/// <summary>What the screens of lottery and camp share: the player's pair before a picture, and the footer that asks for a turn.</summary>
public abstract class AbstractTicketSelector(IAppHandlers handlers, ShopSelectorUtility stage, StoreType storeType)
    : AbstractStageSelector(handlers, stage), IShopSelector
{
    const float PanelOffset = -200;

    Action<ShopAction>? onAction;

    protected LootBoxStatusType LootBoxStatus { get; private set; }

    public Task LoadAsync(bool reload, LootBoxStatusType lootBoxStatus, Action<ShopAction> onAction)
    {
        // Both are stored before the screens open, because OpenScreensAsync reads LootBoxStatus to
        // decide whether the footer's button works.
        this.onAction = onAction;
        LootBoxStatus = lootBoxStatus;
        return OpenScreensAsync();
    }

    public void DisplayLayer(bool preview)
    {
        if (Cleared.IsCancellationRequested) return;

        PlayMusic();
        Action(new ShopAction.Opened());
        Greet();
    }

    public void PlayMusic() => utility.PlayShopBgm(Music.Event, Music.Plain);

    public virtual bool OnBack() => true;

    public void ResetStatus(bool isLocked) { }

    protected abstract Task OpenScreensAsync();

    /// <summary>The avatars land on the stage.</summary>
    protected abstract void Greet();

    protected override void OnClear()
    {
        // Takes back the render texture mode that OpenCharacterLayerAsync switched on, and removes
        // a confirm layer that would otherwise outlive the screen it asks for.
        Room.ActiveRenderTextureMode(false);
        LayerHandler.ForceRemoveLayer(LayerType.Middle, SubLayerType.EventTicketLotteryConfirmLayer);
    }

    protected void Action(ShopAction action)
    {
        if (!Cleared.IsCancellationRequested) onAction?.Invoke(action);
    }

    protected void OnSelectItem(ItemAmount item) => Service.ItemDetail.Open(item.Master.Id, item.Amount, allowGotoShop: false);

    /// <param name="outfits">Without them the player's own.</param>
    protected Task CreatePairAsync(IReadOnlyList<Coordinate>? outfits = null)
    {
        Avatars.Clear();
        return UnlessCleared(Avatars.CreateAsync(GachaType.FashionPair, outfits ?? UserModel.Fashion.GetCoordinatesEmptyHanded()));
    }

    protected async Task<LootboxCharacterLayer> OpenCharacterLayerAsync(string frontImageUrl)
    {
        // The layer has to be there first: its texture, zoom and UpdateRect are handed to the
        // avatars, whose screen positions it reads in turn.
        var layer = await ShowAsync<LootboxCharacterLayer>(LayerType.Back, SubLayerType.ShopCharacter);
        layer.Setup(Avatars.GetScreenPosition, frontImageUrl);
        Avatars.SetupRenderTextureMode(Room.TargetCamera, layer.RenderTexture, layer.CameraZoom, layer.UpdateRect);
        Room.ActiveRenderTextureMode(true);
        Room.SetFashionDistantView(true);
        layer.SetBackgroundColor(Color.None);
        layer.UpdateRect();
        layer.MoveGesturePanel(PanelOffset);
        layer.MoveFadeImage(PanelOffset);
        return layer;
    }

    protected async Task OpenFooterAsync(bool canTurn)
    {
        var footer = await ShowAsync<ShopFooter>();
        footer.Setup(storeType, ShopCategory.Fashion, enableSpecialTab: false, buttonOffset: 0, isLimitShop: false, price: default, Action);
        footer.SetBuyButtonActive(canTurn, isLocked: false);
    }
}
