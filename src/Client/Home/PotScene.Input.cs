/*
 * Turns gestures into actions of the room and carries out what the hub asks through potOperator. A
 * tap first passes the gates for tips and operability, then goes to an avatar, a front item or the
 * floor, in that order. Taps, scrolls, zooms and a first contact animation set isCameraPlaced,
 * which keeps SettleAsync from moving the view. Work that is started without being awaited is
 * bound to Left.
 */
namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Room;

// Touches in the room, and what the hub asks of it.
partial class PotScene
{
    const double SettleDelay = 3.5;
    const float SettleHeight = 1.5f, SettleTime = 1.5f;

    /// <summary>
    /// Needs with a fixed slot. ItemFor answers a need not listed here with a random timeline
    /// object.
    /// </summary>
    static readonly Dictionary<CareType, ItemType> CareSlots = new()
    {
        [CareType.CareToilet] = ItemType.Toilet,
        [CareType.CareBath] = ItemType.Bath,
        [CareType.CareSleep] = ItemType.Bed,
    };

    OrderReason Reason => Avorins.Operable.CurrentValue;

    void FollowGestures(GestureLayer gestures, Node room)
    {
        gestures.SetSpace(camera);
        gestures.OnScreenTapped.Subscribe(OnScreenTapped).AddTo(room);
        gestures.OnTransformStarted.Subscribe(_ => OnScrollStarted()).AddTo(room);
        gestures.OnTransform.Subscribe(delta => OnScroll(new(delta.X, delta.Y))).AddTo(room);
        gestures.OnTransformCompleted.Subscribe(_ => potLayouter.OnScrollEnd()).AddTo(room);
        gestures.OnPinch.Subscribe(OnZoom).AddTo(room);
    }

    void OnScreenTapped(Vector2 point)
    {
        if (!Q7Button.TryTap()) return;

        // Set ahead of the gates, so that even a tap the room ignores keeps the view from settling
        // by itself.
        isCameraPlaced = true;
        if (potOperator.TapBlock || !Reason.IsUiOpeable()) return;

        // The hub hears of a tap as soon as the UI is operable; the room itself needs the stricter
        // check below.
        potOperator.OnScreenTapped(point);
        if (!Reason.IsOpeable()) return;

        if (Avorins.TryGetHitAvorin(camera, point, out var avorin)) TappedAvorin(avorin);
        else if (potLayouter.TryGetHitFrontFixedObject(camera, point, out var item)) TappedObject(item);
        else TappedFloor(point);
    }

    void TappedAvorin(PotAvorin avorin)
    {
        // A sharing notice takes the tap before any need, so care and energy recovery aren't
        // reached while it lasts.
        if (Avorins.SharingFruitNoticeType != NoticeType.Unknown)
        {
            isFromAvorinTap = true;
            TappedSharingFruit();
            return;
        }

        var need = UserModel.Care.CurrentStatus;
        if (need != CareType.CareNone)
        {
            // Without a matching item in the room the tap does nothing: with CareBath and no bath
            // placed, neither the energy popup nor the avatar's own reaction follows.
            if (ItemFor(need) is { } item) TappedObject(item);
        }
        else if (UserModel.Care.IsEnabledRecoveryEnergy) OpenRecoveryEnergyPopupAsync().Forget(Left);
        else Avorins.AvorinTapped(avorin);
    }

    /// <summary>The placed item that meets a need; for contact any of those that do.</summary>
    IPotObject? ItemFor(CareType need)
    {
        if (CareSlots.TryGetValue(need, out var slot)) return potLayouter.Find(slot);

        var contactItems = potLayouter.GetTimelineObjects().ToList();
        return contactItems.Count == 0 ? null : contactItems[Dice.Next(0, contactItems.Count)];
    }

    void TappedObject(IPotObject item)
    {
        // The music title needs a player item; any other DecoLeft item is played like an ordinary
        // object.
        if (item.ItemType == ItemType.DecoLeft && potLayouter.HasPlayerItem()) potLayouter.ShowMusicTitle();
        else if (item is TreeObject tree) PlayTreeAsync(tree).Forget(Left);
        else PlayObjectAsync(item, UserModel.Care.CurrentStatus, tapped: true).Forget(Left);
    }

