/*
 * Turns gestures in the visited room into camera moves, popups and work on the tree.
 * FollowGestures subscribes for as long as the room node lives, and isGestureActive gates all but
 * the end of a drag. A tap is tried on the avatars first, then on the fixed furniture, and
 * otherwise brings up the header.
 */
namespace Varnel.Ostrel.Visit;

using Varnel.Ostrel.Home;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Room;

// Touches in the visited room, and the guests' energy.
partial class PotVisitScene
{
    bool isGestureActive;

    /// <summary>During the first guidance the room takes taps, but stays where it is.</summary>
    bool CanMoveView => isGestureActive && !IsTutorial;

    /// <summary>
    /// The second half covers the wait for the server, when a tree action has begun but the avatars
    /// aren't stopped yet.
    /// </summary>
    bool IsIdle => IsOperable && !isTreeBusy;

    /// <summary>
    /// Guides get this as their EnableTap handler.
    /// </summary>
    void SetActiveGesture(bool active) => isGestureActive = active;

    void FollowGestures(GestureLayer gestures, Node room)
    {
        SetActiveGesture(true);
        gestures.SetSpace(camera);
        gestures.OnScreenTapped.Where(_ => isGestureActive).Subscribe(OnScreenTapped).AddTo(room);
        gestures.OnTransformStarted.Where(_ => CanMoveView && IsOperable && tutorialProcess == null)
            .Subscribe(_ => PeepHeader()).AddTo(room);
        gestures.OnTransform.Where(_ => CanMoveView).Subscribe(delta => OnScroll(new(delta.X, delta.Y))).AddTo(room);
        // Not gated: a drag under way when gestures are switched off must still be ended for the
        // layouter.
        gestures.OnTransformCompleted.Subscribe(_ => potLayouter.OnScrollEnd()).AddTo(room);
        gestures.OnPinch.Where(_ => CanMoveView).Subscribe(cameraHandler.OnZoom).AddTo(room);
    }

    void OnScroll(Vector2 delta)
    {
        cameraHandler.OnScroll(delta);
        potLayouter.OnScroll(delta);
    }

    void OnScreenTapped(Vector2 point)
    {
        if (!Q7Button.TryTap() || !IsIdle) return;

        // A hit avatar uses up the tap, even if TappedAvorin then does nothing.
        if (avorinController.TryGetHitAvorin(camera, point, out var avorin)) TappedAvorin(avorin);
        else if (potLayouter.TryGetHitFrontFixedObject(camera, point, out var item)) TappedObject(item);
        else if (tutorialProcess == null) PeepHeader();
    }

    void TappedAvorin(PotAvorin avorin)
    {
        // The hosts' overheads stand for all here: while they are hidden, the guests' energy
        // balloon takes no taps either.
        if (!avorinController.IsOverheadActive()) return;

        if (avorinController.GetCurrentOverheadTypeBy(avorin) == PelorinOverheadType.RecoveryEnergy)
            OpenRecoveryEnergyPopupAsync().Forget(Left);
        else if (IsStallOpen && avorinController.IsOverheadBalloonActive(avorin))
            content.UserRelation.VisitFleaMarketStore(HostCode, IsFriend);
    }

    /// <summary>A left decoration that plays no music stands in for the tree.</summary>
    void TappedObject(PotObject item)
    {
        // With a player in the room, the left decoration shows the music title; without one, it
        // falls through to the tree's action, if there is a tree.
        if (item.ItemType == ItemType.DecoLeft && potLayouter.HasPlayerItem()) potLayouter.ShowMusicTitle();
        else if (item.ItemType is ItemType.Tree or ItemType.DecoLeft && currentTree != null)
            TappedTreeAsync(currentTree, item).Forget(Left);
    }

    void UpdateEnergyBalloon() =>
        avorinController.UpdateOwnAvorinOverheadType(UserModel.Care.GetPelorinOverheadType(CareType.CareNone, NoticeType.Unknown));

    async Task OpenRecoveryEnergyPopupAsync()
    {
        if (!await OfferEnergyAsync(model)) return;

        // Leaving the room cancels the wait, so the balloon below isn't touched afterwards. If the
        // offer came to nothing, notice and balloon both stay.
        await UserModel.Notice.RemoveAsync(NoticeType.RecoveryEnergyBySubscription).WaitAsync(Left);
        avorinController.UpdateOwnAvorinOverheadType(PelorinOverheadType.None);
    }
}
