namespace Engine;

/// <summary>Moves a content that is larger than its view, by finger or wheel.</summary>
public partial class ScrollView : Widget
{
    const float Notch = 90, WheelPast = 40, PullNotch = 60, PullPast = 200;
    const double WheelHolds = 0.15, WheelRests = 0.4;

    Vector2 raw, put, way, seen, wheelLeft;
    double lastWheel = double.NegativeInfinity;
    bool held, past, wheelPulls;

    /// <summary>Raised whenever the content has moved, with <see cref="Normalized"/>.</summary>
    public Signal<Vector2> Moved { get; } = new();

    [FromTemplate] public Box Content { get; set; } = null!;

    /// <summary>What the content is seen through; without one, the view's own box.</summary>
    [FromTemplate] public Box? Viewport { get; set; }
    [FromTemplate] public bool Horizontal { get; set; }
    [FromTemplate] public bool Vertical { get; set; } = true;
    [FromTemplate] public bool Elastic { get; set; } = true;

    /// <summary>
    /// A turn of the wheel that begins at the top or bottom pulls the content as far as a finger would; one that only arrives there bumps.
    /// </summary>
    public bool PullsByWheel { get; set; }

    public Vector2 Velocity { get; set; }

    /// <summary>A finger holds the content, or the wheel has just turned.</summary>
    public bool Dragging => held || Time.Now - lastWheel < (wheelPulls ? WheelRests : WheelHolds);

    /// <summary>The wheel moves the content without pulling it, and no finger does.</summary>
    public bool Wheeling => !held && !wheelPulls && Dragging;

    /// <summary>The content goes on after a flick or a turn of the wheel, or springs back.</summary>
    public bool Coasting => !held && (Velocity != default || wheelLeft != default);

    /// <summary>Where the view stands over the content, 0 to 1: at the top y is 1, at the left x is 0.</summary>
    public Vector2 Normalized
    {
        get
        {
            var (view, content) = Areas();
            var room = content.Size - view.Size;
            return new(room.X > 0 ? (view.Left - content.Left) / room.X : 0, room.Y > 0 ? (view.Bottom - content.Bottom) / room.Y : 1);
        }
        set
        {
            var (view, content) = Areas();
            var room = Vector2.Max(content.Size - view.Size, Vector2.Zero);
            var change = new Vector2(view.Left - value.X * room.X - content.Left,
                room.Y > 0 ? view.Bottom - value.Y * room.Y - content.Bottom : view.Top - content.Top);
            Content.Shift += Free(change);
            Velocity = default;
        }
    }

    /// <summary>More of the content lies below the view, or to its right.</summary>
    internal bool CanAdvance =>
        Areas() is var (view, content) && (Vertical ? content.Bottom < view.Bottom - 1 : content.Right > view.Right + 1);

    Box View => Viewport ?? Box;

    /// <summary>In a text that is being edited, drags select; there only the bar scrolls.</summary>
    public override bool Drags(Vector2 way) => (IsOnBar(Pointer.Start) || !Keyboard.Edits(Node) && !LeavesToOuter(up: way.Y < 0))
        && (Horizontal && Math.Abs(way.X) >= Math.Abs(way.Y) || Vertical && Math.Abs(way.Y) >= Math.Abs(way.X));

    public override void OnDragStart(Touch touch)
    {
        held = true;
        holdsBar = IsOnBar(Pointer.Start);
        past = wheelPulls = false;
        raw = put = Content.Shift;
        Velocity = way = wheelLeft = default;
    }

    public override void OnDrag(Touch touch)
    {
        if (holdsBar)
        {
            DragBar(touch.Delta.Y);
            return;
        }

        // Keeps any move made by others meanwhile, such as by a list whose rows above have grown.
        var before = Content.Shift;
        raw += before - put;
        if (past)
        {
            // Rows that came at the end while it was pulled begin where it stands.
            Content.Shift = raw;
            if (Excess() == default) raw = before;
        }
        raw += Free(touch.Delta);
        Content.Shift = raw;
        var back = Excess();
        past = back != default;
        if (past)
        {
            if (!Elastic) raw += back;
            var view = View.Rect.Size;
            Content.Shift = raw + (Elastic ? new Vector2(back.X - Give(back.X, view.X), back.Y - Give(back.Y, view.Y)) : default);
        }
        put = Content.Shift;
        way += put - before;
    }

    public override void OnDragEnd(Touch touch) => held = false;

    /// <summary>
    /// Stops the content under a finger. False when the touch means what lies there: the content hardly moved, only the wheel turned it,
    /// or it springs back, which it goes on to do.
    /// </summary>
    internal bool StopGlide()
    {
        if (!Coasting || Excess() != default) return false;

        var glides = Velocity.Length() >= 100;
        Velocity = wheelLeft = default;
        return glides;
    }

