/*
 * Checks that scheduled notifications survive a restart, come due in simulated time, and reach the
 * desktop just while the window is out of focus. Each test object has its own temporary folder and
 * phone; Restart replaces the phone but keeps the folder, so what is pending afterwards must come
 * from the file there.
 */
using R3;

namespace Engine.Tests.Device;

public sealed class NotificationTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("notes-").FullName;
    Headless phone = Headless.Start();

    public NotificationTests() => Files.Use(folder);

    public void Dispose()
    {
        phone.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void Messages_outlive_the_program_and_come_at_their_time()
    {
        var now = Notifications.Now;
        // Its time has already passed, so after the restart it is neither pending nor shown.
        Notifications.Schedule(new() { Text = "missed", Time = now.AddMinutes(-1) });
        var care = Notifications.Schedule(new() { Text = "care", Group = "Care", Time = now.AddSeconds(5) });
        var late = Notifications.Schedule(new() { Text = "late", Time = now.AddHours(5) });
        var gone = Notifications.Schedule(new() { Text = "gone", Time = now.AddSeconds(5) });
        // The changed copy keeps the Id, which is how the message due in five hours is moved to 20
        // seconds instead of being doubled.
        Notifications.Change(late with { Time = now.AddSeconds(20) });
        Notifications.Cancel(gone.Id);
        Restart();

        var shown = new List<Notification>();
        Notifications.Due.Subscribe(message => shown.Add(message));
        Assert.Equal(["care", "late"], Notifications.Pending.Select(message => message.Text));
        phone.Run(10);
        // Compared by value, as the one shown was read back from the file. Ten seconds reach care
        // at 5; fifteen more reach late at 20.
        Assert.Equal([care], shown);
        phone.Run(15);
        Assert.Equal(["care", "late"], shown.Select(message => message.Text));
        Assert.Empty(Notifications.Pending);
    }

    [Fact]
    public void A_file_that_cant_be_read_doesnt_end_the_program()
    {
        Notifications.Schedule(new() { Text = "lost", Time = Notifications.Now.AddHours(1) });
        phone.Run(1);

        // FileShare.None keeps the program from opening the file while it restarts.
        using (new FileStream(Path.Combine(Files.Data, "notifications.json"), FileMode.Open, FileAccess.Read, FileShare.None))
        {
            Restart();
            phone.Run(1);
        }
        Notifications.Schedule(new() { Text = "new", Time = Notifications.Now.AddHours(1) });
        Restart();

        // The message that couldn't be read is given up, but saving works again once the file is
        // free.
        Assert.Equal(["new"], Notifications.Pending.Select(message => message.Text));
    }

    [Fact]
    public void The_desktop_tells_only_who_looks_elsewhere_and_a_click_brings_the_window_forward()
    {
        var opened = new List<string>();
        bool Tell(string title) => DesktopNotices.TryShow(title, "text", () => opened.Add($"{title}, away: {DesktopNotices.IsAway}"));

        Assert.False(Tell("seen"));
        phone.Focus(false);
        Assert.True(Tell("news"));
        phone.Notices.Single().Click();
        Assert.False(Tell("back"));

        // The window is in front before the click's action runs, so IsAway is already false there.
        Assert.Equal(["news, away: False"], opened);
    }

    /// <summary>
    /// The old phone has to go before the new one starts, and the folder is set in between so that
    /// the new one reads the same files.
    /// </summary>
    void Restart()
    {
        phone.Dispose();
        Files.Use(folder);
        phone = Headless.Start();
    }
}
