/*
 * Measures how long a theme known from an earlier visit takes to open, and checks that visits
 * leave no nodes behind. LookAt makes one visit, from the choice in the list to the cover's end
 * and back by the back key. A first round visits all themes untimed; the second is timed, and the
 * node counts around it are compared.
 */
namespace Client.Tests.Shop;

using Client.Tests.Framework;
using Engine;
using Varnel.Ostrel;
using Varnel.Ostrel.Shop;

public sealed class ThemeOpeningTests
{
    /// <summary>The cover's way in and out, and 300 ms between them.</summary>
    const int FadeFrames = 32, LoadingFrames = 18;

    [Fact]
    public async Task Themes_that_were_seen_before_open_quickly_and_leave_nothing_behind()
    {
        using var game = await Play.InRoomAsync();
        game.App.SceneHandler.LoadScene(SceneType.Shop);
        Assert.True(game.Phone.Until(() => ShowsList(game), seconds: 30));
        var themes = Themes(game).Infos.Select(theme => theme.Id).ToList();
        Assert.NotEmpty(themes);
        // This round loads what the themes need, so its frame counts are dropped. The nodes are
        // counted only after it.
        foreach (var id in themes) LookAt(game, id);
        var nodes = CountNodes();

        // All visits each theme once more; 32 to 50 frames are allowed, both ends included.
        Assert.All(themes, id => Assert.InRange(LookAt(game, id), FadeFrames, FadeFrames + LoadingFrames));
        Assert.Equal(nodes, CountNodes());
    }

    /// <summary>Opens the theme and leaves it by the back key.</summary>
    /// <returns>The frames from the choice until the cover has gone.</returns>
    static long LookAt(Play game, string themeId)
    {
        // Lies before the start is noted, so these frames are not counted.
        game.Phone.Run(0.2);
        var begun = Time.Frame;
        var list = Themes(game);
        // Needs a list of at least two themes, as the second choice has to be a different one.
        list.OnSelectTheme(list.Infos.First(theme => theme.Id == themeId));

        // A second finger comes too late.
        list.OnSelectTheme(list.Infos.First(theme => theme.Id != themeId));
        // Right after the choice the cover may not be up yet, so its absence alone proves nothing;
        // the list must be gone too.
        Assert.True(game.Phone.Until(() => !IsCovered(game) && game.App.LayerHandler.Find<LootboxThemeList>() is null, seconds: 30));
        var frames = Time.Frame - begun;

        // One press need not lead all the way back, so it goes on until the list shows, with up to
        // a second for each press and 60 at most.
        for (var presses = 0; presses < 60 && !ShowsList(game); presses++)
        {
            game.Phone.Press("Escape");
            game.Phone.Until(() => ShowsList(game), seconds: 1);
        }

        Assert.True(ShowsList(game));
        return frames;
    }

    static ThemeListUpdateParam Themes(Play game) =>
        game.App.LayerHandler.Find<LootboxThemeList>()!.Node.Below<LootboxThemeListLayout>()[0].Source!;

    static bool IsCovered(Play game) =>
        game.App.LayerHandler.ExistsCurtain() || game.App.LayerHandler.Find<FadeLayer>(LayerType.Front) is not null;

    static bool ShowsList(Play game) => game.App.LayerHandler.Find<LootboxThemeList>() is not null && !IsCovered(game);

    /// <summary>
    /// Distinct keeps a node that is in both lists from being counted twice with its children.
    /// </summary>
    static int CountNodes() => Scenes.Roots.Concat(Scenes.All).Distinct().Sum(Count);

    static int Count(Node node) => 1 + node.Children.Sum(Count);
}
