namespace Varnel.Ostrel.Shop;

using Varnel.Ostrel.Gacha;
using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Room;

/// <summary>What the detail screens share on which the player touches the stage and tries a list's items there.</summary>
public abstract partial class AbstractTryOnSelector : AbstractStageSelector
{
    const int FrontOrder = 2000;

    static readonly ItemType[] FrontDecorations = [ItemType.DecoRight, ItemType.DecoLeft, ItemType.DecoCenter];

    protected readonly ShopAvorinSwapModel avorinSwapModel = new();

    /// <summary>What is tried on, and in which view. Null while nothing is.</summary>
    protected LootboxMixItemList? mixItemList;

    readonly ShopTrying trying;
    readonly OneAtATime stage = new(), mode = new();

    protected AbstractTryOnSelector(IAppHandlers handlers, ShopSelectorUtility utility) : base(handlers, utility)
    {
        trying = new(utility, Master);
        Avatars.MoveInterrupted.Subscribe(_ => mixItemList?.UnlockSwapButton()).RegisterTo(Cleared);
    }

    /// <summary>The height at which a tried item's name appears.</summary>
    protected abstract float NamePositionY { get; }

    /// <summary>The room's player shows its record at every item tried, and also while the list is folded away.</summary>
    protected virtual bool AlwaysShowsRecord => false;

    /// <summary>The event music that an item tried on brings back.</summary>
    protected virtual EventBgmType TryOnMusic => Music.Event;

    /// <summary>A tap turns an avatar.</summary>
    protected virtual bool CanTurnAvatars => true;

    /// <summary>An item is being tried on, or the avatars are called off the furniture.</summary>
    protected bool IsStageBusy => stage.IsBusy;

    /// <summary>The list comes or goes, and the stage with it.</summary>
    protected bool IsChangingMode => mode.IsBusy;

    /// <summary>The player looks at the room alone, without the list.</summary>
    protected bool IsFolded => mixItemList is { IsFolded: true };

    protected bool IsCloseUp => mixItemList is { IsCloseUp: true, IsFolded: false };

    /// <summary>The room's record, or else the theme's music.</summary>
    public void PlayMusic() =>
        utility.UpdatePlayerItemObject(utility.PreviewSoundItemObject(checkPlayerItem: true, Music.Event, Music.Plain));

    protected override void OnClear() => avorinSwapModel.Dispose();

    /// <summary>Puts a theme's models on the stage, with their clips and the pictures for the swap button.</summary>
    protected async Task CreateAvatarsAsync(GachaType type, IReadOnlyList<Coordinate> outfits, int yPosOffset = 0)
    {
        Avatars.Clear();
        Avatars.ResetPosition();
        await UnlessCleared(Avatars.CreateAsync(type, outfits, yPosOffset));
        await UnlessCleared(Task.WhenAll(utility.PreloadAnimationAsync(Avatars.Avorins), avorinSwapModel.Setup(Avatars.Avorins)));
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
        if (IsStageBusy || item == null || Cleared.IsCancellationRequested) return;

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

    protected Task UpdateTaskAsync(Func<Task> task) => stage.TryAsync(() => UnlessCleared(task()));

    protected Task ChangeModeAsync(Func<Task> change) => mode.TryAsync(change);

    /// <summary>Calls the avatars off the furniture, once an item that is still being tried on has come.</summary>
    protected async Task FreeAvatarsAsync()
    {
        await Wait.Until(() => !IsStageBusy, Cleared);
        await UpdateTaskAsync(utility.StopTimelineAsync);
    }

    void OnScreenTapped(Vector2 point)
    {
        // The screens wait for the end of the room's preview, which a second play of that item would swallow.
        if (AreScreensHidden || !Q7Button.TryTap()) return;

        if (utility.PlayingTimelineObject) return;
        if (mixItemList is { IsCloseUp: true } && CanTurnAvatars
            && Avatars.TryGetHitAvorin(Room.TargetCamera, point, out var avatar))
        {
            ShopAvorinController.Turn(avatar);
            return;
        }
        if (IsCloseUp || !Room.TryGetHitObject(point, out var piece)) return;

        PlayWith(piece.ItemId);
        if ((!IsFolded || AlwaysShowsRecord) && Room.IsPlayerItem(piece.ItemId) && Room.FindSoundItemObject() is { } record)
            utility.UpdatePlayerItemObject(record);
    }

    /// <summary>
    /// Lets the avatars play with a piece of furniture. Not in the close-up, which hides it, nor while another item is being placed:
    /// that may remove the piece, and the avatars with it.
    /// </summary>
    void PlayWith(string itemId)
    {
        if (!IsCloseUp && !IsStageBusy) utility.PlayTimelineObject(itemId);
    }

    /// <summary>A record plays on the room's player, or else for a few seconds. What takes the player's place ends it.</summary>
    /// <returns>The record that the player is to show.</returns>
    SoundItemObject? UpdateMusic(ClientItemMst item)
    {
        var isRecord = item.Type == ItemType.Sound;
        var changesMusic = isRecord ? Room.HasPlayerItem() : item.Type == ItemType.DecoLeft && !Room.IsPlayerItem(item.Id);
        if (changesMusic) return utility.PreviewSoundItemObject(checkPlayerItem: false, TryOnMusic, Music.Plain);

        if (isRecord) utility.PreviewSoundItemObjectOneShot(item.Id, TryOnMusic, Music.Plain);
        return AlwaysShowsRecord && !isRecord ? Room.FindSoundItemObject() : null;
    }

    async Task AddNameLayerAsync(string name) => (await ShowAsync<DiplayItemName>(LayerType.Middle)).Setup(NamePositionY, name);
}
