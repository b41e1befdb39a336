/*
 * Checks how AwayNews turns messages that arrive while the game lacks focus into desktop notices.
 * It is one story in time order: messages are added, the clock runs until they are told, and the
 * newest notice is compared, so later steps build on the notices of earlier ones.
 */
namespace Client.Tests.Settings;

using Engine;
using Varnel.Ostrel.Proto.Platform;
using Varnel.Ostrel.Settings;

public sealed class AwayNewsTests
{
    [Fact]
    public void A_player_who_looks_elsewhere_is_told_once_of_what_comes_together_and_a_click_leads_there()
    {
        using var phone = Headless.Start();
        var followed = new List<string>();
        using var news = new AwayNews("game", followed.Add);

        // Arrives while the game still has focus, so "one" must not turn up in the notice below.
        Add("ギフト", "one", "box");
        phone.Focus(focused: false);
        phone.Run(1);
        Add("ギフト", "two", "box");
        phone.Run(1);
        Add("ギフト", "three", "box");
        // The repeat must not add a line. "two" came a second earlier and still shares the notice,
        // under the title they have in common.
        Add("ギフト", "three", "box");
        phone.Run(5);
        Assert.Equal(("ギフト", "two\nthree"), Told());
        // With six different titles the notice takes the name "game". It shows the last three
        // texts and counts the other 6 - 3 = 3 in its closing line.
        for (var number = 1; number <= 6; number++) Add($"title {number}", $"text {number}", $"link {number}");
        phone.Run(5);
        Assert.Equal(("game", "text 4\ntext 5\ntext 6\nほか3件のお知らせ"), Told());
        Assert.Equal(2, phone.Notices.Count);

        // The badges tell it to a player who is back before the desktop could.
        Add("ギフト", "four", "box");
        // The click must pass on the first notice's link and also end the absence, so that the
        // waiting "four" makes no third notice.
        phone.Notices[0].Click();
        phone.Run(5);
        Assert.Equal(2, phone.Notices.Count);
        Assert.Equal(["box"], followed);

        void Add(string title, string text, string link) => news.Add(new Dictionary<string, string>
        {
            [PushTerms.Title] = title,
            [PushTerms.Text] = text,
            [PushTerms.Link] = link,
        });

        (string, string) Told() => (phone.Notices[^1].Title, phone.Notices[^1].Text);
    }
}
