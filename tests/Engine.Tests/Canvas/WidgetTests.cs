/*
 * Drives buttons, toggles, sliders, dropdowns and scroll views by simulated touches and wheel
 * turns on a headless phone. Each test starts its own phone, puts widgets on a new canvas at known
 * places, sends input and compares the events heard or the scroll position. Points count from the
 * lower left corner with y going up, so a finger moving up raises a list's Shift.Y, which is 0 at
 * the top of the list. Events sent one by one through Send are followed by a Step or Run where the
 * test needs them handled.
 */
using System.Numerics;
using Engine;
using R3;

namespace Engine.Tests.Canvas;

public class WidgetTests
{
    static Box NewCanvas() => (Box)new Box("canvas").Add<global::Engine.Canvas>().Node;

    /// <summary>
    /// With anchors and pivot at the parent's lower left corner, Shift is the place of the box's
    /// own lower left corner and Grow its size.
    /// </summary>
    static T Put<T>(Node parent, string name, float x, float y, float width, float height) where T : Component, new()
    {
        var box = new Box(name, parent)
        {
            AnchorMin = default,
            AnchorMax = default,
            Pivot = default,
            Shift = new(x, y),
            Grow = new(width, height),
        };
        box.Add<Image>();
        return box.Add<T>();
    }

    /// <summary>
    /// Writes down the calls it gets, so that tests can compare their order too.
    /// </summary>
    sealed class Logged : Widget
    {
        public readonly List<string> Heard = [];
        public override void OnPress(Touch touch) => Heard.Add("press");
        public override void OnRelease(Touch touch) => Heard.Add("release");
        public override void OnExit(Touch touch) => Heard.Add("exit");
        public override void OnClick(Touch touch) => Heard.Add("click");
        public override void OnSelect() => Heard.Add("select");
        public override void OnDeselect() => Heard.Add("deselect");
    }

    [Fact]
    public void A_press_selects_and_ends_in_a_click_only_where_it_began()
    {
        using var phone = Headless.Start();
        var canvas = NewCanvas();
        var widget = Put<Logged>(canvas, "widget", 100, 100, 100, 100);
        phone.Tap("widget");
        Assert.Equal("select, press, release, click", string.Join(", ", widget.Heard));

        widget.Heard.Clear();
        phone.Drag(new(150, 150), new(300, 150));
        // The widget is still selected from the tap, so there is no second "select". It hears the
        // release although the finger is outside, but no click.
        Assert.Equal("press, exit, release", string.Join(", ", widget.Heard));

        widget.Heard.Clear();
        phone.Tap(new Vector2(500, 500));
        Assert.Equal("deselect", string.Join(", ", widget.Heard));

        widget.Heard.Clear();
        phone.Send(WindowEventKind.Press, new(150, 150));
        phone.Step();
        // Switching the node off ends the touch and the selection at once, without another step
        // and without a click.
        widget.Node.Active = false;
        Assert.Equal("select, press, exit, release, deselect", string.Join(", ", widget.Heard));
    }

    [Fact]
    public void What_has_slid_out_of_view_cant_be_tapped_beside_the_picture()
    {
        using var phone = Headless.Start();
        // The widget begins just where the screen ends, so the tap hits its box but lies 50 points
        // outside the screen.
        var widget = Put<Logged>(NewCanvas(), "widget", Screen.Width, 100, 100, 100);
        phone.Tap(new Vector2(Screen.Width + 50, 150));
        Assert.Empty(widget.Heard);
    }

    [Fact]
    public void A_slider_tells_once_that_it_was_released()
    {
        using var phone = Headless.Start();
        var slider = Put<Slider>(NewCanvas(), "slider", 100, 100, 200, 40);
        var released = 0;
        slider.Released.Subscribe(_ => released++);
        phone.Tap("slider");
        Assert.Equal(1, released);

        phone.Drag(new(110, 120), new(250, 120));
        Assert.Equal(2, released);
        // The drag ends 150 points into a slider of 200.
        Assert.Equal(0.75f, slider.Value, 0.001f);

        // Set while the range is still too small for it. The 7 must survive until Max has grown,
        // so the two can be set in either order.
        slider.Value = 7;
        slider.Max = 10;
        Assert.Equal(7, slider.Value);
    }

