/*
 * Turns server times into Japanese text: time left, time passed, and dates. Whatever is measured
 * against now goes through Until or the current timestamp, and so throws until TimeUtility has had
 * its first server time. The overloads that take a TimeSpan or DateTime need no clock. Dates made
 * from server times pass through Local and show the device's zone, while Head and Under supply the
 * words around a countdown.
 */
namespace Varnel.Ostrel;

using System.Globalization;
using static T;

/// <summary>Server times as the screens show them. Everything is measured against the server's clock.</summary>
public static class TimeExtention
{
    const string soon = "まもなく";
    /// <summary>
    /// In the order of DayOfWeek, which starts with Sunday as 0; Wednesday is 3 and gives 水.
    /// </summary>
    const string weekdays = "日月火水木金土";
    /// <summary>
    /// In milliseconds like server time, so that FormatTimeAgo can divide by them directly.
    /// </summary>
    const long minute = 60_000, hour = 60 * minute, day = 24 * hour;

    /// <summary>The largest whole unit that is left.</summary>
    public static string FormatTimeUntil(long serverTime, FormatTimeFlag flag = FormatTimeFlag.None)
    {
        var left = Until(serverTime);
        // The date needs both the flag and at least 24 hours left; otherwise the countdown is
        // shown.
        var showsDate = flag.HasFlag(FormatTimeFlag.ShowDateOverDay) && left.TotalDays >= 1;
        return showsDate ? Format(Local(serverTime), "yyyy/M/d") + "まで" : FormatTimeUntil(left, flag);
    }

    /// <summary>
    /// The first arm that fits wins, so the order must go from large to small. 47 hours give
    /// "あと1日", 90 minutes "あと1時間", 30 seconds "まもなく", and a time that is reached or past gives an
    /// empty text.
    /// </summary>
    public static string FormatTimeUntil(TimeSpan left, FormatTimeFlag flag = FormatTimeFlag.None) => left switch
    {
        { TotalDays: >= 1 } => $"{Head(flag)}{(int)left.TotalDays}日",
        { TotalHours: >= 1 } => $"{Head(flag)}{(int)left.TotalHours}時間",
        { TotalMinutes: >= 1 } => $"{Head(flag)}{left.Minutes}分",
        { TotalSeconds: > 0 } => Under(flag, "0分"),
        _ => "",
    };

    public static string FormatTimeUntilDHM(long serverTime, bool hasSpace = false, FormatTimeFlag flag = FormatTimeFlag.None) =>
        FormatTimeUntilDHM(Until(serverTime), hasSpace, flag);

    /// <summary>
    /// Shows all units from the largest down to minutes: 26 hours and 5 minutes give "あと1日2時間5分".
    /// Unlike FormatTimeUntil, a time that has passed gives "まもなく" and not an empty text.
    /// </summary>
    public static string FormatTimeUntilDHM(TimeSpan left, bool hasSpace = false, FormatTimeFlag flag = FormatTimeFlag.None) => left switch
    {
        { Days: >= 1 } => $"{Head(flag, hasSpace)}{left.Days}日{left.Hours}時間{left.Minutes}分",
        { Hours: > 0 } => $"{Head(flag, hasSpace)}{left.Hours}時間{left.Minutes}分",
        { Minutes: > 0 } => $"{Head(flag, hasSpace)}{left.Minutes}分",
        _ => Under(flag, "0分", hasSpace),
    };

    /// <summary>
    /// Gets coarser with distance: from a day on only days, from an hour on no seconds. 125 seconds
    /// give "あと2分5秒".
    /// </summary>
    public static string FormatTimeUntilDHMS(TimeSpan left, bool hasSpace = false, FormatTimeFlag flag = FormatTimeFlag.None) => left switch
    {
        { Days: >= 1 } => $"{Head(flag, hasSpace)}{left.Days}日",
        { Hours: > 0 } => $"{Head(flag, hasSpace)}{left.Hours}時間{left.Minutes}分",
        { Minutes: > 0 } => $"{Head(flag, hasSpace)}{left.Minutes}分{left.Seconds}秒",
        { Minutes: 0 } => $"{Head(flag, hasSpace)}{left.Seconds}秒",
        _ => Under(flag, "0秒", hasSpace),
    };

