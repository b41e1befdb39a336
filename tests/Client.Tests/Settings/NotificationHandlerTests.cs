/*
 * Checks when NotificationHandler plans its local reminders and how settings, quiet hours and the
 * window's focus move or replace them. StartAt sets the server clock and creates a handler, tests
 * reserve reminders or change settings, and Pending reads the planned times of one channel back as
 * local times. The planned notifications are static, so they outlive a handler, which the tests of
 * replacement rely on. The last two tests run the whole game for focus and push messages.
 */
namespace Client.Tests.Settings;

using System.Globalization;
using Client.Tests.Net;
using Engine;
using Varnel.Ostrel;
using Varnel.Ostrel.Settings;
using PushType = Varnel.Ostrel.Proto.PushType;

public sealed class NotificationHandlerTests
{
    /// <summary>
    /// The start is later than the end, so the quiet hours run over midnight.
    /// </summary>
    static readonly BlockTimeData Night = new() { StartAtHr = 22, EndAtHr = 7 };

    /// <summary>A local time, counted in "days.hours:minutes" from a midnight that lies ahead.</summary>
    static DateTime At(string time) => new DateTime(2077, 1, 13) + TimeSpan.Parse(time + ":00", CultureInfo.InvariantCulture);

    /// <summary>
    /// Types that aren't named are missing from the dictionary, not false, and the tests expect
    /// them to count as switched off.
    /// </summary>
    static Dictionary<PushType, bool> On(params PushType[] types) => types.ToDictionary(type => type, _ => true);

    static IEnumerable<DateTime> Pending(NotificationHandler.ChannelType channel) => Notifications.Pending
        .Where(message => message.Group == NotificationHandler.GetGroupName(channel)).Select(message => message.Time.ToLocal());

    static NotificationHandler StartAt(string now)
    {
        // The clock has to be set before the handler exists, since a new handler plans its
        // reminders to come back from the current time.
        TimeUtility.UpdateServerTime(TimeUtility.UtcDateTimeToServerTime(At(now).ToUtc()));
        return new();
    }

    /// <summary>
    /// The start hour belongs to the quiet hours and the end hour doesn't: 22:00 moves to 07:00 and
    /// 07:00 stays. Over midnight, 23:30 moves to the next day's 07:00 but 06:00 to the same day's.
    /// Equal hours, as in 0 and 0, block nothing.
    /// </summary>
    [Theory]
    [InlineData(22, 7, "23:30", "1.07:00")]
    [InlineData(22, 7, "22:00", "1.07:00")]
    [InlineData(22, 7, "06:00", "07:00")]
    [InlineData(22, 7, "07:00", "07:00")]
    [InlineData(22, 7, "21:59", "21:59")]
    [InlineData(13, 15, "14:10", "15:00")]
    [InlineData(13, 15, "12:59", "12:59")]
    [InlineData(0, 0, "00:00", "00:00")]
    public void A_time_within_the_quiet_hours_moves_to_their_end(int start, int end, string asked, string delivered) =>
        Assert.Equal(At(delivered), NotificationHandler.GetTimeAfterBlockTime(At(asked), new() { StartAtHr = start, EndAtHr = end }));

    /// <summary>
    /// A start at 06:30 gives 18:30 on the same day, one at 13:00 gives 18:30 on the next. The
    /// second reminder follows at 12:30 two days after the date of the first.
    /// </summary>
    [Theory]
    [InlineData("06:30", "18:30", "2.12:30")]
    [InlineData("13:00", "1.18:30", "3.12:30")]
    public void A_start_replaces_the_reminders_to_come_back(string now, string first, string second)
    {
        using var online = new Online();
        // This handler plans two reminders of its own. They must be gone once the second handler
        // has started, or Pending would hold four.
        using var earlier = StartAt("00:00");
        using var handler = StartAt(now);

        Assert.Equal([At(first), At(second)], Pending(NotificationHandler.ChannelType.Generic));
    }

