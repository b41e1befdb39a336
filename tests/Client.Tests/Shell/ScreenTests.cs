/*
 * Exercises the LayerHandler and the screens it opens on a headless phone, without the rest of the
 * game. Time passes only while the phone runs, so a short run stops in the middle of an opening or
 * closing, where the tests then act again. Most tests use the layers of Screens, which is made on
 * first use and disposed after each test; those about the button popup and the box size build
 * their own stack or nodes on the same phone.
 */
namespace Client.Tests.Shell;

using System.Numerics;
using Client.Tests.Framework;
using Engine;
using R3;
using Varnel.Ostrel;
using Varnel.Ostrel.Friends;

public sealed class ScreenTests : IDisposable
{
    Screens Screens => field ??= new();
    Headless Phone => Screens.Phone;
    LayerHandler Layers => Screens.Layers;

    public void Dispose() => Screens.Dispose();

    [Fact]
    public void The_connecting_indicator_keeps_fingers_off_as_long_as_anyone_refers_to_it()
    {
        var below = new Box("below") { AnchorMin = default, AnchorMax = Vector2.One };
        below.Add<Canvas>();
        below.Add<Image>();
        var taps = 0;
        below.Add<Button>().Clicked.Subscribe(_ => taps++);

        // Opened twice and closed once, so one reference is left and the tap must not get through
        // to the button below.
        Phone.Finish(Task.WhenAll(Layers.OpenLoadingAsync(), Layers.OpenLoadingAsync()));
        Layers.CloseLoading();
        Phone.Run(0.1);
        Phone.Tap(new Vector2(100, 100));
        Assert.True(Layers.AlreadyLoading());
        Assert.Equal(0, taps);

        // This gives up the last reference, but the next line takes a new one before a frame has
        // passed.
        Layers.CloseLoading();
        Phone.Finish(Layers.OpenLoadingAsync());  // in time to keep it open
        Phone.Run(0.1);
        Assert.True(Layers.AlreadyLoading());

        Layers.ClearLoading();
        Phone.Finish(Layers.OpenLoadingAsync());  // while the last one still closes
        Phone.Run(0.1);
        Assert.True(Layers.AlreadyLoading());

        // Now that nobody refers to the indicator, the same tap that was swallowed above reaches
        // the button, and taps goes from 0 to 1.
        Layers.CloseLoading();
        Layers.CloseLoading();
        Phone.Run(0.1);
        Phone.Tap(new Vector2(100, 100));
        Assert.Equal(1, taps);
    }

    /// <summary>It would still darken a corner of the page when the cover lifts.</summary>
    [Fact]
    public void A_popup_that_closes_behind_a_cover_takes_its_dark_along()
    {
        var popup = Phone.Result(Layers.AddPopupLayer(LayerType.Front));
        var cover = Phone.Result(Layers.OpenAsync<FadeLayer>(LayerType.Front));
        Phone.Finish(cover.FadeIn(0.3));
        // The dark is an image of the layer's canvas and not of the popup, so it could outlive it.
        // It is checked to be coloured first, as the last assertion would otherwise prove nothing.
        var curtain = Layers.GetLayerCanvasTransform(LayerType.Front)!.Find("curtain")!.Get<Image>()!;
        Assert.NotEqual(Color.None, curtain.Color);

        popup.Close(force: true);
        // No frame runs in between: a forced close has to clear the dark at once.
        Assert.Equal(Color.None, curtain.Color);
    }

