namespace Varnel.Ostrel;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Platform;
using Varnel.Ostrel.Settings;

partial class ApplicationOperator
{
    /// <summary>Pushes of one kind that follow each other more closely are followed up together.</summary>
    static readonly TimeSpan pushInterval = TimeSpan.FromMinutes(1);

    readonly Dictionary<string, DateTime> noticeLastTime = [];
    readonly SerialDisposable followUp = new();
    string pushService = "";

    public NotificationHandler? Notification { get; private set; }

    /// <summary>Once a run, after the first sign-in has set the clock.</summary>
    void CreateNotification()
    {
        if (Notification != null) return;

        Notification = Owned(new NotificationHandler());
        Owned(followUp);
        Owned(Notification.RecvMessageObservable.Subscribe(RecvPushMessage));
        Owned(Notification.RecvMessageObservable.Subscribe(Owned(new AwayNews(NotificationHandler.AppName, FollowNotice)).Add));
        Owned(Notifications.Due.Subscribe(reminder => Service.Header.AddToast(NotificationHandler.GetToast(reminder))));
        Owned(Notifications.Clicked.Subscribe(reminder => FollowNotice(NotificationHandler.GetLink(reminder))));
        Owned(Notification.RecvTokenObservable.Subscribe(token => UpdateFcmTokenAsync(token).Forget()));
        Owned(userModel.ReserveCareObservable.Subscribe(Notification.ReserveCare));
        Owned(userModel.NotificationSetting.SettingUpdatedObservable.Subscribe(Notification.UpdateSettingCache));
        Service.Tutorial.Notification = Notification;
    }

    /// <summary>The player who has just signed in may not have registered this device yet, nor have any reminder here.</summary>
    void ReloadNotification()
    {
        PostponeRetention();
        UpdateFcmTokenAsync(Notification!.Token).Forget();
        Notification.InitializeRemote(pushService);
    }

    async Task UpdateFcmTokenAsync(string token)
    {
        if (token == "") return;

        UserEventTracker.SetPushToken(token);
        if (token == LocalData.GetString(LocalSaveKey.FcmToken)) return;

        var request = new FcmTokenRequest { FcmToken = token };
        if (await Network.TryCallAsync(to => new Account.AccountClient(to).RegistPushTokenAsync(request), useConnecting: false) != null)
            LocalData.SetString(LocalSaveKey.FcmToken, token);
    }

    void RecvPushMessage(IReadOnlyDictionary<string, string> data)
    {
        if (data.TryGetValue(PushTerms.Kind, out var kind)) Renew(kind);
    }

    void Renew(string kind)
    {
        if (!HasPlayer) return;

        var next = noticeLastTime.GetValueOrDefault(kind) + pushInterval;
        if (TimeUtility.CurrentUtc < next)
        {
            // Or the badge would wait for the player's next call.
            followUp.Disposable = TimeUtility.GetReachedObservable(next).Subscribe(_ => Renew(kind));
            return;
        }

        noticeLastTime[kind] = TimeUtility.CurrentUtc;
        if (kind != PushTerms.Notice) return;

        if (sceneHandler.CurrentScene == SceneType.Pot) userModel.NoticeEntity.RenewQuietly();
        else userModel.NoticeEntity.SetDirty(isShown: false);
    }

    /// <summary>The player has clicked on what the desktop told them.</summary>
    void FollowNotice(string link)
    {
        if (link != "" && HasPlayer) Service.FollowFromOutsideAsync($"notice://{link}").Forget(managerObject.Gone);
    }

    /// <summary>A player who is back needn't be called back yet.</summary>
    void PostponeRetention()
    {
        Notification?.CancelRetention();
        Notification?.ScheduleRetention();
    }
}
