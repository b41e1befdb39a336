/*
 * Checks announcements on two levels. The first tests feed JSON to the stores of read marks and
 * looked-at groups and compare what they write back. The others run the whole game against a
 * server, open announcement layers with broken or real content, and wait on the phone's clock
 * until a page, a button or an opened address appears.
 */
namespace Client.Tests.Settings;

using System.Numerics;
using Client.Tests.Framework;
using Client.Tests.Net;
using Engine;
using Varnel.Ostrel;
using Varnel.Ostrel.Proto.Announcement;
using Varnel.Ostrel.Settings;
using ViewType = Varnel.Ostrel.Proto.AnnouncementViewType;

public sealed class AnnouncementTests
{
    /// <summary>
    /// A day in milliseconds, 24 * 60 * 60 * 1000, the unit of server time and of the stored
    /// timestamps.
    /// </summary>
    const long Day = 86_400_000;

    [Fact]
    public void A_read_mark_is_kept_until_thirty_days_after_the_end()
    {
        using var online = new Online();
        TimeUtility.UpdateServerTime(40 * Day);
        // Unreadable stored text must give an empty store and not an exception.
        var already = new AnnounceAlready("{broken");
        already.AddAlready("7", 10 * Day);
        // It is day 40, so a mark that ended on day 10 is exactly thirty days old and stays. This
        // one ended a millisecond earlier and must be missing from the JSON.
        already.AddAlready("8", 10 * Day - 1);

        var stored = already.ToJson();

        Assert.Equal("""{"announceAlreadys":[{"announceId":"7","timestamp":864000000}]}""", stored);
        Assert.True(new AnnounceAlready(stored).ContainsAlready("7"));
    }

    [Fact]
    public void A_group_counts_as_seen_until_something_newer_comes()
    {
        var looks = new AnnounceAlreadyTagGroup("""{"list":[{"tagGroup":1,"lastCheckTime":50}]}""");

        // The stored check was at 50. An equal time isn't newer, so nothing is added; 51 is newer,
        // so it isn't covered yet and then replaces the 50 instead of adding a second entry.
        Assert.False(looks.TryAdd(AnnounceTagGroup.Shop, 50));
        Assert.False(looks.ContainsKey(AnnounceTagGroup.Shop, 51));
        Assert.True(looks.TryAdd(AnnounceTagGroup.Shop, 51));
        Assert.Equal("""{"list":[{"tagGroup":1,"lastCheckTime":51}]}""", looks.ToJson());
    }

    [Fact]
    public async Task An_announcement_with_a_broken_page_picture_or_layout_opens_and_closes()
    {
        using var game = await Play.InRoomAsync();
        var missing = game.Server.WebAddress + "/art/missing.png";
        // The failures differ: a page the server lacks, text that is no address, a missing
        // picture, a layout that isn't valid JSON, and one that is valid but has an empty entry.
        AnnouncementDetailReply[] broken =
        [
            new() { ViewType = ViewType.Url, WebUrl = missing },
            new() { ViewType = ViewType.Url, WebUrl = "no address" },
            new() { ViewType = ViewType.Text, BannerUrl = "no address" },
            new() { ViewType = ViewType.Image, ImageUrl = missing, AvatarDetail = new() { UseUserAvatar = { true }, LayoutJson = "[{" } },
            new() { ViewType = ViewType.Image, AvatarDetail = new() { UseUserAvatar = { false }, LayoutJson = "[{}]" } },
        ];

        foreach (var detail in broken)
        {
            var layer = game.Phone.Result(game.App.LayerHandler.OpenAsync<AnnounceLayer>());
            layer.SetupDetail(detail, game.App.UserModel.Fashion.Coordinates, isPopup: true, canSubmit: false, onSubmit: () => { });
            game.Phone.Run(1);
            // A failed page reports itself in its own time, so the test waits for the error before
            // it closes the layer.
            if (detail.ViewType == ViewType.Url) game.Phone.Until(() => game.Phone.Find("pageError") != null);

            game.App.LayerHandler.OnBack();
            // Closing takes time as well. Afterwards no system layer may remain, as it would lie
            // over the next round's announcement.
            game.Phone.Until(() => layer.Live() == null);
            Assert.False(game.App.LayerHandler.HasAnySublayer(LayerType.System));
        }
    }

    [Fact]
    public async Task A_button_with_an_address_opens_it_outside_the_game()
    {
        using var game = await Play.InRoomAsync();
        // A link that reaches onScheme fails the test, because a web address has to go to the
        // device's browser.
        using var handler = new AnnouncementHandler(game.App, onScheme: link => Assert.Fail(link));
        handler.OpenAnnouncementList();
        game.Phone.Until(() => game.App.LayerHandler.Find<AnnounceLayer>() != null);
        game.Phone.Run(1);

        var list = Sight.Of("headLineScroll").Single().Node.Get<ScrollView>()!;
        // Scrolls by 200 at a time until the entry can be touched or the list ends. The clock runs
        // after each step so that the list can settle before it is searched again.
        for (; Survey() == null && list.CanAdvance; game.Phone.Run(0.1)) list.Content.Shift += new Vector2(0, 200);
        game.Phone.Tap(Survey()!.Value);
        game.Phone.Until(() => Sight.Of("submitButton").Any(seen => seen.TouchPoint() != null));
        game.Phone.Run(1);
        game.Phone.Tap(Sight.Of("submitButton").First().TouchPoint()!.Value);

        game.Phone.Until(() => Device.OpenedUrl == $"{game.Server.WebAddress}/pages/survey.txt");

        // Null if the entry isn't in sight or can't be touched where it is, which keeps the
        // scrolling loop going.
        static Vector2? Survey() => Sight.Of("~アンケートにご協力").Select(seen => seen.TouchPoint()).FirstOrDefault();
    }
}
