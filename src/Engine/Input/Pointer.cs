/*
 * Carries a single finger from Press through Move to Release and tells gestures and widgets about
 * it. Press remembers the drawable that was hit, collects the gestures on its node and the nodes
 * above, and presses the nearest widget. Move feeds those gestures, reports when the finger leaves
 * the widget, and may hand the finger to a widget that drags. Release ends the drag, then the
 * press, and clicks last. The state is static, so it holds one touch at a time; hooks go through
 * Guard.
 */
namespace Engine;

/// <summary>Turns the finger into presses, drags and clicks of widgets.</summary>
static class Pointer
{
    /// <summary>A finger that moves further drags or flicks.</summary>
    public const float Slack = 10;

    /// <summary>
    /// Filled once per press, innermost node first, and kept until the release, so a gesture goes
    /// on following a finger that has left its node.
    /// </summary>
    static readonly List<Gesture> watching = [];
    static Widget? pressed, dragged;
    static Drawable? hit;
    static Vector2 start;
    static double since;
    /// <summary>
    /// Reset by each Press: decided means a widget has taken the drag, clickLost that no click may
    /// follow, outside that OnExit has been called.
    /// </summary>
    static bool decided, clickLost, outside;

    /// <summary>Where the finger came down.</summary>
    public static Vector2 Start => start;

    public static void Press(Touch touch)
    {
        hit = Hits.At(touch.Point);
        start = touch.Point;
        since = Time.Now;
        decided = false;
        clickLost = false;
        outside = false;

        Keyboard.Touch(hit, touch.Point);
        watching.Clear();
        for (var node = hit?.Node; node != null; node = node.Parent)
            foreach (var component in node.Components)
                if (component is Gesture { On: true } gesture) watching.Add(gesture);
        Watch(touch, static (g, t) => g.Press(t));

        var stops = StopsGlide(hit);
        var widget = WidgetAt(hit);
        Widget.Select(widget);
        // A widget may still take the drag after this return, because Decide starts from the hit
        // and not from the pressed widget.
        if (stops || widget is not { On: true }) return;

        pressed = widget;
        widget.Press(true);
        Guard(widget, touch, static (w, t) => w.OnPress(t));
    }

    public static void Move(Touch touch)
    {
        Watch(touch, static (g, t) => g.Move(t));
        // Once outside is set the widget hears no second exit. Coming back is not reported either,
        // yet a release on the widget can still click.
        if (pressed is { } held && !outside && WidgetAt(Hits.At(touch.Point)) != held) Exit(held, touch);
        if (!decided && Vector2.Distance(touch.Point, start) > Slack) Decide(touch);
        // The move that starts a drag also reaches this line, so OnDragStart is followed by OnDrag
        // with the same touch.
        if (dragged is { } widget) Guard(widget, touch, static (w, t) => w.OnDrag(t));
    }

    public static void Release(Touch touch)
    {
        Watch(touch, static (g, t) => g.Release(t));
        watching.Clear();
        // Both fields are emptied before any hook runs. If a hook makes the widget vanish, Lose
        // then finds nothing held and ends nothing twice.
        var wasDragged = dragged;
        var wasPressed = pressed;
        dragged = null;
        pressed = null;
        if (wasDragged != null) Guard(wasDragged, touch, static (w, t) => w.OnDragEnd(t));
        if (wasPressed == null) return;

        var flicked = Time.Now - since <= FlickGesture.Longest && Vector2.Distance(touch.Point, start) >= FlickGesture.Least;
        wasPressed.Press(false);
        Guard(wasPressed, touch, static (w, t) => w.OnRelease(t));
        // On is read after OnRelease, so a widget turned off by that hook gets no click.
        if (!clickLost && !flicked && wasPressed.On && WidgetAt(Hits.At(touch.Point)) == wasPressed)
            Guard(wasPressed, touch, static (w, t) => w.OnClick(t));
    }

    /// <summary>Ends the touch without a click.</summary>
    public static void LetGo(Touch touch)
    {
        clickLost = true;
        Release(touch);
    }

