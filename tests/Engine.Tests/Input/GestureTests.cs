/*
 * Sends touches, wheel turns and focus changes to a headless phone and checks what tap, flick and
 * transform gestures report. Each test starts the phone first and then builds its scene with
 * NewArea, whose list collects events in the order they are heard. The tests add buttons, covers
 * or a camera to that scene as they need them.
 */
using System.Numerics;
using Engine;
using R3;

namespace Engine.Tests.Input;

public class GestureTests
{
    static (Box Area, List<string> Heard) NewArea()
    {
        var canvas = new Box("canvas").Add<global::Engine.Canvas>().Node;
        var area = new Box("area", canvas) { Grow = new(700, 1200) };
        area.Add<Image>();
        var heard = new List<string>();
        area.Add<TapGesture>().Ended.Subscribe(_ => heard.Add("tap"));
        var flick = area.Add<FlickGesture>();
        // Drops the vertical part, so a flick by 200,40 is heard as "flick 200,0".
        flick.HorizontalOnly = true;
        flick.Ended.Subscribe(_ => heard.Add($"flick {flick.Flick.X:0},{flick.Flick.Y:0}"));
        return (area, heard);
    }

    [Fact]
    public void Gestures_watch_touches_that_others_handle()
    {
        using var phone = Headless.Start();
        var (area, heard) = NewArea();
        var button = new Box("button", area) { Grow = new(200, 100) }.Add<Image>().Node.Add<Button>();
        button.Clicked.Subscribe(_ => heard.Add("click"));
        phone.Tap("button");
        phone.Flick(new(300, 600), new(500, 640));
        // The same way as the flick but dragged, and it must add nothing to the list.
        phone.Drag(new(300, 600), new(500, 640));
        var over = new Box("over", new Box("second").Add<global::Engine.Canvas>().Node) { Grow = new(750, 1334) }.Add<Image>();
        // The higher order puts this canvas on top, so the next tap lands on its image and the
        // area hears no second "tap".
        over.Node.Parent!.Get<global::Engine.Canvas>()!.Order = 1;
        phone.Tap(new Vector2(300, 600));
        Assert.Equal(["tap", "click", "flick 200,0"], heard);
    }

    [Fact]
    public void A_finger_lets_go_when_the_window_loses_the_focus()
    {
        using var phone = Headless.Start();
        var (area, heard) = NewArea();
        var transform = area.Add<TransformGesture>();
        transform.Changed.Subscribe(_ => heard.Add("move"));
        transform.Ended.Subscribe(_ => heard.Add("end"));
        var button = new Box("button", area) { Grow = new(200, 100) }.Add<Image>().Node.Add<Button>();
        button.Clicked.Subscribe(_ => heard.Add("click"));

        phone.Send(WindowEventKind.Press, new(300, 600));
        phone.Send(WindowEventKind.Move, new(400, 600));
        phone.Run(1);
        phone.Focus(false);
        // The finger was let go with the focus, so this move must not add a second "move".
        phone.Send(WindowEventKind.Move, new(500, 600));
        phone.Step();
        Assert.Equal(["move", "end"], heard);

        phone.Focus(true);
        phone.Send(WindowEventKind.Press, phone.Find("button")!.Value.Center);
        phone.Run(1);
        phone.Focus(false);
        // A press cut short before it moved gives neither a click nor another "end".
        Assert.Equal(["move", "end"], heard);
    }

    [Fact]
    public void A_room_follows_the_finger_exactly_in_steps_worth_taking()
    {
        using var phone = Headless.Start();
        var (area, _) = NewArea();
        var camera = new Node("camera").Add<Camera>();
        camera.Size = 5;
        var transform = area.Add<TransformGesture>();
        transform.Space = camera;
        var way = Vector2.Zero;
        var least = float.MaxValue;
        transform.Changed.Subscribe(_ =>
        {
            way += transform.Delta;
            // Changes without a sideways move are left out, as they would make the least step 0.
            if (transform.Delta.X != 0) least = Math.Min(least, Math.Abs(transform.Delta.X));
        });
        phone.Drag(new(300, 600), new(400, 600), seconds: 4);
        // Ten units high on 1334 points.
        Assert.Equal(100 * 10f / 1334, way.X, 0.021f);
        Assert.InRange(least, 0.021f, 1);

        var scale = 1f;
        transform.Changed.Subscribe(_ => scale *= transform.Scale);
        phone.Wheel(1, new(300, 600));
        phone.Wheel(-1, new(300, 600));
        // Each change reports a factor, so a notch in and a notch back multiply to 1.
        Assert.Equal(1, scale, 3);

        // A touchpad's small steps make one notch.
        for (var i = 0; i < 6; i++) phone.Wheel(0.25f, new(300, 600));
        Assert.Equal(1.1f, scale, 3);
    }

    [Fact]
    public void A_turn_of_the_wheel_doesnt_end_a_drag()
    {
        using var phone = Headless.Start();
        var (area, _) = NewArea();
        var transform = area.Add<TransformGesture>();
        var way = 0f;
        transform.Changed.Where(_ => transform.Touches == 1).Subscribe(_ => way += transform.Delta.X);
        phone.Send(WindowEventKind.Press, new(200, 600));
        foreach (var x in (float[])[300, 400])
        {
            phone.Send(WindowEventKind.Move, new(x, 600));
            phone.Wheel(1, new(x, 600));
        }

        // The finger goes 200 points, from 200 to 400, which is 2 units here. Had the wheel ended
        // the drag, the second move would be missing.
        Assert.Equal(2, way, 3);
    }
}
