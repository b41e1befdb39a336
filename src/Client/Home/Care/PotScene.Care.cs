/*
 * Decides what happens when the avatars are led to an item: they refuse it, are cared for with it,
 * or just play with it. PlayObjectAsync compares what the item offers with what is needed and
 * hands over to CareAsync or PreviewAsync. A care is sent to the server, animated, and then
 * presented with its rewards. A preview sends no care, and can be broken off by
 * StopObjectAnimationAsync, so its animation and its hold on the header live in two fields that
 * both methods share.
 */
namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Events;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Room;

// Meeting the avatars' needs, playing with contact items, and the subscription's refill of the energy.
partial class PotScene
{
    const float CareFocusHeight = 2;
    const double CareRewardDelay = 3;

    /// <summary>The preview of a contact item that is playing, or to which the avatars are on their way.</summary>
    TimelineObjectAnimation? objectAnimation;

    /// <summary>A preview that is stopped never returns to its flow.</summary>
    IDisposable? previewGains;

    /// <param name="tapped">False for the first animation of a newly placed contact item.</param>
    async Task PlayObjectAsync(IPotObject item, CareType need, bool tapped)
    {
        var offer = CareOf(item);
        if (offer == CareType.CareNone && need == CareType.CareNone) return;
        // A contact item is not refused even when something else is needed; it goes on to the
        // preview below. Any other mismatch is refused, and the toast follows if the item offers
        // some care, while an item that offers none gets the refusing animation alone.
        if (offer != need && offer != CareType.CareFureai)
        {
            Avorins.PlayAnimation(AnimationType.Refuse);
            if (offer == CareType.CareNone) return;

            Service.Header.Toasts.Add(new CareToastData(offer.ToToastType(), PotDefine.GetCareRefuseMessage(), UserModel.Care.GetCurrentStatus()));
            return;
        }
        // The field is set before the avatars start to walk, so a second tap during the walk or
        // the playing ends here.
        if (objectAnimation != null) return;

        var gains = globalHeader.Hold();
        globalHeader.ShowHeader(show: false, animated: true);
        currentTree?.DeactiveNoteGuide();
        if (offer == need)
        {
            // The using releases the hold even if the care brings no reward or is cancelled on the
            // way, when ShowGains is not reached.
            using (gains) await CareAsync(item, gains);
            return;
        }

        // Kept in a field rather than a using, because StopObjectAnimationAsync has to release it
        // from outside this flow.
        previewGains = gains;
        await PreviewAsync(item, tapped);
    }

    static CareType CareOf(IPotObject item)
    {
        // Timeline objects are tested first, so the slot table is not asked about them. For the
        // rest the table is searched backwards, from item type to care, and an item type that is
        // in no slot gives CareNone.
        if (item.IsTimelineObject()) return CareType.CareFureai;
        return CareSlots.Where(slot => slot.Value == item.ItemType).Select(slot => slot.Key).FirstOrDefault(CareType.CareNone);
    }

    async Task CareAsync(IPotObject item, IDisposable gains)
    {
        var care = UserModel.Care;
        FocusOn(item, CareFocusHeight);
        foreach (var (index, avorin) in Avorins.GetAvorins().Index())
            avorin.Entity.Render.SetEquipLockSetting(care.CareEquipLockItemTypes, care.CareEquipLockItems[index]);
        // When Left is cancelled the wait throws, and none of the steps after it run.
        await Avorins.GatherMoveAsync(OrderReason.Care, startReaction: true, RoomSlots.TypeToNearGrid(item.ItemType)).WaitAsync(Left);

        var avorins = Avorins.GetPhysiologyList();
        // Read before the request, so that it can be compared with the level afterwards: 4 here
        // and 5 later counts as a level up.
        var level = UserModel.Account.Level;
        // Cancelling Left ends only the wait; it does not call back a request that is already on
        // its way.
        var reward = await care.CareAsync(item.ItemId).WaitAsync(Left);
        if (item.IsTimelineObject())
        {
            await PlayAsync(done => new TimelineObjectAnimation(avorins).Play(item, longPlay: true, done));
        }
        else
        {
            using var animation = new CareObjectAnimation(avorins, AssetLoader.Animation, SoundHandler);
            await PlayAsync(done => animation.Play(item, done));
        }

        if (reward != null) await PresentCareAsync(item, reward, isLevelup: UserModel.Account.Level > level, gains);
        else
        {
            Avorins.StartAgent();
            Avorins.UpdateCareStatus(care.CurrentStatus);  // the bath has washed them, but they still need it
        }
    }

