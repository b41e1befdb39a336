/*
 * Turns touches into camera moves, avatar turns and furniture animations, and puts lineup items on
 * the avatars or into the room. Listen binds the gesture layer, whose taps end in OnScreenTapped.
 * Items arrive at TryItemAsync, which equips them through UpdateTaskAsync, refreshes the marks of
 * whichever lineup is open and then lets UpdateMusic decide what is heard. IsCloseUp tells the two
 * views apart: the camera can be moved only outside it.
 */
namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

// What the player does on the stage: touching it, and trying the lineup's items there.
partial class GachaSelector
{
    /// <summary>
    /// The fashion view with its screens showing. Once they are folded away the room can be
    /// scrolled, zoomed and touched again, even on a fashion tab.
    /// </summary>
    bool IsCloseUp => isFashionMode && layerShow;

    /// <summary>
    /// The subscriptions end with the layer, so this must be called once for each new layer and not
    /// again for one that is reused.
    /// </summary>
    GestureLayer Listen(GestureLayer gestures)
    {
        gestures.OnScreenTapped.Subscribe(OnScreenTapped).AddTo(gestures);
        gestures.OnTransform.Where(_ => !IsCloseUp).Subscribe(delta => Room.CameraScroll(new(delta.X, delta.Y))).AddTo(gestures);
        gestures.OnPinch.Where(_ => !IsCloseUp).Subscribe(Room.CameraZoom).AddTo(gestures);
        // Not filtered like the two above, so that a scroll begun before the close-up still gets
        // its end.
        gestures.OnTransformCompleted.Subscribe(_ => Room.CameraScrollEnd()).AddTo(gestures);
        return gestures;
    }

    /// <summary>
    /// An avatar is tried first and furniture second. A tap is dropped while a button is being
    /// handled or a timeline plays, and in the close-up a tap that misses the avatars goes no
    /// further.
    /// </summary>
    void OnScreenTapped(Vector2 point)
    {
        if (Q7Button.AnyProcess) return;

        Q7Button.AnyButtonAsync();
        if (utility.PlayingTimelineObject) return;
        if (isFashionMode && !Avatars.AnimationPlaying && Avatars.TryGetHitAvorin(Room.TargetCamera, point, out var avatar))
        {
            avatar.PlayAnimationOneShot(AnimationType.Turn);
            // An avatar facing LEFT_DOWN turns to RIGHT_DOWN; from any other direction it turns to
            // LEFT_DOWN.
            var facesLeft = avatar.GetDirection() == AvorinDef.Direction.LEFT_DOWN;
            avatar.SetDirection(facesLeft ? AvorinDef.Direction.RIGHT_DOWN : AvorinDef.Direction.LEFT_DOWN);
            return;
        }
        if (IsCloseUp || !Room.TryGetHitObject(point, out var piece)) return;

        utility.PlayTimelineObject(piece.ItemId);
        // Touching the player also takes up the record that lies in the room, if there is one, but
        // only while the screens are shown.
        if (layerShow && Room.IsPlayerItem(piece.ItemId) && Room.FindSoundItemObject() is { } record)
            utility.UpdatePlayerItemObject(record);
    }

    bool IsItemEquipped(int index, string itemId) => trying.IsItemEquipped(index, Master.Item.GetOrDefault(itemId));

    async Task SelectItemAsync(int index, string itemId)
    {
        if (updateTaskRunning || isTutorialProcess || Master.Item.GetOrDefault(itemId) is not { } item) return;

        var isFashion = item.Category is ItemCategory.Fashion or ItemCategory.PelorinPerfume;
        if (isFashion || utility.NeedReplaceForTimelineObject(itemId, item.Type)) await UpdateTaskAsync(utility.StopTimelineAsync);
        UpdateTryingMode(isFashion);
        if (!Avatars.AnimationPlaying) UpdatePosition(force: false);
        if (isFashion) Room.FocusCenter(onComplete: () => TryItemAsync(index, item).Forget(Cleared));
        else if (item.Category == ItemCategory.Pot) await TryItemAsync(index, item);
    }

    /// <summary>A room item that stands already plays its animation.</summary>
    async Task TryItemAsync(int index, ClientItemMst? item)
    {
        // Callers reach this from camera callbacks and taps, so the selector may have been cleared
        // or another change begun in the meantime. The item is null when the master doesn't know
        // its id.
        if (updateTaskRunning || item == null || Cleared.IsCancellationRequested) return;

        // Not awaited, so the name appears while the item is still being put on.
        ShowNameAsync(item.Name).Forget(Cleared);
        // Has to be read before equipping, because afterwards the item would be found in the room
        // in either case.
        var stoodAlready = item.Category == ItemCategory.Pot && Room.Find(item.Type)?.ItemId == item.Id;
        await UpdateTaskAsync(async () =>
        {
            // A text that isn't empty is the reason for a refusal and is shown to the player.
            if (await trying.ItemEquipAsync(index, item) is { Length: > 0 } refusal) Service.Header.AddToast(refusal);
        });
        closetLayer?.UpdateSelect();
        mixItemList?.UpdateSelect();
        UpdateMusic(item);
        if (!stoodAlready) return;

        // Starting the furniture's timeline waits until the avatars have finished moving; clearing
        // the selector ends the wait.
        await Wait.Until(() => !Avatars.AnimationPlaying, Cleared);
        utility.PlayTimelineObject(item.Id);
    }

    /// <summary>A record plays on the room's player, or else for a few seconds. What takes the player's place ends it.</summary>
    void UpdateMusic(ClientItemMst item)
    {
        var isRecord = item.Type == ItemType.Sound;
        // Two cases change the player's music: a record while a player stands in the room, and a
        // DecoLeft item that isn't itself a player. A record without a player gets the short
        // preview. Whatever remains, a new player among it, passes null below.
        var changesMusic = isRecord ? Room.HasPlayerItem() : item.Type == ItemType.DecoLeft && !Room.IsPlayerItem(item.Id);
        if (isRecord && !changesMusic) utility.PreviewSoundItemObjectOneShot(item.Id, EventBgmType.None, BgmType.Lootbox);
        utility.UpdatePlayerItemObject(
            changesMusic ? utility.PreviewSoundItemObject(checkPlayerItem: false, EventBgmType.None, BgmType.Lootbox) : null);
    }

    async Task ShowNameAsync(string name) => (await ShowAsync<DiplayItemName>(LayerType.Middle)).Setup(saleInfo.CautionPositionY, name);
}