    /// <summary>What each popup does about its buttons, the back key and a tap beside it.</summary>
    [Theory]
    [InlineData("notify", "okButton", "true")]
    [InlineData("notify", "closeButton", "false")]
    [InlineData("notify", "back", "")]
    [InlineData("notify", "beside", "")]
    [InlineData("only", "closeButton", "confirm")]
    [InlineData("only", "back", "confirm")]
    [InlineData("only", "beside", "confirm")]
    [InlineData("select", "yesButton", "true")]
    [InlineData("select", "noButton", "false")]
    [InlineData("select", "back", "")]
    [InlineData("simple", "okButton", "confirm")]
    [InlineData("simple", "back", "")]
    [InlineData("failing", "okButton", "true")]
    public void A_popup_reports_once_and_closes(string kind, string act, string expected)
    {
        // An empty expectation means that the act is ignored: for "notify" and "back" nothing is
        // heard and the popup is still there at the end. Otherwise it must have closed.
        var heard = new List<string>();
        var popup = Phone.Result(Layers.AddPopupLayer());
        if (kind == "notify") popup.SetupNotify("Title", "Body", yes => heard.Add(yes ? "true" : "false"));
        if (kind == "only") popup.SetupNotifyOnly("Body", () => heard.Add("confirm"));
        if (kind == "select") popup.SetupSelect("Title", "Yes", "No", yes => heard.Add(yes ? "true" : "false"));
        if (kind == "simple") popup.SetupSimple("Body", "", () => heard.Add("confirm"));
        // The callback notes the answer and then throws; the popup has to close all the same.
        if (kind == "failing") popup.SetupNotify("Body", yes =>
        {
            heard.Add("true");
            throw new InvalidOperationException("the popup must not stay over everything");
        });

        Act();  // too early: it still opens
        Assert.Empty(heard);
        Phone.Run(0.5);
        Act();
        // Repeated before a frame has passed, like a double tap. The answer must come once, "true"
        // and not "true true".
        Act();
        Phone.Run(0.5);
        Assert.Equal(expected, string.Join(' ', heard));
        Assert.Equal(expected == "", Layers.Exists(LayerType.System, SubLayerType.Popup));

        void Act()
        {
            if (act == "back") Layers.OnBack();
            else if (act == "beside") Phone.Tap(new Vector2(20, 20));
            else if (Phone.Find(act) is { } button) Phone.Tap(button.Center);
        }
    }

    [Fact]
    public void Two_errors_at_once_are_read_one_after_the_other()
    {
        var heard = new List<string>();
        // The second popup lies over the first and both have a closeButton, so the first tap
        // reaches "second" and the order heard is the reverse of the order opened.
        foreach (var text in (string[])["first", "second"])
            Phone.Result(Layers.AddPopupLayer()).SetupNotifyOnly(text, () => heard.Add(text));
        Phone.Run(0.5);
        Phone.Tap("closeButton");
        Phone.Run(0.5);
        Phone.Tap("closeButton");
        Phone.Run(0.5);
        Assert.Equal(["second", "first"], heard);
        Assert.False(Layers.HasAnySublayer(LayerType.System));
    }

    /// <summary>The sheet slides in for 0.2 s.</summary>
    [Theory]
    [InlineData(0.05, false)]
    [InlineData(0.05, true)]
    [InlineData(0.4, false)]
    [InlineData(0.4, true)]
    public void A_sheet_closed_at_any_time_goes_at_once_when_forced_else_sliding(double after, bool force)
    {
        var sheet = Phone.Result(Layers.AddLayerAsync<DropDownMenuLayer>(LayerType.Middle, SubLayerType.DropDownMenuLayer));
        sheet.Setup(0, [new(0, "One")], null);
        // 0.05 s is in the middle of the slide in, 0.4 s is well after it.
        Phone.Run(after);
        var closed = sheet.CloseWait(force);
        // A plain close on top of the running one must neither break it nor finish the wait early.
        sheet.Close();
        // Enough for a forced close but too short for the slide out, so at this point the task is
        // done exactly when force was set.
        Phone.Run(0.06);
        Assert.Equal(force, closed.IsCompleted);
        Phone.Run(0.5);
        Assert.True(closed.IsCompletedSuccessfully);
        Assert.Null(sheet.Live());
        Assert.Null(Phone.Find("curtain"));
        Assert.Empty(Screens.Failures);
    }

    [Fact]
    public void A_screen_sent_away_and_called_back_ends_where_it_stood()
    {
        var sheet = Phone.Result(Layers.AddLayerAsync<DropDownMenuLayer>(LayerType.Middle, SubLayerType.DropDownMenuLayer));
        Phone.Run(0.5);
        var rest = sheet.Box.Shift;
        // Turned round before a frame has passed: the way back must lead to the resting place and
        // not to wherever the sheet was caught.
        sheet.Show(false);
        sheet.Show(true);
        Phone.Run(0.5);
        Assert.Equal(rest, sheet.Box.Shift);

        sheet.Show(false);
        Phone.Run(0.5);
        Assert.True(sheet.Box.Corner(1).Y <= 0);
        // Stops whatever still moves the sheet, so that the next tween is the only one and is then
        // killed itself. Its end will never be reported, and WaitTransition must finish
        // nevertheless.
        Tween.Kill(sheet.Box);
        sheet.Show(true);
        Tween.Kill(sheet.Box);  // someone else moves it: whoever waits must go on
        Phone.Finish(sheet.WaitTransition());
    }

