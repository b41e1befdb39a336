/*
 * Puts the player in New York or Sydney and checks gift times, quiet hours and the end of an
 * offer. The zones are built by hand, so the tests don't need the machine's time zone data. Each
 * test sets the static TimeUtility.Zone, which Dispose puts back to the town's zone.
 */
namespace Client.Tests.App;

using Client.Tests.Net;
using Engine;
using Varnel.Ostrel;
using Varnel.Ostrel.Proto.Store;
using Varnel.Ostrel.Settings;
using Varnel.Ostrel.Shop;
using static System.TimeZoneInfo;
using PushType = Varnel.Ostrel.Proto.PushType;

/// <summary>Players who live far from Japan, where the clocks also change.</summary>
public sealed class TravellerTests : IDisposable
{
    /// <summary>
    /// New York is 5 hours behind UTC, with summer time from the second Sunday in March to the
    /// first in November. Sydney is 10 ahead, with summer time from the first Sunday in October to
    /// the first in April.
    /// </summary>
    static readonly TimeZoneInfo
        NewYork = Zone(-5, TransitionTime.CreateFloatingDateRule(At(2), 3, 2, DayOfWeek.Sunday), At(2), 11),
        Sydney = Zone(10, TransitionTime.CreateFloatingDateRule(At(2), 10, 1, DayOfWeek.Sunday), At(3), 4);

    readonly Online online = new();

    public void Dispose()
    {
        TimeUtility.Zone = TimeUtility.TownZone;
        online.Dispose();
    }

    /// <summary>
    /// In January New York is at -5 and Sydney at +11, so 14:59Z is 09:59 and 01:59 the next day.
    /// In July they are at -4 and +10.
    /// </summary>
    [Theory]
    [InlineData("2027-01-13T14:59Z", "2027年1月13日 09:59", "2027年1月14日 01:59")]
    [InlineData("2027-07-01T03:30Z", "2027年6月30日 23:30", "2027年7月1日 13:30")]
    public void A_gift_shows_when_it_came_by_the_players_own_clock(string sent, string inNewYork, string inSydney)
    {
        var time = DateTimeOffset.Parse(sent, null).ToUnixTimeMilliseconds();

        foreach (var (zone, shown) in new[] { (NewYork, inNewYork), (Sydney, inSydney) })
        {
            TimeUtility.Zone = zone;
            Assert.Equal(shown, TimeExtention.Local(time).FormatTimeYYYYMD_HHMM());
        }
    }

    /// <summary>
    /// Quiet hours run from 22 to 7. 03:30Z is 22:30 in New York, so the message waits until 07:00,
    /// which is 12:00Z. In the night to 14 March the clocks go forward, so 07:00 is already 11:00Z.
    /// 13:00Z is 09:00 there and stays as it is.
    /// </summary>
    [Theory]
    [InlineData("2027-01-14T03:30Z", "2027-01-14T12:00Z")]
    [InlineData("2027-03-14T04:30Z", "2027-03-14T11:00Z")]
    [InlineData("2027-03-14T13:00Z", "2027-03-14T13:00Z")]
    public void Quiet_hours_are_those_of_the_players_night_even_when_the_clocks_change_in_it(string due, string told)
    {
        TimeUtility.Zone = NewYork;
        // Earlier than all the due times, so that they lie ahead.
        TimeUtility.UpdateServerTime(DateTimeOffset.Parse("2027-01-13T12:00Z", null).ToUnixTimeMilliseconds());
        using var handler = new NotificationHandler();
        var switches = new Dictionary<PushType, bool> { [PushType.Care] = true, [PushType.BlockTime] = true };
        handler.UpdateSettingCache((new() { StartAtHr = 22, EndAtHr = 7 }, switches));

        handler.ReserveCare(DateTimeOffset.Parse(due, null).UtcDateTime.ToLocal());

        Assert.Contains(Notifications.Pending, message => message.Time == DateTimeOffset.Parse(told, null).UtcDateTime);
    }

    /// <summary>In Sydney it is two o'clock then, for the first time in that night.</summary>
    [Fact]
    public void An_offer_ends_at_Japans_midnight_wherever_the_player_is()
    {
        TimeUtility.Zone = Sydney;
        // This is 15:00Z on 3 April. Sydney is still at +11, hence the 02:00 below.
        var midnight = DateTimeOffset.Parse("2027-04-04T00:00+09:00", null).ToUnixTimeMilliseconds();
        TimeUtility.UpdateServerTime(midnight - 1000);
        var store = new ThemeItem(new StoreInfo { StartDate = 1, EndDate = midnight });
        Assert.Equal("2027年4月4日 02:00まで", LootboxThemeListItem.PeriodOf(store));
        // One second to each side of the end shows that the moment itself decides, not the
        // player's calendar.
        Assert.True(store.IsEnableTime(midnight - 1000));
        Assert.False(store.IsEnableTime(midnight + 1000));
    }

    /// <summary>
    /// A transition rule takes only a time of day, so the date has to be the first day of year 1.
    /// </summary>
    static DateTime At(int hour) => new(1, 1, 1, hour, 0, 0);

    /// <summary>Summer ends on the first Sunday of a month.</summary>
    static TimeZoneInfo Zone(int hours, TransitionTime summer, DateTime end, int month) => CreateCustomTimeZone(
        $"{hours}", TimeSpan.FromHours(hours), null, null, null,
        [
            AdjustmentRule.CreateAdjustmentRule(
                DateTime.MinValue, DateTime.MaxValue.Date, TimeSpan.FromHours(1),
                summer, TransitionTime.CreateFloatingDateRule(end, month, 1, DayOfWeek.Sunday)),
        ]);
}
