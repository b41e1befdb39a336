/*
 * Pins down the texts for time left, time past and dates, mostly at the limits where the wording
 * changes. Tests of past times first set the server's clock on a headless phone, so the results
 * don't depend on the machine's own time.
 */
namespace Client.Tests.App;

using Engine;
using Varnel.Ostrel;
using static Varnel.Ostrel.FormatTimeFlag;

public class TimeExtentionTests
{
    /// <summary>
    /// The last three columns are the texts from FormatTimeUntil, the DHM and the DHMS variant.
    /// With 30 seconds left and no flag, the first two say "soon", while OmitUnderMessage makes
    /// them count down to 0 minutes.
    /// </summary>
    [Theory]
    [InlineData("1.23:00:00", None, "あと1日", "あと1日23時間0分", "あと1日")]
    [InlineData("00:59:59", OmitHead, "59分", "59分", "59分59秒")]
    [InlineData("00:00:30", None, "まもなく", "まもなく", "あと30秒")]
    [InlineData("00:00:30", OmitUnderMessage, "あと0分", "あと0分", "あと30秒")]
    [InlineData("00:00:00", OmitUnderMessage, "", "あと0分", "あと0秒")]
    [InlineData("-00:05:00", None, "", "まもなく", "まもなく")]
    public void What_is_left_is_told_by_its_largest_units(string left, FormatTimeFlag flag, string one, string toMinutes, string toSeconds)
    {
        var span = TimeSpan.Parse(left);
        Assert.Equal(one, TimeExtention.FormatTimeUntil(span, flag));
        Assert.Equal(toMinutes, TimeExtention.FormatTimeUntilDHM(span, false, flag));
        Assert.Equal(toSeconds, TimeExtention.FormatTimeUntilDHMS(span, false, flag));
    }

    /// <summary>
    /// One second decides between "just now" at 2:59 and "3 minutes ago" at 3:00. The last column
    /// is the coarser text for logins.
    /// </summary>
    [Theory]
    [InlineData("00:02:59", "たった今", "24時間以内")]
    [InlineData("00:03:00", "3分前", "24時間以内")]
    [InlineData("23:59:00", "23時間前", "24時間以内")]
    [InlineData("2.23:00:00", "2日前", "3日以内")]
    [InlineData("31.00:00:00", "31日前", "1ヶ月以上")]
    public void What_is_past_is_told_by_the_servers_clock(string ago, string expected, string login)
    {
        using var phone = Headless.Start();
        var now = new DateTime(2026, 4, 30, 12, 0, 0, DateTimeKind.Utc);
        TimeUtility.UpdateServerTime(TimeUtility.UtcDateTimeToServerTime(now));
        var then = TimeUtility.UtcDateTimeToServerTime(now - TimeSpan.Parse(ago));
        Assert.Equal(expected, TimeExtention.FormatTimeAgo(then));
        Assert.Equal(login, TimeExtention.FormatTimeLogin(then));
    }

    /// <summary>
    /// Noon UTC is 21:00 in Japan, so four days before 30 April gives 26 April 21:00. Going back
    /// 130 days crosses the new year, but the text names no year.
    /// </summary>
    [Theory]
    [InlineData(3, "3日前")]
    [InlineData(4, "4月26日 21:00")]
    [InlineData(130, "12月21日 21:00")]
    public void A_photo_shows_its_date_from_the_fourth_day_on(int daysAgo, string expected)
    {
        using var phone = Headless.Start();
        var now = new DateTime(2026, 4, 30, 12, 0, 0, DateTimeKind.Utc);
        TimeUtility.UpdateServerTime(TimeUtility.UtcDateTimeToServerTime(now));

        var text = TimeExtention.FormatTimeAgo(TimeUtility.UtcDateTimeToServerTime(now.AddDays(-daysAgo)), ShowDateOverDay);

        Assert.Equal(expected, text);
    }

    /// <summary>
    /// The time is printed as given, without a change of zone.
    /// </summary>
    [Fact]
    public void Dates_have_Japanese_weekdays() =>
        Assert.Equal("4月30日(木) 09:05", new DateTime(2026, 4, 30, 9, 5, 0).FormatTimeMD_W_HHMM());
}