    [Fact]
    public void One_care_reminder_waits_at_most_and_follows_the_settings()
    {
        const NotificationHandler.ChannelType Care = NotificationHandler.ChannelType.Care;
        using var online = new Online();
        using var handler = StartAt("12:00");

        handler.ReserveCare(At("20:00"));
        // Nothing may be planned before the settings are known.
        Assert.Empty(Pending(Care));

        handler.UpdateSettingCache((Night, On(PushType.Care)));
        handler.ReserveCare(At("20:00"));
        handler.ReserveCare(At("23:00"));
        // The second reservation replaces the first. 23:00 lies within the quiet hours but stays,
        // because BlockTime isn't switched on yet.
        Assert.Equal([At("23:00")], Pending(Care));

        // Switching the quiet hours on must move the reminder that already waits, without a new
        // reservation.
        handler.UpdateSettingCache((Night, On(PushType.Care, PushType.BlockTime)));
        Assert.Equal([At("1.07:00")], Pending(Care));

        // It stays there. A new one needs the switch, and the earlier goes in any case.
        handler.UpdateSettingCache((Night, On()));
        Assert.Equal([At("1.07:00")], Pending(Care));
        handler.ReserveCare(At("20:00"));
        Assert.Empty(Pending(Care));
    }

    [Theory]
    [InlineData(PushType.FruitSharing, NotificationHandler.ChannelType.SharingFruit)]
    [InlineData(PushType.SpecialShopOpening, NotificationHandler.ChannelType.SpecialShopOpening)]
    public void A_reminder_needs_its_own_switch_and_waits_for_the_morning(PushType type, NotificationHandler.ChannelType channel)
    {
        using var online = new Online();
        using var handler = StartAt("12:00");

        handler.UpdateSettingCache((Night, On(type, PushType.BlockTime)));
        // Both kinds are reserved for the same time, but a single switch is on, so the other
        // reservation must leave nothing behind.
        handler.ReserveSharingFruit(At("23:00"));
        handler.ReserveSpecialShopOpening(At("23:00"));

        Assert.Equal([At("1.07:00")], Pending(channel));
        // Looks across the channels, so a reminder planned under the wrong one would be noticed
        // too.
        Assert.Single(Notifications.Pending, message => message.Time.ToLocal() == At("1.07:00"));
    }

    [Fact]
    public async Task Coming_back_to_the_window_replaces_the_reminders_to_come_back()
    {
        using var game = await Play.InRoomAsync();
        var before = Notifications.Pending.Select(message => message.Id).ToList();

        Device.Focused.Raise(default);

        Assert.Equal(2, Pending(NotificationHandler.ChannelType.Generic).Count());
        // Counts by id: two reminders must be new, and with the two expected above no old one can
        // remain beside them.
        Assert.Equal(2, Notifications.Pending.Count(message => !before.Contains(message.Id)));
    }

    [Fact]
    public async Task A_token_is_registered_once_and_pushes_in_a_row_load_the_notices_at_once_and_after_a_minute()
    {
        var calls = new System.Collections.Concurrent.ConcurrentQueue<string>();
        using var game = await Play.InRoomAsync(calls.Enqueue);
        var handler = game.App.Notification!;
        game.Phone.Run(2);
        // The calls made while the game started are dropped, so that the counts and positions
        // below begin with the first token.
        calls.Clear();

        // The empty token must neither be registered nor overwrite the stored one, and the last
        // equals what is stored, so one registration is expected. The three pushes in quick
        // succession may load the notices just once for now.
        foreach (var token in (string[])["device", "", "device"])
        {
            handler.OnTokenReceived(token);
            handler.OnMessageReceived(new Dictionary<string, string> { ["q7type"] = "NOTICE" });
            game.Phone.Until(
                () => game.App.LocalData.GetString(LocalSaveKey.FcmToken) == "device" && !game.App.LayerHandler.AlreadyLoading());
            game.Phone.Run(1);
        }

        Assert.Single(calls, call => call.Contains("RegistPushToken"));
        Assert.Single(calls, call => call.Contains("Notice/GetList"));

        // Moves the clock on by a minute, which makes the held-back load due. It has to be the
        // third call, at index 2, after the registration and the first load.
        TimeUtility.UpdateServerTime(TimeUtility.UtcDateTimeToServerTime(TimeUtility.CurrentUtc.AddMinutes(1)));
        game.Phone.Run(3);
        Assert.Contains("Notice/GetList", calls.ElementAt(2));
    }
}