    [Fact]
    public void Of_the_templates_the_oldest_makes_room()
    {
        // Room for two of the known keys 1 to 4. Adding 1 again makes it the newest, so 3 pushes
        // out 2 and not 1; 9 is not a known key and is not kept. That leaves 1 and 3.
        var cache = new Repository<int, string>([1, 2, 3, 4], cacheLimit: 2);
        foreach (var key in (int[])[1, 2, 1, 3, 9]) cache.Add(key, $"{key}");
        Assert.Equal([1, 3], new[] { 1, 2, 3, 4, 9 }.Where(key => cache.TryGet(key, out _)));
        // ContainsKey tells which keys are known, not what is cached: 4 was never added.
        Assert.True(cache.ContainsKey(4) && !cache.ContainsKey(9));

        // None has no resource path, so the task fails. Until only waits for its end and leaves
        // the exception to be looked at.
        var missing = Layers.AddLayerAsync<EmptyLayer>(LayerType.Back, SubLayerType.None);
        Phone.Until(() => missing.IsCompleted);
        Assert.IsType<ArgumentException>(missing.Exception?.InnerException);
    }

    [Fact]
    public void A_popup_of_many_buttons_tells_the_name_of_the_pressed_one()
    {
        const string template = """
            <MultiButtonPopupLayer name="p" at="fill" buttons="draft_button"> <Group/>
              <Q7Button name="draft_button" at="center 0 0 100 100"><Image/></Q7Button>
              <Q7Button name="closeButton" at="center 200 0 100 100"><Image/></Q7Button>
            </MultiButtonPopupLayer>
            """;
        // A stack of its own, since the popup comes from the text above and not from a resource
        // path.
        var stack = new Corvel.Layer.LayerHandler<LayerType, SubLayerType>(new(Screen.Width, Screen.Height));
        Phone.Step();
        stack.AddLayer(LayerType.Back, 10, new Node("root"), safeArea: false);
        var popup =
            stack.Add(LayerType.Back, SubLayerType.DressupNoCoordError, Phone.Load<MultiButtonPopupLayer>(template), overlap: false);
        var heard = new List<string>();
        // With ignoreBack the call of OnBack below is not reported, and without selectToClose the
        // popup outlives the first button, so that the second can still be tapped. That one is
        // heard as "close" and not by its node name.
        popup.Setup(ignoreBack: true, ignoreCurtainBack: false, selectToClose: false, heard.Add, () => heard.Add("back"));
        Phone.Run(0.5);
        Phone.Tap("draft_button");
        stack.OnBack();
        Phone.Run(0.5);
        Phone.Tap("closeButton");
        Phone.Run(0.5);
        Assert.Equal(["draft_button", "close"], heard);
        Assert.Null(popup.Live());
    }

    [Fact]
    public void A_box_takes_over_the_size_of_another_as_long_as_that_exists()
    {
        var root = Phone.Show<Canvas>("""
            <Canvas name="c" at="fill"> <Node name="a" at="left 0 0 100 40"/> <Node name="b" at="left 0 0 10 10">
              <SizeFollower followType="X" target="a"/></Node> </Canvas>
            """).Node;
        Box a = (Box)root.Find("a")!, b = (Box)root.Find("b")!;
        Phone.Run(0.1);
        // Only X is followed: the width of 100 comes from a, the height of 10 stays that of b.
        Assert.Equal(new(100, 10), b.Rect.Size);
        a.Grow = new(180, 60);
        Phone.Run(0.1);
        a.Destroy();
        Phone.Run(0.1);
        // The width a had last, 180, remains after a is destroyed; b does not fall back to its own
        // 10.
        Assert.Equal(new(180, 10), b.Rect.Size);
    }
}
