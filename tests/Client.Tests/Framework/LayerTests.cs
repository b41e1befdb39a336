/*
 * Opens, stacks and closes screens through a LayerHandler with two layers, Front above Back, and
 * watches them frame by frame. Start has to come first in each test: it adds the layers and loads
 * the three page templates. LoggedPage writes what happens to it into a static list, and its
 * static Acts decides how long opening and closing take or whether they fail. Tests then compare
 * that log, the order of the children and the darkness of the curtains.
 */
namespace Client.Tests.Framework;

using System.Numerics;
using Corvel.Layer;
using Engine;
using Varnel.Ostrel;

public class LayerTests
{
    /// <summary>
    /// Both are negative, so the frame counter, which starts at 0, cannot meet them by chance.
    /// </summary>
    const int RightBefore = -1, AsLastAct = -2;

    readonly LayerHandler<LayerType, DayOfWeek> layers;
    /// <summary>
    /// Collects what the loop reports as failed, since errors in a screen's own tasks do not reach
    /// the test directly.
    /// </summary>
    readonly List<Exception> failures = [];
    /// <summary>
    /// Templates filled by Start: a full page, a popup with a curtain and a header that lets the
    /// back key pass. One template can serve several screens at once.
    /// </summary>
    LoggedPage plain = null!, popup = null!, header = null!;

    public LayerTests() => layers = new(new(Screen.Width, Screen.Height));

    Headless Start()
    {
        var phone = Headless.Start();
        var root = new Node("root");
        layers.AddLayer(LayerType.Back, 10, root, safeArea: true);
        layers.AddLayer(LayerType.Front, 20, root, safeArea: false);
        plain = phone.Load<LoggedPage>("<LoggedPage name='page' at='fill'><Group/></LoggedPage>");
        popup = phone.Load<LoggedPage>("<LoggedPage name='popup' at='center 0 0 400 300' curtain='true'><Group/><Image/></LoggedPage>");
        header = phone.Load<LoggedPage>("<LoggedPage name='header' at='top-fill 0 100' ignoreBack='true'><Group/></LoggedPage>");
        // The log and the acts are static and outlive a test, so both are set anew here. By
        // default each act takes one frame.
        LoggedPage.Heard.Clear();
        LoggedPage.Acts = static async (page, _) => await Wait.Frames(1, page.Gone);
        Loop.Failed += failures.Add;
        return phone;
    }

    /// <summary>
    /// Empties the log as it reads it, so each comparison covers just what came since the last one.
    /// </summary>
    static string Heard()
    {
        var heard = string.Join(", ", LoggedPage.Heard);
        LoggedPage.Heard.Clear();
        return heard;
    }

    /// <summary>
    /// Lists the children from back to front, screens by key and others by name. "Monday curtain
    /// Friday" thus means that the curtain lies right below Friday and covers Monday.
    /// </summary>
    string Order(LayerType layer) =>
        string.Join(' ', layers.GetLayer(layer).Parent.Children.Select(child => child.Get<LoggedPage>()?.Key.ToString() ?? child.Name));

    /// <summary>
    /// Adds up the active curtains of both layers, each as its image's alpha times its group's, or
    /// times 1 without a group. One popup gives 0.5 and two give 1.
    /// </summary>
    float Darkness() => ((LayerType[])[LayerType.Back, LayerType.Front])
        .SelectMany(layer => layers.GetLayer(layer).Parent.Children).Where(child => child is { Name: "curtain", Active: true })
        .Sum(curtain => curtain.Get<Image>()!.Color.A * (curtain.Get<Group>()?.Alpha ?? 1));

    /// <summary>
    /// Closing takes ten frames and anything else one, which leaves tests time to act while a popup
    /// is on its way out.
    /// </summary>
    static async Task CloseSlowlyAsync(LoggedPage page, string what)
    {
        for (var frame = 0; frame < (what == "close" ? 10 : 1); frame++) await Wait.Frames(1, page.Gone);
    }

