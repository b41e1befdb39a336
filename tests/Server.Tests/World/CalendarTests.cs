/*
 * Checks how a Schedule turns into runs at a given moment, how the real content's schedules share
 * out the days, and that the tables for clients follow the clock. The first three tests build a
 * Calendar straight from Content and a time in milliseconds; the last one starts a server and
 * moves its clock. Times are written as Japanese local time and go through At, so a day here
 * begins at 15:00 UTC.
 */
namespace Varnel.Ostrel.Server.Tests.World;

using System.Globalization;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Server.World;
using Calendar = Varnel.Ostrel.Server.World.Calendar;

public sealed class CalendarTests
{
    readonly Content content = new(new ServerOptions { Data = "" });

    /// <summary>
    /// The end is exclusive: at 2026-01-15 00:00 nothing runs. With 14 days, the run of 24 January
    /// ends on the 29th and the next begins on 7 February. A season of 12 and 1 keeps the 14-day
    /// rhythm but skips runs that start in other months, so after April comes 12 December, 24 steps
    /// from the first start.
    /// </summary>
    [Theory]
    [InlineData(0, 0, "2026-01-09 23:59", null, "2026-01-10 00:00")]
    [InlineData(0, 0, "2026-01-10 00:00", "2026-01-10 00:00", null)]
    [InlineData(0, 0, "2026-01-15 00:00", null, null)]
    [InlineData(14, 0, "2026-01-28 23:59", "2026-01-24 00:00", "2026-02-07 00:00")]
    [InlineData(14, 0, "2026-01-29 00:00", null, "2026-02-07 00:00")]
    [InlineData(0, 1, "2026-03-09 23:59", null, "2026-03-10 00:00")]
    [InlineData(0, 1, "2026-03-10 00:00", "2026-03-10 00:00", "2026-04-10 00:00")]
    [InlineData(0, 12, "2090-01-12 08:00", "2090-01-10 00:00", "2091-01-10 00:00")]
    [InlineData(14, 0, "2026-04-20 00:00", null, "2026-12-12 00:00", 12, 1)]
    [InlineData(14, 0, "2027-01-10 00:00", "2027-01-09 00:00", "2027-01-23 00:00", 12, 1)]
    public void A_schedule_tells_what_runs_and_what_comes(
        int days, int months, string now, string? current, string? next, params int[] season)
    {
        var schedule = new Schedule
        {
            Start = At("2026-01-10 00:00"),
            End = At("2026-01-15 00:00"),
            EveryDays = days,
            EveryMonths = months,
            Months = { season },
        };
        var calendar = new Calendar(content, At(now));

        Assert.Equal(current is null ? null : At(current), calendar.Current(schedule)?.Start);
        Assert.Equal(next is null ? null : At(next), calendar.Next(schedule)?.Start);
    }

    [Fact]
    public void Lottery_and_camp_take_turns()
    {
        // 800 days from December 2026 reach February 2029 and so take in three turns of the year
        // and a leap day.
        for (var day = 0; day < 800; day++)
        {
            var calendar = new Calendar(content, At("2026-12-01 00:00") + day * Time.Day);
            Assert.NotEqual(calendar.Current("lottery") is null, calendar.Current("camp") is null);
        }
    }

    [Fact]
    public void Each_day_of_the_year_has_one_skin()
    {
        for (var day = 0; day < 800; day++)
            Assert.Single(new Calendar(content, At("2026-12-01 00:00") + day * Time.Day).Running<EventSkinSetting>());
    }

    [Fact]
    public async Task Clients_get_the_skins_of_whatever_year_it_is()
    {
        await using var world = await TestWorld.StartAsync();
        var before = world.Server.World.Master.Checksum;
        world.Time.Now = DateTimeOffset.FromUnixTimeMilliseconds(At("2032-02-29 12:00"));

        // Master has to be fetched again after the clock has moved, as the new year's tables come
        // with a new checksum.
        var master = world.Server.World.Master;
        var skins = EventSkinMasterReply.Parser.ParseFrom(master.Tables.Single(table => table.Name == nameof(EventSkinMasterReply)).Data);

        Assert.NotEqual(before, master.Checksum);
        // Winter ends at the very moment spring starts, and 29 February still belongs to winter.
        Assert.Equal(At("2032-03-01 00:00"), skins.EventSkinSettings.Single(skin => skin.TitleImage == "skins/winter/title").EndTime);
        Assert.Equal(At("2032-03-01 00:00"), skins.EventSkinSettings.Single(skin => skin.TitleImage.Contains("spring")).StartTime);
    }

    static long At(string time) => DateTimeOffset.Parse(time + " +09:00", CultureInfo.InvariantCulture).ToUnixTimeMilliseconds();
}
