namespace Varnel.Ostrel.Shop;

using Varnel.Ostrel.Gacha;
using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Room;

/// <summary>
/// What the detail screens share on which the player touches the stage and tries a list's items there. Once cleared, its flows end.
/// </summary>
public abstract partial class AbstractStageSelector : AbstractHandler
{
    const int FrontOrder = 2000;
    const double RevealDelay = 0.9, RevealTime = 0.6, FooterTime = 0.2;

    static readonly ItemType[] FrontDecorations = [ItemType.DecoRight, ItemType.DecoLeft, ItemType.DecoCenter];

    protected readonly ShopSelectorUtility utility;
    protected readonly ShopAvorinSwapModel avorinSwapModel = new();
    protected LootboxMixItemList? mixItemList;
    protected bool updateTaskRunning;

    /// <summary>The avatars stand close, before a plain backdrop.</summary>
    protected bool isFashionMode;

    /// <summary>False while the player looks at the stage alone.</summary>
    protected bool layerShow = true;

    readonly ShopTrying trying;
    readonly CancellationTokenSource clearing = new();

    protected AbstractStageSelector(IAppHandlers handlers, ShopSelectorUtility utility) : base(handlers)
    {
        this.utility = utility;
        trying = new(utility, Master);
        Room.UpdateHeaderHeight(0);
        Avatars.MoveInterrupted.Subscribe(_ => mixItemList?.UnlockSwapButton()).RegisterTo(Cleared);
    }

    /// <summary>The screens wait out of view while the room is shown.</summary>
    public bool AreScreensHidden { get; private set; }

    protected CancellationToken Cleared => clearing.Token;
    protected ShopAvorinController Avatars => utility.Avorin;
    protected ShopPotItemHolder Room => utility.Pot;

    /// <summary>What plays when trying an item ends the room's record.</summary>
    protected abstract (EventBgmType Event, BgmType Plain) Music { get; }

    /// <summary>The height at which a tried item's name appears.</summary>
    protected abstract float NamePositionY { get; }

    /// <summary>The room's player shows its record at every item tried, and also while the list is folded away.</summary>
    protected virtual bool AlwaysShowsRecord => false;

    bool IsCloseUp => isFashionMode && layerShow;

    /// <summary>Closes the screens and empties the stage. Only the first call does anything.</summary>
    public void Clear()
    {
        if (Cleared.IsCancellationRequested) return;

        clearing.Cancel();
        Avatars.DisposeRenderTextureMode();
        Room.SetFashionDistantView(false);
        Room.DisplayMixBackground(false);
        CloseScreens();
        Avatars.Clear();
        Room.Clear();
        avorinSwapModel.Dispose();
        LayerHandler.ForceRemoveLayer(LayerType.Middle, SubLayerType.LootboxRatio);
        if (AreScreensHidden) LayerHandler.ScaleInLayer(delay: 0, duration: 0, Ease.Linear, LayerType.Back, LayerType.Middle);
        OnClear();
    }

    protected virtual void OnClear() { }

    protected override void OnDispose()
    {
        Clear();
        Room.Dispose();
    }

    /// <summary>Puts a theme's models on the stage, with their clips and the pictures for the swap button.</summary>
    protected async Task CreateAvatarsAsync(GachaType type, IReadOnlyList<Coordinate> outfits, int yPosOffset = 0)
    {
        Avatars.Clear();
        Avatars.ResetPosition();
        await UnlessCleared(Avatars.CreateAsync(type, outfits, yPosOffset));
        await UnlessCleared(Task.WhenAll(utility.PreloadAnimationAsync(Avatars.Avorins), avorinSwapModel.Setup(Avatars.Avorins)));
    }

    protected void HideScreens()
    {
        LayerHandler.ScaleOutLayer(delay: 0, duration: 0, Ease.Linear, LayerType.Back, LayerType.Middle);
        AreScreensHidden = true;
    }

    /// <summary>Shows the room alone for a moment, or for its item's animation. It ends shortly before the screens are in.</summary>
    /// <returns>The footer's height that the room follows, for <see cref="RaiseFooterAsync"/>.</returns>
    protected async Task<Property<float>> RevealScreensAsync(bool preview)
    {
        var footerHeight = new Property<float>(0);
        Room.SetFooterHeight(footerHeight);
        var playsPreview = preview && utility.HasTimelineObject();
        if (playsPreview) await UnlessCleared(utility.PreviewTimelineObject());

        var delay = playsPreview ? 0 : RevealDelay;
        LayerHandler.ScaleInLayer(delay, RevealTime, Ease.InQuart, LayerType.Back, LayerType.Middle);
        AreScreensHidden = false;
        await Wait.Seconds(delay + RevealTime - FooterTime, Cleared);
        return footerHeight;
    }

    protected async Task RaiseFooterAsync(Property<float> footerHeight, float to)
    {
        await Tween.Value(Room, 0f, to, FooterTime, height => footerHeight.Value = height).Ease(Ease.InQuart);
        Cleared.ThrowIfCancellationRequested();
    }

    /// <summary>Marks in the lists what is tried on.</summary>
    protected virtual void UpdateSelect() => mixItemList?.UpdateSelect();

