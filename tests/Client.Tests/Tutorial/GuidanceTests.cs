/*
 * Plays the tutorial's guidance on a simulated phone: typed pages with pictures, quest messages,
 * arrows and the focus layer. Tests start something asynchronous, run the phone for a while so
 * that it can get on, tap, and then look at the open layers. Time moves only where a test runs the
 * phone, so the lengths of the runs decide what state a tap meets.
 */
namespace Client.Tests.Tutorial;

using System.Numerics;
using Client.Tests.Shell;
using Engine;
using R3;
using Varnel.Ostrel;
using Varnel.Ostrel.Tutorial;

public sealed class GuidanceTests
{
    static readonly Vector2 Anywhere = new(375, 1000);

    /// <summary>
    /// The second of frames after the tap lets layers close and the next page be typed.
    /// </summary>
    static void TapOn(Screens screens)
    {
        screens.Phone.Tap(Anywhere);
        screens.Phone.Run(1);
    }

    static string Page(Screens screens) => screens.Layers.Find<TutorialMessagePopup>()!.Node.Search("messageText")!.Get<Label>()!.Text;

    /// <summary>
    /// Gives null when no picture layer is open, which the test of an owner who has left relies on.
    /// </summary>
    static string? Tip(Screens screens) => screens.Layers.Find<TipsLayer>()?.Node.Search("image")!.Get<Image>()!.Sprite?.Name;

    [Fact]
    public void A_tap_completes_a_page_that_is_being_typed_and_the_next_one_turns_it()
    {
        using var screens = new Screens();
        // Sixty more letters keep the page from being finished after half a second, so the first
        // tap meets it half typed.
        var rest = new string('ん', 60);
        using var narrator = new Narrator(screens.Layers);
        var told = narrator.TellAsync("あ<b>い</b>" + rest, "おわり");
        screens.Phone.Run(0.5);
        var whole = "あ<color=stressed><b>い</b></color>" + rest;
        Assert.StartsWith("あ<color=stressed><b>い</b></color>ん", Page(screens));
        Assert.NotEqual(whole, Page(screens));

        // No frame runs between this tap and the check, so the tap itself must bring the whole
        // text.
        screens.Phone.Tap(Anywhere);
        Assert.Equal(whole, Page(screens));
        screens.Phone.Run(0.5);
        // Back counts as handled while a page is open, yet the tap after it is still what brings
        // the second page.
        Assert.True(screens.Layers.OnBack());
        TapOn(screens);
        Assert.Equal("おわり", Page(screens));
        Assert.False(told.IsCompleted);
        TapOn(screens);
        Assert.True(told.IsCompleted);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Pages_follow_each_other_with_their_pictures_unless_the_owner_has_left(bool leaves)
    {
        using var screens = new Screens();
        using var narrator = new Narrator(screens.Layers);
        // The local function runs up to its first unfinished await right here, so the first
        // picture and page are asked for before the phone runs.
        var told = TellAsync();
        screens.Phone.Run(1);
        Assert.Equal("Tips/tips_wish_01", Tip(screens));

        if (leaves) narrator.Dispose();
        TapOn(screens);
        // Once the narrator is disposed, the tap closes the first page and nothing follows. The
        // task then never completes successfully, so the second picture isn't created.
        Assert.Equal(leaves ? null : "Tips/tips_wish_02", Tip(screens));
        TapOn(screens);
        Assert.Equal(!leaves, told.IsCompletedSuccessfully);
        Assert.False(screens.Layers.HasAnySublayer(LayerType.Front));

        async Task TellAsync()
        {
            narrator.Tips.Create(TutorialTipsType.Wish1);
            await narrator.TellAsync("いち");
            narrator.Tips.Create(TutorialTipsType.Wish2);
            await narrator.TellAsync("に");
        }
    }

    [Theory]
    [InlineData("", "", 0)]
    [InlineData("", "http://127.0.0.1/tip.png", 1)]
    [InlineData("いち", "http://127.0.0.1/tip.png", 1)]
    public void A_quests_picture_goes_with_its_text_or_else_by_a_tap(string text, string url, int taps)
    {
        using var screens = new Screens();
        new QuestMessageProcess(screens.Layers, text, url).Start();
        // With neither text nor picture nothing is open after this second. A picture alone takes
        // one tap, and text with a picture takes one as well, not two, because both leave
        // together.
        screens.Phone.Run(1);

        for (var i = 0; i < taps; i++)
        {
            Assert.True(screens.Layers.HasAnySublayer(LayerType.Front));
            TapOn(screens);
        }
        Assert.False(screens.Layers.HasAnySublayer(LayerType.Front));
    }

    [Fact]
    public void An_arrow_replaces_the_last_one_and_can_be_closed_even_while_it_loads()
    {
        using var screens = new Screens();
        new Node("camera").Add<Camera>().Size = 6.67f;
        var arrows = new ArrowCreator(screens.Layers);

        arrows.Set(new(100, 100, 0), 75);
        // No frame has run since the first arrow was asked for, so this call replaces one that may
        // still be loading.
        arrows.SetForWorld(new(2, -3));
        screens.Phone.Run(1);
        Assert.False(screens.Layers.HasAnySublayer(LayerType.Middle));
        var place = screens.Layers.Find<TutorialArrowLayer>(LayerType.Back)!.Node.WorldPosition;
        // The expected place fits 100 points to a unit around a centre of (375, 667): 375 + 2 ×
        // 100 = 575 and 667 − 3 × 100 = 367.
        Assert.InRange(Vector3.Distance(new(575, 367, 0), place), 0, 1);

        arrows.SetLeft(new(100, 100, 0), 75);
        // Closing comes before a frame has run, and the arrow must not turn up afterwards.
        arrows.Close();
        screens.Phone.Run(1);
        Assert.Null(screens.Phone.Find("arrow"));
    }

    [Fact]
    public async Task Only_what_is_in_focus_can_be_tapped()
    {
        using var screens = new Screens();
        var tapped = new List<float>();
        // Each button reports its own x when clicked, so the list tells which of them was reached.
        // ToArray builds them once; a lazy sequence would make new ones at each pass.
        var buttons = new[] { -200f, 200f }.Select(x =>
        {
            var button = new Box("button", screens.Layers.GetLayerCanvasTransform(LayerType.Back)) { Shift = new(x, 0), Grow = new(100) };
            button.Add<Image>();
            button.Add<Button>().Clicked.Subscribe(_ => tapped.Add(x));
            return button;
        }).ToArray();
        var opening = screens.Layers.OpenAsync<TutorialFocusLayer>();
        // The frames must run before the await below, since nothing moves the opening on while the
        // test waits.
        screens.Phone.Run(0.2);

        (await opening).SetFocus(buttons[1], Vector2.Zero, new(100));
        screens.Phone.Run(1);
        foreach (var button in buttons) screens.Phone.Tap(Screen.PointOf(null, button.WorldPosition));

        Assert.Equal([200f], tapped);
    }
}