    [Fact]
    public void Screens_open_come_to_the_front_and_close_in_order()
    {
        using var phone = Start();
        var first = layers.Add(LayerType.Back, DayOfWeek.Monday, plain, overlap: false);
        Assert.False(first.Interactable);
        phone.Run(0.1);
        Assert.True(first.Interactable);
        var second = layers.Add(LayerType.Back, DayOfWeek.Tuesday, popup, overlap: false);
        var third = layers.Add(LayerType.Back, DayOfWeek.Friday, popup, overlap: false);
        phone.Run(0.1);
        // Tuesday and Friday open side by side: both openings come before either refresh.
        Assert.Equal("Monday open, Monday refresh, Tuesday open, Friday open, Tuesday refresh, Friday refresh", Heard());
        Assert.Equal("Monday curtain Tuesday curtain Friday", Order(LayerType.Back));

        // The key is open already and overlap is off, so no template is needed: the same screen
        // comes to the front and brings its curtain along.
        Assert.Same(second, layers.Add<LoggedPage>(LayerType.Back, DayOfWeek.Tuesday, null, overlap: false));
        Assert.Equal("Monday curtain Friday curtain Tuesday", Order(LayerType.Back));

        // The second call must do nothing, as the single entry in the log shows. The screen stops
        // existing for the handler at once, while it is still closing.
        second.Close();
        second.Close();
        Assert.False(layers.Exists(LayerType.Back, DayOfWeek.Tuesday));
        phone.Run(0.5);
        Assert.Equal("Tuesday close", Heard());
        Assert.Equal("Monday curtain Friday", Order(LayerType.Back));

        // A forced removal runs from the topmost screen down.
        var all = layers.RemoveAll(LayerType.Back, force: true);
        phone.Run(0.5);
        Assert.True(all.IsCompletedSuccessfully);
        Assert.Equal("Friday force, Monday force", Heard());
        Assert.Equal("", Order(LayerType.Back));
    }

    [Fact]
    public void A_closing_screen_leaves_from_where_it_lay()
    {
        using var phone = Start();
        LoggedPage.Acts = async (page, what) => await Wait.Seconds(what == "close" ? 0.5 : 0, page.Gone);
        var first = layers.Add(LayerType.Back, DayOfWeek.Monday, plain, overlap: false);
        layers.Add(LayerType.Back, DayOfWeek.Tuesday, popup, overlap: false);
        first.Close();
        var third = layers.Add(LayerType.Back, DayOfWeek.Friday, plain, overlap: false);
        // Monday is closing but stays at the bottom where it lay; the new screen does not push it
        // elsewhere.
        Assert.Equal("Monday curtain Tuesday Friday", Order(LayerType.Back));

        third.Close();
        layers.Add(LayerType.Back, DayOfWeek.Sunday, plain, overlap: false);
        // Friday closes from the top, so Sunday comes in below it and is uncovered as Friday
        // leaves.
        Assert.Equal("Monday curtain Tuesday Sunday Friday", Order(LayerType.Back));
        phone.Run(1);
        Assert.Equal("curtain Tuesday Sunday", Order(LayerType.Back));
    }

    /// <summary>
    /// Whether the next popup opens right before one closes, on its way out, as its last act or a moment after it, nothing flashes below
    /// them.
    /// </summary>
    [Theory]
    [InlineData(RightBefore)]
    [InlineData(0)]
    [InlineData(0, false, LayerType.Front)]
    [InlineData(5)]
    [InlineData(5, false, LayerType.Front)]
    [InlineData(AsLastAct)]
    [InlineData(11)]
    [InlineData(13)]
    [InlineData(3, true)]
    public void From_one_popup_to_the_next_all_stays_equally_dark(int framesBetween, bool force = false, LayerType next = LayerType.Back)
    {
        using var phone = Start();
        LoggedPage.Acts = CloseSlowlyAsync;
        void OpenNext() => layers.Add(next, DayOfWeek.Tuesday, popup, overlap: false);
        // The first popup lies on the other layer than the next, so the darkness has to be handed
        // over between layers in both directions.
        var first = layers.Add(next == LayerType.Back ? LayerType.Front : LayerType.Back, DayOfWeek.Monday, popup, overlap: false);
        if (framesBetween == AsLastAct) first.OnCloseAction(OpenNext);
        if (framesBetween == RightBefore) OpenNext();
        first.Close(force);
        var seen = new List<float>();
        // Closing takes ten frames, so 11 and 13 open the next popup when the first has already
        // ended. The dark must outlast that short gap as well, and so it must when a forced close
        // is followed after three frames.
        for (var frame = 0; frame < 30; frame++)
        {
            if (frame == framesBetween) OpenNext();
            phone.Step();
            seen.Add(Darkness());
        }
        Assert.All(seen, dark => Assert.Equal(0.5f, dark, 0.01f));

        // Once the last popup goes with no other to follow, the dark must lift entirely.
        layers.Remove(false, next, DayOfWeek.Tuesday).Forget();
        phone.Run(0.5);
        Assert.Equal(0, Darkness());
    }