    /// <summary>Lets gestures move the room's camera and touch what stands on the stage, until the result is disposed.</summary>
    protected IDisposable Listen(GestureLayer gestures) => Disposable.Combine(
        gestures.OnScreenTapped.Subscribe(OnScreenTapped),
        gestures.OnTransform.Where(_ => !IsCloseUp).Subscribe(delta => Room.CameraScroll(new(delta.X, delta.Y))),
        gestures.OnPinch.Where(_ => !IsCloseUp).Subscribe(Room.CameraZoom),
        gestures.OnTransformCompleted.Subscribe(_ => Room.CameraScrollEnd()));

    protected bool IsEquipped(int index, string itemId) => trying.IsItemEquipped(index, Master.Item.GetOrDefault(itemId));

    protected void ShowBackdrop(bool show)
    {
        Room.HideItem(show, FrontDecorations);
        Room.DisplayMixBackground(show);
        if (show) Avatars.SetOrderInLayer(FrontOrder);
        else Avatars.ResetOrderInLayer();
    }

    /// <summary>A room item that stands already plays its animation.</summary>
    protected async Task TryItemAsync(int index, ClientItemMst? item)
    {
        if (updateTaskRunning || item == null || Cleared.IsCancellationRequested) return;

        AddNameLayerAsync(item.Name).Forget(Cleared);
        var list = mixItemList;
        var stoodAlready = item.Category == ItemCategory.Pot && Room.Find(item.Type)?.ItemId == item.Id;
        await UpdateTaskAsync(async () =>
        {
            if (await trying.ItemEquipAsync(index, item) is { Length: > 0 } refusal) Service.Header.AddToast(refusal);
        });
        UpdateSelect();
        utility.UpdatePlayerItemObject(UpdateMusic(item));
        if (!stoodAlready) return;

        await Wait.Until(() => !Avatars.AnimationPlaying, Cleared);
        if (mixItemList == list) PlayWith(item.Id);
    }

    /// <summary>The stage does one thing at a time; what comes meanwhile is dropped.</summary>
    protected async Task UpdateTaskAsync(Func<Task> task)
    {
        if (updateTaskRunning) return;

        updateTaskRunning = true;
        try
        {
            await UnlessCleared(task());
        }
        finally
        {
            updateTaskRunning = false;
        }
    }

    /// <summary>Calls the avatars off the furniture, once an item that is still being tried on has come.</summary>
    protected async Task FreeAvatarsAsync()
    {
        await Wait.Until(() => !updateTaskRunning, Cleared);
        await UpdateTaskAsync(utility.StopTimelineAsync);
    }

    protected async Task UnlessCleared(Task task)
    {
        await task;
        Cleared.ThrowIfCancellationRequested();
    }

    protected async Task<T> ShowAsync<T>(LayerType? layer = null, SubLayerType? key = null) where T : AbstractSubLayer
    {
        Cleared.ThrowIfCancellationRequested();
        var screen = await (key is { } template ? OpenAsync<T>(layer!.Value, template) : OpenAsync<T>(layer));
        if (Cleared.IsCancellationRequested) screen.Close(force: true);
        Cleared.ThrowIfCancellationRequested();
        return screen;
    }

    void OnScreenTapped(Vector2 point)
    {
        // The screens wait for the end of the room's preview, which a second play of that item would swallow.
        if (AreScreensHidden || !Q7Button.TryTap(point)) return;

        if (utility.PlayingTimelineObject) return;
        if (isFashionMode && !Avatars.AnimationPlaying && Avatars.TryGetHitAvorin(Room.TargetCamera, point, out var avatar))
        {
            Avatars.Turn(avatar);
            return;
        }
        if (IsCloseUp || !Room.TryGetHitObject(point, out var piece)) return;

        PlayWith(piece.ItemId);
        if ((layerShow || AlwaysShowsRecord) && Room.IsPlayerItem(piece.ItemId) && Room.FindSoundItemObject() is { } record)
            utility.UpdatePlayerItemObject(record);
    }

    /// <summary>
    /// Lets the avatars play with a piece of furniture. Not in the close-up, which hides it, nor while another item is being placed:
    /// that may remove the piece, and the avatars with it.
    /// </summary>
    void PlayWith(string itemId)
    {
        if (!IsCloseUp && !updateTaskRunning) utility.PlayTimelineObject(itemId);
    }

    /// <summary>A record plays on the room's player, or else for a few seconds. What takes the player's place ends it.</summary>
    /// <returns>The record that the player is to show.</returns>
    SoundItemObject? UpdateMusic(ClientItemMst item)
    {
        var isRecord = item.Type == ItemType.Sound;
        var changesMusic = isRecord ? Room.HasPlayerItem() : item.Type == ItemType.DecoLeft && !Room.IsPlayerItem(item.Id);
        if (changesMusic) return utility.PreviewSoundItemObject(checkPlayerItem: false, Music.Event, Music.Plain);

        if (isRecord) utility.PreviewSoundItemObjectOneShot(item.Id, Music.Event, Music.Plain);
        return AlwaysShowsRecord && !isRecord ? Room.FindSoundItemObject() : null;
    }

    async Task AddNameLayerAsync(string name) => (await ShowAsync<DiplayItemName>(LayerType.Middle)).Setup(NamePositionY, name);
}
