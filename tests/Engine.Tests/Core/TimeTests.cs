namespace Engine.Tests.Core;

public sealed class TimeTests : IDisposable
{
    static readonly DateTime evening = new(2027, 1, 13, 12, 0, 0, DateTimeKind.Utc);

    readonly bool wasSimulated = Time.Simulated;

    public TimeTests()
    {
        Time.Simulated = false;
        Time.NoticeSleep(evening);
    }

    public void Dispose() => Time.Simulated = wasSimulated;

    [Fact]
    public void Real_time_goes_on_while_the_device_sleeps()
    {
        var before = Time.Real;
        Time.NoticeSleep(evening.AddHours(8));

        Assert.InRange(TimeSpan.FromSeconds(Time.Real - before).TotalHours, 7.9, 9);
    }

    [Fact]
    public void Setting_the_date_back_takes_no_time_away()
    {
        var before = Time.Real;
        Time.NoticeSleep(evening.AddHours(-8));

        Assert.True(Time.Real >= before);
    }
}
