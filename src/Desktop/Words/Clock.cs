/*
 * Sets the clock to a date or moves it by a span. Each word ends in Set, which changes the phone's
 * time, carries the server time along and steps the phone once.
 */
namespace Desktop;

using System.Globalization;
using Varnel.Ostrel;

/// <summary>Words that move the one clock of client and server.</summary>
static class Clock
{
    [Word("date")]
    static void Date(Drive drive, string rest)
    {
        if (!DateTime.TryParseExact(rest, "yyyy-MM-dd HH:mm", CultureInfo.InvariantCulture, DateTimeStyles.None, out var date))
            throw new InvalidOperationException("It takes a time in Japan: date 2027-04-03 12:00");

        Set(drive, date.ToUtc());
    }

    [Word("pass")]
    public static void Pass(Drive drive, string rest) => Set(drive, drive.Phone.Now + Span(rest));

    [Word("later")]
    static void Later(Drive drive, string rest)
    {
        Pass(drive, rest);
        drive.ToTitle();
    }

    static void Set(Drive drive, DateTime now)
    {
        // Taken before the phone's time is overwritten, as it would be zero afterwards.
        var moved = now - drive.Phone.Now;
        drive.Phone.Now = now;
        if (TimeUtility.IsValid) TimeUtility.UpdateServerTime(TimeUtility.UtcDateTimeToServerTime(TimeUtility.CurrentUtc + moved));
        drive.Phone.Step();
    }

    /// <summary>
    /// The last letter is the unit and the rest the number: "6h" is six hours and "-1d" goes back a
    /// day. Math.Max lets empty text reach the exception below instead of failing on the slice.
    /// </summary>
    static TimeSpan Span(string text) => (double.TryParse(text[..Math.Max(0, text.Length - 1)], out var count), text.LastOrDefault()) switch
    {
        (true, 'd') => TimeSpan.FromDays(count),
        (true, 'h') => TimeSpan.FromHours(count),
        (true, 'm') => TimeSpan.FromMinutes(count),
        _ => throw new InvalidOperationException("It takes a time such as 1d, 6h or 30m"),
    };
}
