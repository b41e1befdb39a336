namespace Varnel.Ostrel;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Settings;

partial class ApplicationOperator
{
    const string PushAppKey = "q7type", PushNoticeKey = "NOTICE";

    /// <summary>Pushes of one kind that follow each other more closely count as one.</summary>
    static readonly TimeSpan pushInterval = TimeSpan.FromMinutes(1);

    readonly Dictionary<string, DateTime> noticeLastTime = [];

    public NotificationHandler? Notification { get; private set; }

    /// <summary>Once a run, after the first sign-in has set the clock.</summary>
    void CreateNotification()
    {
        if (Notification != null) return;

        Notification = Owned(new NotificationHandler());
        Owned(Notification.RecvMessageObservable.Subscribe(RecvPushMessage));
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
        var now = TimeUtility.CurrentUtc;
        if (!data.TryGetValue(PushAppKey, out var kind) || now - noticeLastTime.GetValueOrDefault(kind) < pushInterval) return;

        noticeLastTime[kind] = now;
        if (kind == PushNoticeKey) userModel.NoticeEntity.SetDirty(isShown: sceneHandler.CurrentScene == SceneType.Pot);
    }

    /// <summary>A player who is back needn't be called back yet.</summary>
    void PostponeRetention()
    {
        Notification?.CancelRetention();
        Notification?.ScheduleRetention();
    }
}
