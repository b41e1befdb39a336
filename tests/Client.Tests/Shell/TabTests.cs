/*
 * Tests category tabs and the gesture layer on a headless phone, by showing them, sending touches
 * and reading back what was heard and where things stand. The tab test builds its layer from
 * markup, with Tabs giving it days of the week as categories, and follows the highlight. The
 * gesture test adds its layer through Screens.Layers and writes each event into one list, so that
 * order across the streams counts too.
 */
namespace Client.Tests.Shell;

using System.Numerics;
using Client.Tests.Framework;
using Engine;
using R3;
using Varnel.Ostrel;

public sealed class TabTests : IDisposable
{
    /// <summary>
    /// Made on first use and then kept for the test. The runner makes a new TabTests for each test,
    /// so no two of them share a phone or its failures.
    /// </summary>
    Screens Screens => field ??= new();
    Headless Phone => Screens.Phone;

    public void Dispose() => Screens.Dispose();

    [Fact]
    public void A_tab_is_reported_once_and_each_kind_has_its_highlight()
    {
        var tabs = Phone.Show<Tabs>("""
            <Tabs name="tabs" at="fill"> <ToggleGroup/>
              <day category="Monday" toggle="a"/> <day category="Tuesday" toggle="b"/> <day category="Friday" toggle="c" isMore="true"/>
              <Image name="selectTab" at="left 0 0 10 60" pivot="0.5 0.5" hits="false"/>
              <Image name="selectMoreTab" at="left 0 0 10 60" pivot="0.5 0.5" hits="false"/>
              <Q7Toggle name="a" at="left 100 0 100 60" pivot="0.5 0.5"><Image/></Q7Toggle>
              <Q7Toggle name="b" at="left 250 0 200 60" pivot="0.5 0.5"><Image/></Q7Toggle>
              <Q7Toggle name="c" at="left 500 0 100 60" pivot="0.5 0.5"><Image/></Q7Toggle>
            </Tabs>
            """);
        var heard = new List<DayOfWeek>();
        // Setup selects Monday without reporting it: heard is still empty below, yet the highlight
        // already has tab a's centre (100 + 100 / 2 = 150) and, through autoSize, its width.
        tabs.Setup(DayOfWeek.Monday, heard.Add, autoSize: true, new(new()));
        Phone.Run(0.1);
        Assert.Equal((0, 150f, 100f), (heard.Count, Highlight("selectTab").Shift.X, Highlight("selectTab").Rect.Width));

        Phone.Tap("b");
        Phone.Run(0.3);
        // Tab b starts at 250 and is 200 wide, so its centre is 250 + 200 / 2 = 350.
        Assert.Equal((350f, 200f), (Highlight("selectTab").Shift.X, Highlight("selectTab").Rect.Width));
        tabs.Select(DayOfWeek.Friday);
        // No tab has Sunday, so this neither reports anything nor moves the highlight from Friday.
        tabs.Select(DayOfWeek.Sunday);
        Phone.Run(0.3);
        Assert.Equal([DayOfWeek.Tuesday, DayOfWeek.Friday], heard);
        // Friday is marked isMore, so the other highlight takes over at 500 + 100 / 2 = 550 and
        // the ordinary one can no longer be found on the phone.
        Assert.Null(Phone.Find("selectTab"));
        Assert.Equal(550, Highlight("selectMoreTab").Shift.X);

        // Searches below the tabs' own node and fails on a null when the name is missing.
        Box Highlight(string name) => (Box)tabs.Node.Find(name)!;
    }

    [Fact]
    public void Touches_that_pass_the_screens_move_the_camera_below()
    {
        var layer = Phone.Result(Screens.Layers.AddLayerAsync<GestureLayer>(LayerType.Back, SubLayerType.Gesture));
        var heard = new List<string>();
        layer.OnScreenTapped.Subscribe(_ => heard.Add("tap"));
        // Stands before the recording subscriber on purpose: moves must reach that one although
        // this one throws each time.
        layer.OnTransform.Subscribe(_ => throw new InvalidOperationException("others must hear it all the same"));
        layer.OnTransform.Subscribe(move => heard.Add($"move {Math.Sign(move.X)}"));
        layer.OnTransformCompleted.Subscribe(_ => heard.Add("end"));
        layer.OnPinch.Subscribe(scale => heard.Add($"pinch {scale:0.0}"));
        layer.OnFlicked.Subscribe(_ => heard.Add("flick"));
        Phone.Run(0.1);

        Phone.Tap(new Vector2(300, 300));
        Phone.Drag(new(300, 300), new(500, 300));
        Phone.Wheel(1);
        Phone.Flick(new(300, 300), new(500, 300));
        // A drag reports many moves, so repeats in a row are folded into one. Each "end" is kept,
        // which makes their number part of the test.
        Assert.Equal("tap, move 1, end, end, pinch 1.1, move 1, end, flick",
            string.Join(", ", heard.Where((what, i) => i == 0 || what != heard[i - 1] || what == "end")));
        Assert.False(Screens.Layers.OnBack());
        // The exceptions thrown by the subscriber above must not come out through Loop.Failed
        // either.
        Assert.Empty(Screens.Failures);
    }
}