    [Fact]
    public void Taps_find_the_topmost_and_fall_through_groups_that_take_none()
    {
        using var phone = Headless.Start();
        var low = Put<Button>(NewCanvas(), "low", 0, 0, 300, 300);
        var high = NewCanvas();
        // The higher order puts this canvas above the other, though both buttons cover the same
        // place.
        high.Get<global::Engine.Canvas>()!.Order = 5;
        var top = Put<Button>(high, "top", 0, 0, 300, 300);
        var heard = new List<string>();
        low.Clicked.Subscribe(_ => heard.Add("low"));
        top.Clicked.Subscribe(_ => heard.Add("top"));

        phone.Tap(new Vector2(100, 100));
        top.Interactable = false;  // greyed, it still catches taps
        phone.Tap(new Vector2(100, 100));
        var group = top.Node.Add<Group>();
        // The button no longer catches the tap, which reaches the one below.
        group.TakesHits = false;
        phone.Tap(new Vector2(100, 100));
        group.TakesHits = true;
        // The mask shows only 50 by 50 points at the corner. The tap at 100, 100 is outside it and
        // falls through again, although the group takes hits once more.
        var mask = new Box("mask", high) { AnchorMin = default, AnchorMax = default, Pivot = default, Grow = new(50, 50) };
        mask.Add<Mask>();
        top.Node.SetParent(mask);
        phone.Tap(new Vector2(100, 100));
        Assert.Equal(["top", "low", "low"], heard);
    }

    [Fact]
    public void Of_a_group_one_toggle_stays_on_and_the_old_one_tells_first()
    {
        using var phone = Headless.Start();
        var canvas = NewCanvas();
        var group = canvas.Add<ToggleGroup>();
        var heard = new List<string>();
        var toggles = new[] { "a", "b" }.Select((name, i) =>
        {
            var toggle = Put<Toggle>(canvas, name, 0, i * 100, 90, 90);
            toggle.Group = group;
            toggle.Changed.Subscribe(on => heard.Add($"{name} {on}"));
            return toggle;
        }).ToArray();

        phone.Tap("a");
        phone.Tap("b");
        phone.Tap("b");
        // The third tap, on the toggle that is already on, changes nothing and tells nothing,
        // since the group doesn't allow none.
        Assert.Equal(["a True", "a False", "b True"], heard);
        group.AllowNone = true;
        phone.Tap("b");
        Assert.Equal("b False", heard[^1]);
        // A quiet change raises no event, so the count stays at four.
        toggles[0].Set(true, quiet: true);
        Assert.Equal(4, heard.Count);
    }

    [Fact]
    public void A_dropdown_closes_with_a_choice_or_a_press_elsewhere()
    {
        using var phone = Headless.Start();
        var dropdown = Put<Dropdown>(NewCanvas(), "dropdown", 100, 600, 200, 50);
        dropdown.List = new Box("list", dropdown.Node)
        {
            AnchorMin = default,
            AnchorMax = new(1, 0),
            Pivot = new(0, 1),
            Grow = new(0, 200),
            Active = false,
        };
        dropdown.List.Add<Column>();
        // Serves as the pattern for the entries: it sleeps itself, and the options appear as
        // buttons of their own that can be found by their text.
        dropdown.Item = Put<Button>(dropdown.List, "item", 0, 0, 200, 50);
        dropdown.Item.Node.Add<Label>();
        dropdown.Item.Node.Active = false;
        dropdown.Options = ["one", "two", "three"];
        var chosen = new List<int>();
        dropdown.Changed.Subscribe(chosen.Add);

        phone.Tap("dropdown");
        phone.Tap("three");
        // What is told is the index of the option, counted from 0.
        Assert.Equal([2], chosen);
        Assert.Null(phone.Find("one"));

        phone.Tap("dropdown");
        Assert.NotNull(phone.Find("one"));
        // Closes the list without a choice, so nothing is added to the chosen ones.
        phone.Tap(new Vector2(600, 100));
        Assert.Null(phone.Find("one"));
        Assert.Equal([2], chosen);
    }

    /// <summary>
    /// Makes a view of 400 by 500 whose content hangs from the top and is 100 points high per row.
    /// The number sets only that height: there is one real row, at the top. Twenty rows can scroll
    /// by 2000 − 500 = 1500.
    /// </summary>
    static (ScrollView View, Button Row) NewList(Node canvas, int rows)
    {
        var view = Put<ScrollView>(canvas, "view", 0, 0, 400, 500);
        view.Content =
            new Box("content", view.Node) { AnchorMin = new(0, 1), AnchorMax = new(1, 1), Pivot = new(0, 1), Grow = new(0, rows * 100) };
        var row = new Box("row", view.Content) { AnchorMin = new(0, 1), AnchorMax = new(1, 1), Pivot = new(0, 1), Grow = new(0, 100) };
        row.Add<Image>();
        return (view, row.Add<Button>());
    }

