/*
 * Covers the tutorial service's popup for level locks, its how-to pages, and the links from the
 * server's guide page to the tips. The first two tests drive TutorialService through taps on a
 * simulated phone and count callbacks; the last only compares texts with the table of tips.
 */
namespace Client.Tests.Tutorial;

using System.Text.RegularExpressions;
using Client.Tests.Net;
using Client.Tests.Shell;
using Engine;
using Varnel.Ostrel;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server;
using Varnel.Ostrel.Tutorial;

public sealed class TutorialServiceTests
{
    [Theory]
    [InlineData("きままにへ", 1)]
    [InlineData("とじる", 0)]
    public void A_level_lock_names_the_level_and_offers_a_visit(string choice, int visits)
    {
        using var screens = new Screens();
        // The popup needs nothing but the layers, so the other dependencies are left null.
        var service = new TutorialService(screens.Layers, null!, null!, null!, null!, null!);
        var started = 0;
        service.SetRandomVisitAction(() => started++);

        service.LimitedByLevelPopup(7);
        screens.Phone.Run(1);
        Assert.Contains(screens.Phone.Texts(), text => text.Contains("Lv7で"));
        screens.Phone.Tap(choice);
        screens.Phone.Run(1);

        Assert.Equal(visits, started);
    }

    [Theory]
    [InlineData(TutorialFlag.Tired, true)]
    [InlineData(TutorialFlag.OpenPotLayout, false)]
    public void A_how_to_page_shows_once_and_the_caller_always_goes_on(TutorialFlag flag, bool hasPage)
    {
        using var online = new Online();
        online.Join();
        // Online brings a player and a phone but is not asked for layers here, so the test makes
        // its own handler.
        var layers = new LayerHandler(new() { Parent = new("layers"), DefaultResolution = new(Screen.Width, Screen.Height) });
        var service = new TutorialService(layers, null!, online.User, null!, null!, null!);
        var closed = 0;

        service.OpenHowto(flag, () => closed++);
        online.Phone.Run(1);
        // A flag without a page calls back within the first second. With a page the count stays 0
        // until the close button is tapped.
        Assert.Equal(hasPage ? 0 : 1, closed);
        if (hasPage) online.Phone.Tap("closeButton");
        online.Phone.Run(1);
        service.OpenHowto(flag, () => closed++);

        // The second call finds the flag completed and calls back at once, with no frame run, so
        // both cases end at 2.
        Assert.Equal(2, closed);
        Assert.True(service.IsCompleted(flag));
    }

    [Fact]
    public void The_guide_to_the_game_links_to_every_tip_that_explains_a_feature()
    {
        var page = File.ReadAllText(Path.Combine(new ServerOptions { Data = "" }.Content, "pages", "howto.txt"));

        // Enum.Parse throws on a name that is no flag, so a misspelt link fails too.
        var links = Regex.Matches(page, @"\(game://tip\?name=(\w+)\)").Select(link => Enum.Parse<TutorialFlag>(link.Groups[1].Value));

        // Both sides are sorted but not made distinct: a tip linked twice fails, as does a link to
        // a tip without steps.
        Assert.Equal(Tip.All.Where(tip => tip.Steps.Length > 0).Select(tip => tip.Flag).Order(), links.Order());
    }
}
