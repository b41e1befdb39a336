namespace Varnel.Ostrel.Settings;

using System.Globalization;
using System.Text;
using PushType = Proto.PushType;

/// <summary>Schedules the game's reminders around the player's quiet hours, and passes push messages on.</summary>
public sealed partial class NotificationHandler : IDisposable
{
    public const string AppName = "クエンロウビヴァル";

    const string ChannelIdPrefix = "game_channel";

    /// <summary>The switch that each channel needs; the generic one needs none.</summary>
    static readonly Dictionary<ChannelType, PushType> Switches = new()
    {
        [ChannelType.Care] = PushType.Care,
        [ChannelType.SharingFruit] = PushType.FruitSharing,
        [ChannelType.SpecialShopOpening] = PushType.SpecialShopOpening,
    };

    /// <summary>The places that the reminders speak of.</summary>
    static readonly Dictionary<string, string> Links = new()
    {
        [GetGroupName(ChannelType.Care)] = "jump/Pot",
        [GetGroupName(ChannelType.SharingFruit)] = "jump/Pot",
        [GetGroupName(ChannelType.SpecialShopOpening)] = "jump/Shop/store",
    };

    static readonly string[] ValidChannelGroupNames = [.. Enum.GetValues<ChannelType>().Select(GetGroupName)];

    readonly Signal<IReadOnlyDictionary<string, string>> recvMessageSubject = new();
    readonly Property<string> tokenProperty = new("");

    // The model's own objects, which change in place.
    IReadOnlyDictionary<PushType, bool> currentPushTypeSetting = new Dictionary<PushType, bool>();
    BlockTimeData currentBlockTimeSetting = new();

    /// <summary>Needs the server's clock.</summary>
    public NotificationHandler()
    {
        CancelRetention();
        ScheduleRetention();
    }

    public enum ChannelType { Generic, Care, SharingFruit, SpecialShopOpening }

    public Observable<IReadOnlyDictionary<string, string>> RecvMessageObservable => recvMessageSubject;
    public Observable<string> RecvTokenObservable => tokenProperty;

    /// <summary>The device's address at the push service, and its secret; empty until there is one.</summary>
    public string Token => tokenProperty.Value;

    public static string GetGroupName(ChannelType channelType) => $"{ChannelIdPrefix}{channelType}";

    /// <summary>Where a reminder leads; empty if to no certain place.</summary>
    public static string GetLink(Notification reminder) => Links.GetValueOrDefault(reminder.Group, "");

    /// <summary>What the game itself tells a player who looks on: the news in a toast's plain words.</summary>
    public static string GetToast(Notification reminder) =>
        string.Concat((reminder.Title == AppName ? reminder.Text : reminder.Title).EnumerateRunes()
            .Where(rune => Rune.GetUnicodeCategory(rune) != UnicodeCategory.OtherSymbol));

    /// <summary>A time within the quiet hours moves to their end; any other stays.</summary>
    public static DateTime GetTimeAfterBlockTime(DateTime localTime, BlockTimeData window)
    {
        var start = new TimeSpan(window.StartAtHr, window.StartAtMin, 0);
        var end = new TimeSpan(window.EndAtHr, window.EndAtMin, 0);
        var time = localTime.TimeOfDay;
        var isInside = start <= end ? start <= time && time < end : start <= time || time < end;
        return isInside ? localTime.Date.AddDays(time < end ? 0 : 1) + end : localTime;
    }

    /// <summary>Takes back every reminder that waits.</summary>
    public static void CancelAll()
    {
        foreach (var channel in Enum.GetValues<ChannelType>()) Cancel(channel);
    }

    /// <summary>The program shows notifications itself, so nobody needs to allow them.</summary>
    public bool Authorized() => true;

    public bool IsAlreadyAskAuthorization() => true;

    /// <summary>There is no permission to ask for here, and the push service is used in any case.</summary>
    public Task RequestAuthorizationAndInitAsync() => Task.CompletedTask;

    public void OnTokenReceived(string token) => tokenProperty.Value = token;

    public void OnMessageReceived(IReadOnlyDictionary<string, string> data) => recvMessageSubject.Raise(data);

    public void ReserveCare(DateTime localTime) => Reserve(ChannelType.Care, AppName, "😊ペロリンはお世話をしてほしいみたいです😉", localTime);

    public void ReserveSharingFruit(DateTime localTime) =>
        Reserve(ChannelType.SharingFruit, AppName, "木の実のおすそわけをいただきました🎁🍒", localTime);

    public void ReserveSpecialShopOpening(DateTime localTime) =>
        Reserve(ChannelType.SpecialShopOpening, "ショップが間もなく開店します！✨", "スペシャルショップ画面で開店をお待ちください😉😉", localTime);

    public void CancelCare() => Cancel(ChannelType.Care);

    public void CancelSharingFruit() => Cancel(ChannelType.SharingFruit);

    public void CancelSpecialShopOpening() => Cancel(ChannelType.SpecialShopOpening);

    public void CancelRetention() => Cancel(ChannelType.Generic);

    /// <summary>Two reminders for a player who stays away. They heed neither switches nor quiet hours.</summary>
    public void ScheduleRetention()
    {
        var now = TimeUtility.CurrentUtc.ToLocal();
        Remind("🙃ペロリンはちょっぴり退屈そうです🙃", now.Date.AddHours(18.5), earliest: now.AddHours(12));
        Remind("😔ペロリンはあなたに会いたいようです😢", now.Date.AddDays(2).AddHours(12.5), earliest: now.AddDays(2));

        void Remind(string body, DateTime time, DateTime earliest) =>
            Send(ChannelType.Generic, AppName, body, (time < earliest ? time.AddDays(1) : time).ToUtc());
    }

    /// <summary>Takes the player's settings. New quiet hours also hold for the care reminder that waits.</summary>
    public void UpdateSettingCache((BlockTimeData BlockTime, IReadOnlyDictionary<PushType, bool> Types) settings)
    {
        currentBlockTimeSetting = settings.BlockTime;
        currentPushTypeSetting = settings.Types;
        foreach (var care in Notifications.Pending.Where(pending => pending.Group == GetGroupName(ChannelType.Care)).ToList())
            Notifications.Change(care with { Time = CheckBlockTime(care.Time.ToLocal()) });
    }

    public void Dispose()
    {
        EndRemote();
        recvMessageSubject.Clear();
        tokenProperty.Dispose();
    }

    /// <summary>Also clears what an older version has left in groups that no longer exist.</summary>
    static void Cancel(ChannelType channelType)
    {
        var kept = ValidChannelGroupNames.Except([GetGroupName(channelType)]);
        foreach (var pending in Notifications.Pending.Where(pending => !kept.Contains(pending.Group)).ToList())
            Notifications.Cancel(pending.Id);
    }

    void Reserve(ChannelType channelType, string title, string body, DateTime localTime)
    {
        Cancel(channelType);
        Send(channelType, title, body, CheckBlockTime(localTime));
    }

    void Send(ChannelType channelType, string title, string body, DateTime deliveryUtcTime)
    {
        if (Switches.TryGetValue(channelType, out var type) && !IsOn(type)) return;

        Notifications.Schedule(new() { Group = GetGroupName(channelType), Title = title, Text = body, Time = deliveryUtcTime });
    }

    DateTime CheckBlockTime(DateTime localTime) =>
        (IsOn(PushType.BlockTime) ? GetTimeAfterBlockTime(localTime, currentBlockTimeSetting) : localTime).ToUtc();

    bool IsOn(PushType type) => currentPushTypeSetting.GetValueOrDefault(type);
}