    [Fact]
    public void A_touch_on_a_gliding_list_stops_it_and_presses_nothing()
    {
        using var phone = Headless.Start();
        // The row is stretched over the whole content, so a tap hits it wherever the list has
        // scrolled to.
        var (view, row) = NewList(NewCanvas(), 100);
        ((Box)row.Node).Grow = new(0, 10_000);
        var clicks = 0;
        row.Clicked.Subscribe(_ => clicks++);

        phone.Flick(new(100, 100), new(100, 400));
        var flicked = view.Content.Shift.Y;
        phone.Run(0.1);
        // The list has gone on by itself after the finger let go.
        Assert.True(view.Content.Shift.Y > flicked + 20);
        phone.Tap(new Vector2(100, 300));
        var stopped = view.Content.Shift.Y;
        phone.Run(0.5);
        // The touch that stops the glide isn't a click; the next one, on the resting list, is.
        Assert.Equal((stopped, 0), (view.Content.Shift.Y, clicks));
        Assert.Same(row, Widget.Selected);  // or a dropdown would close, and an edit end

        phone.Tap(new Vector2(100, 300));
        Assert.Equal(1, clicks);

        // One that springs back after the wheel has run into its end isn't gliding.
        view.Normalized = new(0, 1);
        // Two notches up at the top end push the list past it. It then moves fast while springing
        // back, and a tap must still click.
        phone.Wheel(2, new(100, 300));
        phone.Run(0.2);
        Assert.True(view.Velocity.Length() > 100);
        phone.Tap(new Vector2(100, 300));
        Assert.Equal(2, clicks);
    }

    [Fact]
    public void A_list_goes_on_as_fast_as_the_finger_that_lets_go()
    {
        using var phone = Headless.Start();
        var (view, _) = NewList(NewCanvas(), 100);
        phone.Flick(new(100, 100), new(100, 400));
        Assert.InRange(view.Velocity.Y, 0.8f * 4500, 4500);

        // Stops the glide first, so that the slower drag starts from a resting list.
        phone.Tap(new Vector2(100, 100));
        phone.Drag(new(100, 100), new(100, 400), seconds: 0.3);
        var left = view.Content.Shift.Y;
        phone.Run(1);
        // The same distance drawn out over 0.3 seconds leaves hardly any speed: the list may drift
        // by 10 points at most.
        Assert.Equal(left, view.Content.Shift.Y, 10f);
    }

    [Fact]
    public void A_drag_that_begins_slanted_still_scrolls()
    {
        using var phone = Headless.Start();
        var (view, _) = NewList(NewCanvas(), 20);
        phone.Send(WindowEventKind.Press, new(100, 100));
        foreach (var point in new Vector2[] { new(112, 105), new(115, 150), new(115, 250) })
        {
            phone.Send(WindowEventKind.Move, point);
            phone.Step();
        }
        // The first step, 12 to the side and 5 up, doesn't scroll. Counting starts from its end:
        // 250 − 105 = 145.
        Assert.Equal(145, view.Content.Shift.Y, 0.01f);
    }

    /// <summary>
    /// Content of 100 fits into the inner view of 500, so the outer one scrolls; content of 1000
    /// leaves the inner one 500 to go. Of the 150 points dragged, 140 arrive.
    /// </summary>
    [Theory]
    [InlineData(100, 0, 140)]
    [InlineData(1000, 140, 0)]
    public void A_view_within_another_scrolls_only_while_it_has_more_to_show(float length, float within, float around)
    {
        using var phone = Headless.Start();
        var (outer, _) = NewList(NewCanvas(), 20);
        var (inner, _) = NewList(outer.Content, 1);
        inner.Content.Grow = new(0, length);
        // The outer content is 2000 high, so 1500 from its bottom puts the inner view into the top
        // 500, right where the outer view looks.
        inner.Box.Shift = new(0, 1500);

        phone.Drag(new(100, 200), new(100, 350));
        phone.Run(1);
        Assert.Equal((within, around), (MathF.Round(inner.Content.Shift.Y), MathF.Round(outer.Content.Shift.Y)));
        phone.Wheel(-1, new(100, 300));
        phone.Run(1);
        // The notch of the wheel adds 90 to whichever of the two took the drag, and the other
        // stays at 0.
        Assert.Equal(within + around + 90, inner.Content.Shift.Y + outer.Content.Shift.Y, 1f);
        Assert.Equal(within > 0, inner.Content.Shift.Y > 0);
    }

