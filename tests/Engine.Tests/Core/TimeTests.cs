using System.Globalization;

namespace Engine.Tests.Core;

public class TimeTests
{
    [Fact]
    public void Real_time_counts_the_sleep_of_the_device()
    {
        if (!OperatingSystem.IsLinux()) return;

        // The system's own count, in which it includes sleep. A container may begin its own later, and the date would be far more.
        var sinceBoot = double.Parse(File.ReadAllText("/proc/uptime").Split(' ')[0], CultureInfo.InvariantCulture);

        Assert.InRange(DeviceClock.Seconds, sinceBoot, high: 1e9);
    }
}