    void TappedFloor(Vector2 point)
    {
        if (float.IsNaN(point.X) || float.IsNaN(point.Y)) return;

        // The header peeps out even if the point lies outside the map; only the walk needs a valid
        // cell.
        PeepHeader();
        var cell = IsometricProjection.ToIsometricSpace(camera.ToWorld(point));
        if (CellMap.IsValidCell(cell)) Avorins.FieldTapped(cell);
    }

    void OnScrollStarted()
    {
        isCameraPlaced = true;
        if (Reason.IsOpeable()) PeepHeader();
    }

    void OnScroll(Vector2 delta)
    {
        // Needn't mark the camera as placed, since OnScrollStarted has done so when the gesture
        // began.
        if (potOperator.TapBlock) return;

        cameraHandler.OnScroll(delta);
        potLayouter.OnScroll(delta);
    }

    void OnZoom(float deltaScale)
    {
        if (potOperator.TapBlock) return;

        isCameraPlaced = true;
        cameraHandler.OnZoom(deltaScale);
    }

    /// <summary>The room comes to life, with a newly placed contact item's first animation if there is one.</summary>
    void StartAction(bool runTutorial)
    {
        Avorins.CareStatusObservable.Subscribe(AnnounceNeed).AddTo(stay!);
        SettleAsync().Forget(Left);

        // The order of the checks matters: with a tutorial the id isn't popped and stays in
        // TemporaryData for later. An id whose item is no longer in the room, or isn't a timeline
        // object, is used up and the agent starts as usual.
        if (!runTutorial && potLayouter.Find(Model.PopFirstFureaiItemId()) is { } item && item.IsTimelineObject())
        {
            isCameraPlaced = true;
            PlayObjectAsync(item, CareType.CareNone, tapped: false).Forget(Left);
        }
        else
        {
            Avorins.StartAgent(initial: true);
        }
    }

    async Task SettleAsync()
    {
        await Wait.Seconds(SettleDelay, Left);
        // The names go after the delay in any case; only the camera move depends on
        // isCameraPlaced.
        Avorins.SetNameActive(false);
        if (isCameraPlaced) return;

        isCameraPlaced = true;
        cameraHandler.TransitionToViewMode(SettleHeight, SettleTime);
    }

    void AnnounceNeed(CareType need)
    {
        // The last announced need is kept in the user model, not in the scene, so entering the
        // room again doesn't repeat the toast for the same need.
        if (need == CareType.CareNone || need == UserModel.Care.LastDisplayCareType) return;

        UserModel.Care.LastDisplayCareType = need;
        Service.Header.AddToast(need.ToToastType(), PotDefine.GetCareMessage(need));
    }

    void HideUi(bool hide)
    {
        HideHeaderAndIcons(hide);
        Avorins.SetActiveOverhead(!hide);
    }

    /// <summary>Brings the header out with all that has changed while it was held.</summary>
    void ShowGains(IDisposable? gains)
    {
        gains?.Dispose();
        PeepHeader();
    }

    /// <summary>Above the menu it stays, whatever changes meanwhile.</summary>
    void MoveFrontHeader(bool menuMode)
    {
        globalHeader.SetToggleActive(!menuMode);
        globalHeader.MoveFront();
        globalHeader.ShowHeader(show: true, animated: true);
        globalHeader.VoziTab.ShowButton(true);
        globalHeader.EnableTrail(!menuMode);
        globalHeader.ShowEventTabs(!menuMode);
    }

    /// <summary>The balloons of the tree and the music player show only while the room takes taps.</summary>
    void ShowIcons(bool isOperable)
    {
        // Without tree info the balloon stays hidden even while the room takes taps.
        currentTree?.ShowIcon(isOperable && Model.CurrentTreeInfo.CurrentValue != null);
        potLayouter.AllowMusicTitle(isOperable);
    }

    void UpdateOverheads() => Avorins.UpdateOverHeads(UserModel.Care.CurrentStatus);
}