    [Fact]
    public void A_list_takes_the_drag_from_its_rows_and_springs_back_at_its_ends()
    {
        using var phone = Headless.Start();
        var (view, row) = NewList(NewCanvas(), 20);
        var clicks = 0;
        row.Clicked.Subscribe(_ => clicks++);
        phone.Tap("row");
        phone.Drag(new(100, 450), new(100, 350));
        // The one click is from the tap. The drag began on the row too, but the list took it over.
        Assert.Equal(1, clicks);
        Assert.False(view.Dragging);
        phone.Run(1);
        Assert.Equal(0, view.Content.Shift.Y, 2);

        phone.Send(WindowEventKind.Press, new(100, 300));
        phone.Step();
        phone.Send(WindowEventKind.Move, new(100, 200));
        phone.Step();
        // A pull of 100 past the top of a view of 500 shows as 500 × (1 − 1 / (1 + 0.55 × 100 / 500)).
        Assert.Equal(-49.55f, view.Content.Shift.Y, 1);
        Assert.True(view.Dragging);
        phone.Send(WindowEventKind.Release, new(100, 200));
        phone.Run(1);
        Assert.Equal(0, view.Content.Shift.Y, 2);
        // Normalized runs from 1 at the top to 0 at the bottom, where the content has moved by its
        // full 1500.
        Assert.Equal(1, view.Normalized.Y);

        view.Normalized = new(0, 0);
        Assert.Equal(1500, view.Content.Shift.Y, 1);
    }

    [Fact]
    public void A_list_stays_under_a_mouse_that_reports_many_steps_a_frame()
    {
        using var phone = Headless.Start();
        var (view, _) = NewList(NewCanvas(), 20);
        phone.Send(WindowEventKind.Press, new(100, 200));
        phone.Step();
        phone.Send(WindowEventKind.Move, new(100, 240));
        phone.Send(WindowEventKind.Move, new(100, 290));
        // A focus event among the moves must neither end the touch nor lose the steps before it.
        phone.Send(WindowEventKind.Focus, default);
        phone.Send(WindowEventKind.Move, new(100, 330));
        phone.Step();
        Assert.Equal(130, view.Content.Shift.Y, 0.01f);
        // The delta covers the whole frame, 40 + 50 + 40, and not just its last move.
        Assert.Equal(130, Touches.Now[0].Delta.Y);
    }

    [Fact]
    public void Dragging_the_bar_down_scrolls_down_and_stops_at_the_end()
    {
        using var phone = Headless.Start();
        var (view, _) = NewList(NewCanvas(), 20);
        // The sprite is static and shared by all scroll views, so it is put back before the
        // assertion, which might throw.
        var sprite = ScrollView.BarSprite;
        ScrollView.BarSprite = Graphics.Stand.Plain(Color.White);
        var corner = view.Box.Corner(2);

        // Corner 2 is the view's top right. The drag runs down the bar 8 points inside the edge,
        // almost over the view's full height of 500.
        phone.Drag(new(corner.X - 8, corner.Y - 40), new(corner.X - 8, corner.Y - 490));
        phone.Run(1);
        ScrollView.BarSprite = sprite;

        Assert.Equal(1500, view.Content.Shift.Y, 1);
    }

    [Fact]
    public void A_notch_of_the_wheel_drags_ninety_points_and_at_most_forty_past_the_end()
    {
        using var phone = Headless.Start();
        var (view, _) = NewList(NewCanvas(), 20);
        var point = new Vector2(100, 100);
        phone.Wheel(-2, point);
        Assert.True(view.Dragging);
        phone.Run(0.5);
        Assert.False(view.Dragging);
        // Two notches of 90. The wheel counts as a drag at first, which ends by itself.
        Assert.Equal(180, view.Content.Shift.Y, 0);

        var least = 0f;
        view.Moved.Subscribe(_ => least = Math.Min(least, view.Content.Shift.Y));
        phone.Wheel(9, point);
        phone.Run(1);
        // Nine notches would be 810 points, but only 180 are left to the top. The list must
        // visibly run past the end, by 10 to 40 points, before it settles at 0.
        Assert.InRange(least, -40.1f, -10);
        Assert.Equal(0, view.Content.Shift.Y, 2);
    }

    [Fact]
    public void A_swipe_to_the_side_moves_strips_alone()
    {
        using var phone = Headless.Start();
        var (view, _) = NewList(NewCanvas(), 20);
        phone.Wheel(-1, new(100, 100), sideways: true);
        phone.Run(1);
        // An upright list ignores the sideways wheel.
        Assert.Equal(default, view.Content.Shift);

        // The anchors already span the view's width, so Grow adds to it: 400 + 1000 = 1400, which
        // leaves 1000 to scroll sideways.
        view.Content.Grow = new(1000, 500);
        (view.Horizontal, view.Vertical) = (true, false);
        phone.Wheel(-1, new(100, 100), sideways: true);
        phone.Run(1);
        Assert.Equal(-90, view.Content.Shift.X, 0.01f);
    }
}