    /// <summary>A widget that vanishes under the finger lets go of it.</summary>
    public static void Lose(Widget widget)
    {
        if (dragged == widget)
        {
            dragged = null;
            Guard(widget, Touches.Last, static (w, t) => w.OnDragEnd(t));
        }
        if (pressed != widget) return;

        pressed = null;
        widget.Press(false);
        Exit(widget, Touches.Last);
        Guard(widget, Touches.Last, static (w, t) => w.OnRelease(t));
    }

    public static void Wheel(Vector2 point, float notches, bool sideways)
    {
        // The innermost taker ends the search. Sideways turns are offered to scroll views only,
        // never to gestures.
        for (var node = Hits.At(point)?.Node; node != null; node = node.Parent)
            foreach (var component in node.Components)
                if (component is ScrollView { On: true } view && view.Wheel(notches, sideways)
                    || !sideways && component is Gesture { On: true } gesture && gesture.Wheel(point, notches)) return;
    }

    public static void Forget()
    {
        pressed = null;
        dragged = null;
        hit = null;
        watching.Clear();
    }

    /// <summary>The finger has left the pressed widget, or the widget the finger. The widget is notified once.</summary>
    static void Exit(Widget widget, Touch touch)
    {
        if (outside) return;

        outside = true;
        Guard(widget, touch, static (w, t) => w.OnExit(t));
    }

    static void Watch(Touch touch, Action<Gesture, Touch> hook)
    {
        // Counts by index because a hook may empty the list, which would make a foreach throw
        // outside Guard.
        for (var i = 0; i < watching.Count; i++)
            if (watching[i].On) Guard(watching[i], touch, hook);
    }

    /// <summary>Until a widget takes the finger, each move may still turn its way: few drags begin quite straight.</summary>
    static void Decide(Touch touch)
    {
        var way = touch.Point - start;
        for (var node = hit.Live()?.Node; node != null; node = node.Parent)
            foreach (var component in node.Components)
            {
                if (component is not Widget { On: true } widget) continue;

                if (widget.Drags(way))
                {
                    // The widget pressed so far is let go completely, with exit and release but no
                    // click, before the new one hears of its drag.
                    if (pressed is { } old && old != widget)
                    {
                        pressed = null;
                        old.Press(false);
                        Exit(old, touch);
                        Guard(old, touch, static (w, t) => w.OnRelease(t));
                    }
                    dragged = widget;
                    decided = true;
                    Guard(widget, touch, static (w, t) => w.OnDragStart(t));
                    return;
                }
                // Swapping the axes asks whether the widget drags crosswise. One that refuses (12,
                // 3) but accepts (3, 12) doesn't take the finger, yet the click is lost. As
                // decided stays false, the next move asks again.
                clickLost |= widget.Drags(new(way.Y, way.X));
            }
    }

    /// <summary>The widget that answers for what was hit. Scroll views only take drags and the wheel.</summary>
    static Widget? WidgetAt(Drawable? drawable)
    {
        for (var node = drawable?.Node; node != null; node = node.Parent)
            foreach (var component in node.Components)
                if (component is Widget { On: true } widget and not ScrollView) return widget;
        return null;
    }

    /// <summary>Whether the finger came down on a gliding list. That stops it, and presses nothing on it.</summary>
    static bool StopsGlide(Drawable? drawable)
    {
        var stops = false;
        // Goes on after a hit, so that nested views all stop.
        for (var node = drawable?.Node; node != null; node = node.Parent)
            if (node.Get<ScrollView>() is { On: true } view) stops |= view.StopGlide();
        return stops;
    }

    /// <summary>A hook that throws must not abort the frame.</summary>
    public static void Guard<T>(T component, Touch touch, Action<T, Touch> hook) where T : Component
    {
        try
        {
            hook(component, touch);
        }
        catch (Exception failure)
        {
            Log.Error($"{component.Node.Path}: {component.GetType().Name} failed at a touch: {failure}");
        }
    }
}
