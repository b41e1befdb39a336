/*
 * Checks that keys can do what a finger does: move a frame between buttons and press the framed
 * one. NewButton makes each button write its name to a shared list, so the list's order shows
 * which button had the frame at each press.
 */
using System.Numerics;
using R3;

namespace Engine.Tests.Input;

public class KeyFocusTests
{
    readonly List<string> pressed = [];

    Button NewButton(Node parent, string name, Vector2 place, Vector2 size)
    {
        var box = new Box(name, parent) { Shift = place, Grow = size };
        box.Add<Image>().Hits = true;
        var button = box.Add<Button>();
        button.Clicked.Subscribe(_ => pressed.Add(name)).AddTo(button);
        return button;
    }

    [Fact]
    public void Keys_move_a_frame_over_what_a_finger_reaches_and_press_it()
    {
        using var phone = Headless.Start();
        KeyFocus.FrameSprite = Graphics.Stand.Plain(Color.White);
        var canvas = new Box("canvas").Add<global::Engine.Canvas>().Node;
        NewButton(canvas, "no", new(-100, 0), new(150, 80));
        NewButton(canvas, "yes", new(100, 0), new(150, 80));
        NewButton(canvas, "below", new(100, -200), new(150, 80));

        // Nothing is framed yet and there are several buttons, so Enter has nothing to press.
        phone.Press("Enter");
        Assert.Empty(pressed);

        // Tab frames "no", Right leads to "yes", Down to "below", then Up and Left go back over
        // "yes" to "no".
        foreach (var key in new[] { "Tab", "Enter", "Right", "Space", "Down", "Enter", "Up", "Left", "Enter" }) phone.Press(key);
        Assert.Equal(["no", "yes", "below", "no"], pressed);

        // What comes over the buttons takes the keys with it, and a touch takes the frame away.
        var popup = new Box("popup", canvas) { Grow = new(Screen.Width, Screen.Height) };
        popup.Add<Image>().Hits = true;
        var ok = NewButton(popup, "ok", default, new(150, 80));
        ok.TakesEnter = true;
        phone.Step();
        // TakesEnter lets this Enter press "ok" without a frame; the one after Tab presses it
        // through the frame.
        phone.Press("Enter");
        phone.Press("Tab");
        phone.Press("Enter");
        phone.Tap(new Vector2(20, 20));
        Assert.Equal(["ok", "ok"], pressed[4..]);
        Assert.Empty(canvas.Below<KeyFocus>());

        // The only button needs neither a frame nor a mark of its own.
        ok.TakesEnter = false;
        phone.Press("Enter");
        Assert.Equal(3, pressed.Count(name => name == "ok"));
    }
}
