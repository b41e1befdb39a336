namespace Varnel.Ostrel;

/// <summary>The server's clock, which runs on between its reports. Server time is Unix milliseconds.</summary>
public static class TimeUtility
{
    /// <summary>The server's clock may be a little behind, and must have reached a new day or the end of an offer, too.</summary>
    static readonly TimeSpan delay = TimeSpan.FromSeconds(1);

    /// <summary>Japan's time, wherever the player is. The town's days, daily lists and login boards turn by it.</summary>
    public static readonly TimeZoneInfo TownZone = TimeZoneInfo.CreateCustomTimeZone("Town", TimeSpan.FromHours(9), null, null);

    static readonly Signal<DateTime> seconds = new(), minutes = new(), hours = new();
    static readonly Signal<Unit> days = new();

    static DateTime serverTime = DateTime.MaxValue;
    static DateTime day;
    static double updateTime;
    static int lastSeconds, lastMinute, lastHour;

    /// <summary>The device's. Screens show its time; reminders and quiet hours keep to it.</summary>
    public static TimeZoneInfo Zone { get; set; } = TimeZoneInfo.Local;

    public static bool IsValid => serverTime != DateTime.MaxValue;

    /// <summary>Whether the server should be asked again.</summary>
    public static bool Dirty => !IsValid || Time.Real - updateTime > 600;

    public static DateTime CurrentUtc => IsValid
        ? serverTime.AddMilliseconds(Math.Round((Time.Real - updateTime) * 1000))
        : throw new NotSupportedException("not initialized.");

    /// <summary>The day in the town, which is what counts for all that the server gives by the day.</summary>
    public static DateTime CurrentDay => TimeZoneInfo.ConvertTimeFromUtc(CurrentUtc - delay, TownZone).Date;

    public static long GetCurrentUnixTimestampMillis() => UtcDateTimeToServerTime(CurrentUtc);

    public static DateTime ServerTimeToUtcDateTime(long time) => DateTime.UnixEpoch.AddMilliseconds(time);

    public static long UtcDateTimeToServerTime(DateTime time) => (time - DateTime.UnixEpoch).Ticks / TimeSpan.TicksPerMillisecond;

    /// <summary>To what a clock beside the player shows.</summary>
    public static DateTime ToLocal(this DateTime utc) => Shift(utc, Zone.GetUtcOffset(utc), DateTimeKind.Unspecified);

    /// <summary>Where an hour comes twice in autumn, the second is meant. So compare times before you turn them into local ones.</summary>
    public static DateTime ToUtc(this DateTime localTime) => Shift(localTime, -Zone.GetUtcOffset(localTime), DateTimeKind.Utc);

    public static void UpdateServerTime(long time)
    {
        var isFirst = !IsValid;
        serverTime = ServerTimeToUtcDateTime(time);
        updateTime = Time.Real;
        if (isFirst) day = CurrentDay;
    }

    public static Observable<DateTime> GetSecondsUpdateObservable() => seconds;

    public static Observable<DateTime> GetMinuteUpdateObservable() => minutes;

    public static Observable<DateTime> GetHourUpdateObservable() => hours;

    /// <summary>Raises whenever another day has begun, also if the clock has leapt there, as after the device's sleep.</summary>
    public static Observable<Unit> GetNewDayObservable() => days;

    /// <summary>Raises once, within two seconds after this time. A timer would stand still while the device sleeps.</summary>
    public static Observable<Unit> GetReachedObservable(DateTime time) =>
        seconds.Where(now => now - delay >= time).Take(1).AsUnitObservable();

    public static Observable<Unit> GetReachedObservable(long serverTime) => GetReachedObservable(ServerTimeToUtcDateTime(serverTime));

    /// <summary>Raises the ticks, once a frame.</summary>
    public static void Update()
    {
        if (!IsValid) return;

        if (day != CurrentDay)
        {
            day = CurrentDay;
            days.Raise(Unit.Default);
        }
        if (!(seconds.Heard || minutes.Heard || hours.Heard)) return;

        var now = CurrentUtc;
        Tick(seconds, now, now.Second, ref lastSeconds);
        Tick(minutes, now, now.Minute, ref lastMinute);
        Tick(hours, now, now.Hour, ref lastHour);
    }

    /// <summary>The first and the last date stand for none at all, and stay what they are.</summary>
    static DateTime Shift(DateTime time, TimeSpan by, DateTimeKind kind) =>
        new(Math.Clamp(time.Ticks + by.Ticks, DateTime.MinValue.Ticks, DateTime.MaxValue.Ticks), kind);

    static void Tick(Signal<DateTime> stream, DateTime now, int value, ref int last)
    {
        if (value == last || !stream.Heard) return;

        last = value;
        stream.Raise(now);
    }

    /// <summary>Forgets the server's time and who listens, as at the start of the program.</summary>
    internal static void Reset()
    {
        serverTime = DateTime.MaxValue;
        lastSeconds = lastMinute = lastHour = 0;
        foreach (var stream in new[] { seconds, minutes, hours }) stream.Clear();
        days.Clear();
    }
}