    [Fact]
    public void When_two_popups_close_for_a_third_only_that_darkens_the_page()
    {
        using var phone = Start();
        var below = layers.Add(LayerType.Back, DayOfWeek.Monday, popup, overlap: false);
        var above = layers.Add(LayerType.Front, DayOfWeek.Tuesday, popup, overlap: false);
        phone.Run(0.1);
        // The third popup is added before the lower one is closed, so there is one to take over
        // the dark at that moment.
        above.OnCloseAction(() =>
        {
            layers.Add(LayerType.Front, DayOfWeek.Friday, popup, overlap: false);
            below.Close();
        });
        above.Close();
        // While the upper popup is still alive, two curtains count and the sum is 1.
        for (phone.Step(); above.Live() != null; phone.Step()) Assert.Equal(1, Darkness());
        // From the frame in which it is gone, the third popup's curtain stands alone at 0.5,
        // although the lower one may still be closing.
        for (var frame = 0; frame < 30; frame++, phone.Step()) Assert.Equal(0.5f, Darkness());
    }

    [Fact]
    public void After_a_popup_the_page_brightens_smoothly_and_darkens_no_more()
    {
        using var phone = Start();
        layers.Add(LayerType.Front, DayOfWeek.Monday, popup, overlap: false).Close();
        var seen = new List<float>();
        for (var frame = 0; frame < 30; frame++)
        {
            // Another page opens, and all is put into its order again.
            if (frame % 5 == 0) layers.ResetSiblingIndex();
            phone.Step();
            seen.Add(Darkness());
        }
        // Between neighbouring frames the darkness may fall by up to 0.1 but not rise. Sorting the
        // layers every five frames would break this if it started the fade again.
        Assert.All(seen.Zip(seen.Skip(1)), pair => Assert.InRange(pair.First - pair.Second, 0, 0.1));
        Assert.Equal(0, Darkness());
    }

    [Fact]
    public void A_popup_keeps_taps_from_the_page_until_it_has_gone()
    {
        using var phone = Start();
        LoggedPage.Acts = CloseSlowlyAsync;
        layers.Add(LayerType.Back, DayOfWeek.Monday, popup, overlap: false);
        var above = layers.Add(LayerType.Front, DayOfWeek.Tuesday, popup, overlap: false);
        phone.Run(0.1);
        above.Close();
        Heard();
        // The point lies beside both popups. The curtain of the closing one still catches the tap,
        // so nothing more happens and the lower popup hears nothing.
        phone.Tap(new Vector2(20, 20));
        Assert.Equal("Tuesday Curtain", Heard());

        while (above.Live() != null) phone.Step();
        // With the upper popup gone, the same tap reaches the lower curtain and closes that popup.
        phone.Tap(new Vector2(20, 20));
        Assert.Equal("Monday Curtain, Monday close", Heard());
    }

    [Fact]
    public void A_popup_that_closes_itself_as_it_opens_leaves_the_dark_to_the_one_that_is_closing()
    {
        using var phone = Start();
        LoggedPage.Acts = static async (page, what) =>
        {
            // Tuesday would take over the dark from the closing Monday, but asks to be closed
            // within its own opening. After one step the sum must still be 0.5, neither doubled
            // nor dropped.
            if (page.Key == DayOfWeek.Tuesday && what == "open") page.Close();
            await CloseSlowlyAsync(page, what);
        };
        layers.Add(LayerType.Front, DayOfWeek.Monday, popup, overlap: false).Close();
        layers.Add(LayerType.Back, DayOfWeek.Tuesday, popup, overlap: false);
        phone.Step();
        Assert.Equal(0.5f, Darkness());
    }