    async Task PresentCareAsync(IPotObject item, UserActionReward reward, bool isLevelup, IDisposable gains)
    {
        if (reward.EventTickets.Count > 0) actionEffector.ShowBonusEffect(item);
        var items = reward.List.Concat(reward.EventTickets).ToList();
        if (items.Count > 0)
        {
            ShowCareProgress();
            // The gauge checks the step after 0.5 seconds and, at the end of a cycle, plays the
            // present box after 2.5, so a pause of 3 lets both start before the reward covers
            // them, if the toast opens at once.
            await Wait.Seconds(CareRewardDelay, Left);
            Avorins.PlayAnimation(AnimationType.Rejoice, Avorins.StartAgent);
            await PlayAsync(done => Service.ItemGetAnimation.ShowReward(isLevelup, items, done));
            ShowGains(gains);
        }
        else
        {
            // The header comes first, so that the toast keeps clear of it.
            Avorins.StartAgent();
            ShowGains(gains);
            ShowCareProgress();
        }

        Service.QuestNotice.CheckProgress(force: false);
        UserEventTracker.TrackEvent(UserEvent.CarePelorin);
        if (isLevelup) await OfferTipAsync(isLevelup, fruit: null);
    }

    /// <summary>
    /// The Progress type opens the gauge, which celebrates the step before NextStep; a NextStep of
    /// 0 stands for the last step of the cycle.
    /// </summary>
    void ShowCareProgress() => Service.Header.Toasts.Add(new CareToastData(ToastType.Progress, Message: "", UserModel.Care.GetOldStatus()));

    async Task PreviewAsync(IPotObject item, bool tapped)
    {
        if (!tapped) FocusOn(item, CareFocusHeight);
        var reason = tapped ? OrderReason.FureaiPreview : OrderReason.Care;
        var cell = RoomSlots.TypeToNearGrid(item.ItemType);
        // The local keeps this run's own animation. Comparing it with the field after each wait
        // tells whether the run has been stopped, or replaced by a newer one, in the meantime.
        var animation = objectAnimation = new(Avorins.GetPhysiologyList());
        await Avorins.GatherMoveAsync(reason, startReaction: tapped, cell, CareType.CareFureai).WaitAsync(Left);
        if (objectAnimation != animation) return;

        await PlayAsync(done => animation.Play(item, longPlay: !tapped, done));
        if (objectAnimation != animation) return;  // whoever has stopped it decides what follows

        objectAnimation = null;
        Avorins.StartAgent();
        previewGains?.Dispose();
        if (!UserModel.Tutorial.IsCompleted(TutorialFlag.FureaiItem)) potOperator.StartTutorial(TutorialFlag.FureaiItem);
    }

    async Task StopObjectAnimationAsync()
    {
        if (objectAnimation is not { } playing) return;

        // The field is cleared before the wait, so that a PreviewAsync that resumes meanwhile sees
        // the mismatch and leaves without restarting the agents. That run then skips its own
        // release, which is why the hold is released here.
        objectAnimation = null;
        previewGains?.Dispose();
        await playing.StopAsync(force: true);
    }

    async Task OpenRecoveryEnergyPopupAsync()
    {
        if (await OfferEnergyAsync(Model)) Avorins.SetActiveBaloon(Reason);
    }
}
