namespace Engine;

/// <summary>Turns the finger into presses, drags and clicks of widgets.</summary>
static class Pointer
{
    /// <summary>A finger that moves further drags or flicks.</summary>
    public const float Slack = 10;

    static Widget? pressed, dragged;
    static Drawable? hit;
    static Vector2 start;
    static double since;
    static bool decided, clickLost;

    public static void Press(Touch touch)
    {
        hit = Hits.At(touch.Point);
        (start, since, decided, clickLost) = (touch.Point, Time.Now, false, false);

        var widget = WidgetAt(hit);
        Widget.Select(widget);
        if (widget is not { On: true }) return;

        pressed = widget;
        widget.Press(true);
        Tell(widget, touch, static (w, t) => w.OnPress(t));
    }

    public static void Move(Touch touch)
    {
        if (!decided && Vector2.Distance(touch.Point, start) > Slack) Decide(touch);
        if (dragged is { } widget) Tell(widget, touch, static (w, t) => w.OnDrag(t));
    }

    public static void Release(Touch touch)
    {
        var wasDragged = dragged;
        var wasPressed = pressed;
        (dragged, pressed) = (null, null);
        if (wasDragged != null) Tell(wasDragged, touch, static (w, t) => w.OnDragEnd(t));
        if (wasPressed == null) return;

        var flicked = Time.Now - since <= FlickGesture.Seconds && Vector2.Distance(touch.Point, start) >= FlickGesture.Least;
        wasPressed.Press(false);
        Tell(wasPressed, touch, static (w, t) => w.OnRelease(t));
        if (!clickLost && !flicked && wasPressed.On && WidgetAt(Hits.At(touch.Point)) == wasPressed) Tell(wasPressed, touch, static (w, t) => w.OnClick(t));
    }

    /// <summary>A widget that vanishes under the finger lets go of it.</summary>
    public static void Lose(Widget widget)
    {
        if (dragged == widget)
        {
            dragged = null;
            Tell(widget, Touches.Last, static (w, t) => w.OnDragEnd(t));
        }
        if (pressed != widget) return;

        pressed = null;
        widget.Press(false);
        Tell(widget, Touches.Last, static (w, t) => w.OnExit(t));
        Tell(widget, Touches.Last, static (w, t) => w.OnRelease(t));
    }

    public static void Wheel(Vector2 point, float notches)
    {
        for (var node = Hits.At(point)?.Node; node != null; node = node.Parent)
            if (node.Get<ScrollView>() is { On: true } view && view.Wheel(notches)) return;
    }

    public static void Forget() => (pressed, dragged, hit) = (null, null, null);

    static void Decide(Touch touch)
    {
        decided = true;
        var way = touch.Point - start;
        for (var node = hit.Live()?.Node; node != null; node = node.Parent)
            foreach (var component in node.Components)
            {
                if (component is not Widget { On: true } widget) continue;

                if (widget.Drags(way))
                {
                    if (pressed is { } old && old != widget)
                    {
                        pressed = null;
                        old.Press(false);
                        Tell(old, touch, static (w, t) => w.OnExit(t));
                        Tell(old, touch, static (w, t) => w.OnRelease(t));
                    }
                    dragged = widget;
                    Tell(widget, touch, static (w, t) => w.OnDragStart(t));
                    return;
                }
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

    static void Tell(Widget widget, Touch touch, Action<Widget, Touch> hook)
    {
        try
        {
            hook(widget, touch);
        }
        catch (Exception failure)
        {
            Log.Error($"{widget.Node.Path}: {widget.GetType().Name} failed at a touch: {failure}");
        }
    }
}