    [Fact]
    public void The_back_key_finds_the_topmost_screen_that_takes_it_and_a_tap_beside_a_popup_closes_it()
    {
        using var phone = Start();
        Assert.False(layers.OnBack());
        layers.Add(LayerType.Back, DayOfWeek.Monday, plain, overlap: false);
        layers.Add(LayerType.Back, DayOfWeek.Tuesday, popup, overlap: false);
        // The header lies on top but ignores the back key, so the key must go on to the screens
        // below.
        layers.Add(LayerType.Front, DayOfWeek.Friday, header, overlap: false);
        phone.Run(0.1);
        Heard();

        layers.IgnoreBackKey = true;
        // While the key is ignored it still counts as handled, yet no screen hears of it. Taps on
        // the curtain are held back by the same switch.
        Assert.True(layers.OnBack());
        phone.Tap(new Vector2(20, 20));
        Assert.Equal("", Heard());

        layers.IgnoreBackKey = false;
        // This tap lands on the popup itself and does not close it; the next one, beside it, does.
        phone.Tap(new Vector2(375, 667));
        phone.Tap(new Vector2(20, 20));
        phone.Run(0.1);
        Assert.Equal("Tuesday Curtain, Tuesday close", Heard());
        Assert.True(layers.OnBack());
        phone.Run(0.1);
        Assert.Equal("Monday BackKey, Monday close", Heard());
        // The header alone is left, and as it does not take the key, the answer is the same as
        // with no screens.
        Assert.False(layers.OnBack());
    }

    /// <summary>However a screen is closed while it opens, it must go, and take its curtain along.</summary>
    [Theory]
    [InlineData("at once")]
    [InlineData("meanwhile")]
    [InlineData("failing")]
    public void A_screen_closed_while_it_opens_leaves_nothing_behind(string way)
    {
        using var phone = Start();
        LoggedPage.Acts = async (page, what) =>
        {
            // Here the close is asked for inside the opening act; in the other cases it comes 0.1
            // s into an opening of 0.2 s.
            if (way == "at once" && what == "open") page.Close();
            await Wait.Seconds(what == "close" ? 0.5 : 0.2, page.Gone);
            // An error on the way out is reported once but must not keep the screen or its curtain
            // alive.
            if (way == "failing" && what == "close") throw new InvalidOperationException("no way out");
        };
        var closed = 0;
        var page = layers.Add(LayerType.Back, DayOfWeek.Monday, popup, overlap: false);
        // Counts the close actions: one in each case, even where Close is called twice.
        page.OnCloseAction(() => closed++);
        phone.Run(0.1);
        page.Close();
        // By 0.55 s the opening is over, and its end must not make a closing screen interactable
        // again.
        phone.Run(0.45);
        Assert.False(page.Interactable);  // its opening has ended meanwhile
        phone.Run(1);
        Assert.Equal(("", 1), (Order(LayerType.Back), closed));
        Assert.Equal(way == "failing" ? 1 : 0, failures.Count);
        Assert.False(layers.OnBack());
    }

    [Theory]
    [InlineData(0, "open")]
    [InlineData(0.1, "open")]
    [InlineData(0.1, "refresh")]
    public void A_screen_that_fails_to_open_goes_again(double after, string when)
    {
        using var phone = Start();
        LoggedPage.Acts = async (_, what) =>
        {
            if (what != when) return;

            await Wait.Seconds(after);
            throw new InvalidOperationException("no way in");
        };
        // Whether the error comes at once, later or during the refresh, it is reported once and
        // the popup leaves together with its curtain.
        layers.Add(LayerType.Back, DayOfWeek.Monday, popup, overlap: false);
        phone.Run(0.5);
        Assert.Equal("no way in", Assert.Single(failures).Message);
        Assert.Equal("", Order(LayerType.Back));
    }

