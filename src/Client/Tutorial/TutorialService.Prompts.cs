namespace Varnel.Ostrel.Tutorial;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.AppTracking;
using Varnel.Ostrel.Settings;

// What the player is asked on arriving in the own room: for a review, for permissions, to link an account.
partial class TutorialService
{
    public const int EnableReviewLevel = 10;

    /// <summary>The versions of the phone's system from which it wants these permissions asked for.</summary>
    const double NotificationVersion = 10, TrackingVersion = 14.5;

    /// <summary>Asks once ever, and only after something nice has happened. Ends with the answer; false if nothing was asked.</summary>
    public async Task<bool> TryOpenReviewPopup()
    {
        var tutorial = userModel.Tutorial;
        var account = userModel.Account;
        if (IsCompleted(TutorialFlag.OpenStoreReview) || account.Level < EnableReviewLevel) return false;
        if (!tutorial.TryGetEnableReviewCondition(out var condition)) return false;

        tutorial.ResetReviewConditions();
        MarkSeen(TutorialFlag.OpenStoreReview);
        var inquiry = ExternalUrl.GetInquiryUrl(
            account.Mycode, localData.GetString(LocalSaveKey.EncTotalCharge),
            account.Level, localData.GetString(LocalSaveKey.EncCreateTime));

        var popup = await layer.OpenAsync<ReviewPopupLayer>();
        popup.Setup(ExternalUrl.GetStoreURL(), inquiry);
        Observable.Merge(
                popup.OpenStoreObservable.Select(_ => ReviewAction.Store),
                popup.OpenInquiryObservable.Select(_ => ReviewAction.Inquiry),
                popup.CloseObservable.Select(_ => ReviewAction.Close))
            .Subscribe(action => tutorial.ReportReviewActionAsync(action, condition).Forget()).AddTo(popup);
        await popup.WaitClosedAsync();
        return true;
    }

    /// <summary>Ends the first guidance if that is still to do, and asks for permissions. True if anything was shown.</summary>
    public async Task<bool> FirstPotObservable(Action<MainMenuType> onMenuButton, AbstractSubLayer footer, CancellationToken token)
    {
        var isFirst = !IsCompleted(TutorialFlag.FirstTutorialMyPot);
        var shown = isFirst && await CloseFirstGuidanceAsync(footer, token);
        shown |= await PushNotificationRequestAsync().WaitAsync(token);
        shown |= await AppTrackingRequestAsync().WaitAsync(token);
        if (!isFirst) return shown;

        var popup = await layer.OpenAsync<ImagePopupLayer>(LayerType.Middle);
        popup.SetImageWithHideBg(ImagePopupSpriteHolder.ImageType.Sns, removePaddings: true);
        popup.SetupNotify(title: "", body: "", confirm: "SNS連携へ", links =>
        {
            if (links) onMenuButton(MainMenuType.Sns);
        });
        await userModel.Tutorial.UpdateStepAsync(TutorialStep.FirstMyPot);
        return shown;
    }

    /// <summary>True if the player was asked.</summary>
    public async Task<bool> PushNotificationRequestAsync()
    {
        if (Q7Define.iOSVersion() < NotificationVersion || Notification is not { } notification) return false;
        if (notification.IsAlreadyAskAuthorization() || notification.Authorized()) return false;

        await ShowLocalnotificationRequestPopupAsync(notification);
        return true;
    }

    public async Task ShowLocalnotificationRequestPopupAsync(NotificationHandler notification)
    {
        await (await layer.OpenAsync<NotificationRequestPopup>()).WaitClosedAsync();
        await notification.RequestAuthorizationAndInitAsync();
        localData.SetLong(LocalSaveKey.RequestNotificationShowAt, TimeUtility.GetCurrentUnixTimestampMillis());
    }

    /// <summary>Asks the server once in a run whether this is the moment. True if it was.</summary>
    public async Task<bool> AppTrackingRequestAsync()
    {
        if (Q7Define.iOSVersion() < TrackingVersion || temporaryData.Get(TemporaryKey.AppTrackingChecked, false)) return false;

        temporaryData.Add(TemporaryKey.AppTrackingChecked, true);
        if (AdsHelper.TrackingStatus is not { } status) return false;

        var request = new AppTrackingStatus { AppTrackingStatus_ = status, ClientVersion = Device.Version };
        var reply = await network.TryCallAsync(to => new AppTracking.AppTrackingClient(to).GetPopupAsync(request));
        if (reply is not { IsPopupTiming: true }) return false;

        await OpenTrackingRecommendAsync(status);
        return true;
    }

    /// <summary>A version under the store's review leaves the explanation out.</summary>
    public async Task OpenTrackingRecommendAsync(AppTrackingStatusEnum status)
    {
        if (status == AppTrackingStatusEnum.Authorized) return;

        var goesOn = temporaryData.Get(TemporaryKey.Review, false)
            || await (await layer.OpenAsync<AppTrackingGuideLayer>()).AskAsync(status);
        if (goesOn && status == AppTrackingStatusEnum.NotDetermined) await AdsHelper.RequestTrackingAsync();
    }

    /// <summary>The footer's tabs are only shown; a tap on one would lead away.</summary>
    async Task<bool> CloseFirstGuidanceAsync(AbstractSubLayer footer, CancellationToken token)
    {
        using var process = new FirstMyPotProcess(layer, footer.Node);
        await footer.WaitTransition();
        footer.Interactable = false;
        process.Start();
        var isRead = await process.FinishObservable.FirstAsync(token);
        footer.Interactable = true;
        return isRead;
    }
}