    public static string FormatTimeUntilMS(long serverTime, bool hasSpace = false, FormatTimeFlag flag = FormatTimeFlag.None)
    {
        var left = Until(serverTime);
        // Seconds are padded to two digits, so 125 seconds give "あと2:05".
        return $"{Head(flag, hasSpace)}{left.Minutes}:{left.Seconds:D2}";
    }

    public static string FormatTimeUntilMonthDateDay(long serverTime) => $"{WithWeekday(Local(serverTime))}まで";

    /// <summary>
    /// Whole hours, rounded down: 90 minutes give "あと1時間", while 59 minutes or a passed limit give
    /// "あとわずか".
    /// </summary>
    public static string FormatTimeExchange(long limit) => (int)Until(limit).TotalHours is > 0 and var hours ? $"あと{hours}時間" : "あとわずか";

    public static string FormatTimeAgo(long serverTime, FormatTimeFlag flag = FormatTimeFlag.None)
    {
        var ago = TimeUtility.GetCurrentUnixTimestampMillis() - serverTime;
        // Must come before the test for a day, which would catch these times too. With the flag, 3
        // days still give "3日前" but 4 days give the date.
        if (flag.HasFlag(FormatTimeFlag.ShowDateOverDay) && ago >= 4 * day) return Format(Local(serverTime), "M月d日 HH:mm");
        if (ago >= day) return ago / day + _("日前");
        if (ago >= hour) return ago / hour + _("時間前");
        // Anything under 3 minutes is "just now", including a time slightly ahead of the clock.
        return ago >= 3 * minute ? ago / minute + _("分前") : _("たった今");
    }

    /// <summary>
    /// Until is negative for the past, hence the minus. Whole days count: 2.9 days floor to 2 and
    /// give "3日以内", while exactly 3 give "1週間以内".
    /// </summary>
    public static string FormatTimeLogin(long lastLogin) => Math.Floor(-Until(lastLogin).TotalDays) switch
    {
        <= 0 => _("24時間以内"),
        < 3 => _("3日以内"),
        < 7 => _("1週間以内"),
        < 31 => _("1ヶ月以内"),
        _ => _("1ヶ月以上"),
    };

    /// <summary>What ends in the year 2100 or later never does.</summary>
    public static bool IsEndless(this DateTime end) => end.Year >= 2100;

    public static string FormatTimeYYYYMD(this DateTime time) => Format(time, "yyyy年M月d日");

    public static string FormatTimeYYMD_HHMM(this DateTime time) => Format(time, "yy/M/d HH:mm");

    public static string FormatTimeYYYYMD_HHMM(this DateTime time) => Format(time, "yyyy年M月d日 HH:mm");

    public static string FormatTimeMD_W_HHMM(this DateTime time) => $"{WithWeekday(time)} {Format(time, "HH:mm")}";

    /// <summary>
    /// The start belongs to the span and the end doesn't, so of two adjoining spans just one holds
    /// at their border.
    /// </summary>
    public static bool IsBetween(long now, long start, long end) => start <= now && now < end;

    /// <summary>
    /// Negative once the time has passed.
    /// </summary>
    static TimeSpan Until(long serverTime) => TimeUtility.ServerTimeToUtcDateTime(serverTime) - TimeUtility.CurrentUtc;

    public static DateTime Local(long serverTime) => TimeUtility.ServerTimeToUtcDateTime(serverTime).ToLocal();

    static string Head(FormatTimeFlag flag, bool hasSpace = false) =>
        (flag.HasFlag(FormatTimeFlag.OmitHead) ? "" : "あと") + (hasSpace ? " " : "");

    /// <summary>
    /// The word for "soon" stands alone, without the head; with the flag, the zero text gets the
    /// head.
    /// </summary>
    static string Under(FormatTimeFlag flag, string none, bool hasSpace = false) =>
        flag.HasFlag(FormatTimeFlag.OmitUnderMessage) ? Head(flag, hasSpace) + none : soon;

    public static string Weekday(this DateTime time) => $"{weekdays[(int)time.DayOfWeek]}";

    static string WithWeekday(DateTime time) => $"{time.Month}月{time.Day}日({time.Weekday()})";

    /// <summary>
    /// The invariant culture keeps "/" and ":" and the Gregorian year whatever the device's
    /// settings.
    /// </summary>
    static string Format(DateTime time, string pattern) => time.ToString(pattern, CultureInfo.InvariantCulture);
}