    [Fact]
    public void Removal_by_key_takes_all_of_the_key_and_waits_only_when_not_forced()
    {
        using var phone = Start();
        // With overlap on, the same key opens a second screen instead of bringing back the first,
        // so the removal has two to take.
        for (var i = 0; i < 2; i++) layers.Add(LayerType.Back, DayOfWeek.Monday, plain, overlap: true);
        layers.Add(LayerType.Back, DayOfWeek.Tuesday, popup, overlap: true);
        phone.Run(0.1);

        var normal = layers.Remove(false, LayerType.Back, DayOfWeek.Monday);
        Assert.False(normal.IsCompleted);
        phone.Run(0.1);
        Assert.True(normal.IsCompletedSuccessfully);
        Assert.Equal("curtain Tuesday", Order(LayerType.Back));
        // A forced removal is complete when the call returns, without a frame passing.
        Assert.True(layers.Remove(true, LayerType.Back, DayOfWeek.Tuesday).IsCompletedSuccessfully);
        Assert.False(layers.HasAnySublayer(LayerType.Back));
    }

    [Fact]
    public void Only_a_screen_that_asks_for_it_hides_texts_right_below_or_on_lower_layers()
    {
        using var phone = Start();
        var hiding = phone.Load<LoggedPage>("<LoggedPage name='hiding' at='fill' notHideNativeText='false'/>");
        var pages = ((LoggedPage[])[hiding, hiding, plain])
            .Select(page => layers.Add(LayerType.Back, DayOfWeek.Monday, page, overlap: true)).ToArray();
        // Places count from the top, which is 0. The lowest page loses its texts because the one
        // right above it asks for that; the middle one keeps them, as a plain page follows it.
        Assert.Equal([(2, true), (1, false), (0, false)], pages.Select(page => page.Place));
        layers.Add(LayerType.Front, DayOfWeek.Friday, plain, overlap: true);
        Assert.False(pages[2].Place.HideText);
        // With a plain page and a hiding one together on Front, the texts below still stay.
        layers.Add(LayerType.Front, DayOfWeek.Friday, hiding, overlap: true);
        Assert.False(pages[2].Place.HideText);
        layers.Remove(true, LayerType.Front, DayOfWeek.Friday).Forget();
        // A hiding page alone on Front hides the texts of all three pages on Back, not just the
        // topmost.
        layers.Add(LayerType.Front, DayOfWeek.Friday, hiding, overlap: true);
        Assert.All(pages, page => Assert.True(page.Place.HideText));
    }

    [Fact]
    public void The_safe_area_keeps_screens_in_and_lets_backgrounds_out()
    {
        using var phone = Start();
        var safe = new SafeAreaHandler(new(100, 200), new(200, 400), new(10, 20, 180, 350));
        // The screen has 2 pixels to a unit, so the gaps of 30 above, 20 below and 10 on each side
        // become 15, 10 and 5.
        Assert.Equal(new SafeAreaSize(Top: 15, Bottom: 10, Rigth: 5, Left: 5), safe.SafeAreaSize);
        // The heights give a scale of 2 and the widths 3; the smaller is used, so 40 pixels become
        // 20.
        Assert.Equal(20, new SafeAreaHandler(new(100, 200), new(300, 400), new(0, 40, 300, 360)).SafeAreaSize.Bottom);

        var screen = new Box("screen") { AnchorMin = default, AnchorMax = default, Grow = new(100, 200) };
        var content = new Box("content", screen) { AnchorMin = default, AnchorMax = new(1) };
        // Takes the borders off the stretched box: 100 - 5 - 5 = 90 and 200 - 15 - 10 = 175.
        safe.Reduction(content);
        Assert.Equal(new(90, 175), content.Rect.Size);
        var half = new Box("half", content) { AnchorMin = default, AnchorMax = new(1), Scale = new(0.5f) };
        // The box is drawn at half size, so it must grow by twice the borders to cover them: 10
        // becomes 20 across and 25 becomes 50 up.
        safe.Expansion(half);
        Assert.Equal(new(90 + 20, 175 + 50), half.Rect.Size);
    }
}
