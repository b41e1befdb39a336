/*
 * Checks the server clock, which is set once and then runs on with the phone's time, and the
 * streams that tell of new seconds, minutes and days. TimeUtility is static, so its state is reset
 * before and after each test.
 */
namespace Client.Tests.App;

using Engine;
using R3;
using Varnel.Ostrel;

public sealed class TimeUtilityTests : IDisposable
{
    readonly Headless phone = Headless.Start();

    public TimeUtilityTests() => TimeUtility.Reset();

    public void Dispose()
    {
        TimeUtility.Reset();
        phone.Dispose();
    }

    [Fact]
    public void The_clock_runs_on_from_the_servers_time()
    {
        // Without a server time the clock is dirty and reading it throws.
        Assert.True(TimeUtility.Dirty);
        Assert.Throws<NotSupportedException>(() => TimeUtility.CurrentUtc);

        TimeUtility.UpdateServerTime(1_700_000_000_123);
        phone.Run(2.5);

        // 2.5 seconds after ...000_123 is ...002_623.
        Assert.Equal(1_700_000_002_623, TimeUtility.GetCurrentUnixTimestampMillis());
        // 599.5 seconds have passed here and 600.5 after the next run, so the clock turns dirty
        // around ten minutes.
        phone.Run(597);
        Assert.False(TimeUtility.Dirty);
        phone.Run(1);
        Assert.True(TimeUtility.Dirty);
    }

    [Fact]
    public void Each_new_day_is_told_once_whether_the_clock_comes_there_or_leaps()
    {
        // One second before midnight.
        TimeUtility.UpdateServerTime(TimeUtility.UtcDateTimeToServerTime(new DateTime(2027, 1, 13, 23, 59, 59).ToUtc()));
        var days = 0;
        using var subscription = TimeUtility.GetNewDayObservable().Subscribe(_ => days++);

        Assert.Equal(0, After(seconds: 0));
        // Now half a second past midnight and still untold; the next second brings it. 80,000
        // seconds more stay within that day, and a leap of three days counts once.
        Assert.Equal(0, After(seconds: 1.5));
        Assert.Equal(1, After(seconds: 1));
        Assert.Equal(1, After(seconds: 80_000));
        Assert.Equal(2, After(seconds: 3 * 86_400));

        int After(double seconds)
        {
            TimeUtility.UpdateServerTime(TimeUtility.GetCurrentUnixTimestampMillis() + (long)(seconds * 1000));
            // The second update shows that a day already told isn't told again.
            TimeUtility.Update();
            TimeUtility.Update();
            return days;
        }
    }

    [Fact]
    public void Each_stream_ticks_when_its_part_of_the_time_changes()
    {
        // In milliseconds, 00:59:58.5 on the first day of Unix time, shortly before both a new
        // minute and a new hour.
        TimeUtility.UpdateServerTime(3_598_500);
        List<string> ticks = [];
        using var seconds = TimeUtility.GetSecondsUpdateObservable().Subscribe(now => ticks.Add($"{now:HH:mm:ss}"));
        using var minutes = TimeUtility.GetMinuteUpdateObservable().Subscribe(now => ticks.Add($"{now:HH:mm}"));

        // Update comes before each step, so the first pass tells the starting second and minute.
        for (var i = 0; i < 180; i++)
        {
            TimeUtility.Update();
            phone.Step();
        }

        Assert.Equal(["00:59:58", "00:59", "00:59:59", "01:00:00", "01:00", "01:00:01"], ticks);
    }
}