    /// <summary>False when a view around this one is to scroll. A turn that only arrives at the end here goes no further.</summary>
    public bool Wheel(float notches, bool sideways = false)
    {
        if (sideways && (Vertical || !Horizontal)) return false;

        var rested = Time.Now - lastWheel >= WheelRests;
        if (!Vertical && !Horizontal || rested && LeavesToOuter(up: notches > 0)) return false;

        wheelPulls = PullsByWheel && Vertical && IsAtEnd(up: notches > 0) && (wheelPulls || rested);
        lastWheel = Time.Now;
        Velocity = default;
        wheelLeft += Vertical ? new Vector2(0, -notches * (wheelPulls ? PullNotch : Notch)) : new Vector2(notches * Notch, 0);
        return true;
    }

    public override int LateOrder => 15;

    /// <summary>A text in a form scrolls the form, unless it has more to show that way.</summary>
    bool LeavesToOuter(bool up) => Vertical && IsAtEnd(up) && Node.Parent?.Above<ScrollView>() is { On: true, Vertical: true };

    bool IsAtEnd(bool up) => up ? Content.Shift.Y < 1 : !CanAdvance;

    protected override void OnUpdate()
    {
        var seconds = (float)Time.Delta;
        if (Content is null || seconds <= 0) return;

        if (held)
        {
            // The speed of the last moments: a finger that has come to rest leaves the content where it is.
            Velocity = Vector2.Lerp(Velocity, way / seconds, Math.Min(1, seconds * 30));
            way = default;
            return;
        }

        if (wheelLeft != default) TurnWheel(seconds);
        else Glide(seconds);
    }

    protected override void OnLate()
    {
        if (Content is null || Content.Shift == seen) return;

        seen = Content.Shift;
        Moved.Raise(Normalized);
    }

    void TurnWheel(float seconds)
    {
        var step = wheelLeft * (1 - MathF.Exp(-seconds * 18));
        if (wheelLeft.Length() < 1) step = wheelLeft;
        wheelLeft -= step;
        Content.Shift += Free(step);
        var back = Excess();
        var past = !Elastic ? 0 : wheelPulls ? PullPast : WheelPast;
        if (back.Length() <= past || Vector2.Dot(back, step) > 0) return;

        Content.Shift += back - back.Unit() * past;
        wheelLeft = default;
    }

    void Glide(float seconds)
    {
        var back = Excess();
        if (back != default && !Dragging)
        {
            if (!Elastic) Content.Shift += back;
            else
            {
                // Critically damped: it comes back without swinging.
                const float stiff = 18;
                var pull = Content.Shift + back;
                Vector2 away = -back, speed = Velocity;
                var fade = MathF.Exp(-stiff * seconds);
                var spring = (speed + stiff * away) * seconds;
                Velocity = (speed - stiff * spring) * fade;
                away = (away + spring) * fade;
                Content.Shift = away.Length() < 0.3f ? pull : pull + away;
                if (away.Length() < 0.3f) Velocity = default;
            }
            return;
        }
        if (Velocity == default) return;

        Velocity *= MathF.Pow(0.135f, seconds);
        if (Velocity.Length() < 5) Velocity = default;
        Content.Shift += Free(Velocity) * seconds;
        if (!Elastic && Excess() is var over && over != default)
        {
            Content.Shift += over;
            Velocity = default;
        }
    }

    Vector2 Free(Vector2 way) => new(Horizontal ? way.X : 0, Vertical ? way.Y : 0);

    /// <summary>How far the content must go to fill its view again. One smaller than the view stands at the top left.</summary>
    Vector2 Excess()
    {
        var (view, content) = Areas();
        float x = 0, y = 0;
        if (content.Width <= view.Width || content.Left > view.Left) x = view.Left - content.Left;
        else if (content.Right < view.Right) x = view.Right - content.Right;
        if (content.Height <= view.Height || content.Top < view.Top) y = view.Top - content.Top;
        else if (content.Bottom > view.Bottom) y = view.Bottom - content.Bottom;
        if (Math.Abs(x) < 0.01f) x = 0;
        if (Math.Abs(y) < 0.01f) y = 0;
        return Free(new(x, y));
    }

    (Rect View, Rect Content) Areas()
    {
        var view = View;
        Vector3 a = view.ToLocal(Content.Corner(0)), b = view.ToLocal(Content.Corner(2));
        return (view.Rect, Rect.Between(a.Flat(), b.Flat()));
    }

    /// <summary>The rubber band: how far a pull past the end moves the content. The further, the harder.</summary>
    static float Give(float pull, float view) => view <= 0 ? 0 : Math.Sign(pull) * view * (1 - 1 / (1 + 0.55f * Math.Abs(pull) / view));
}
