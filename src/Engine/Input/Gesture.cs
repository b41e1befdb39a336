namespace Engine;

/// <summary>Watches the touches that hit a drawable of its node or below, whoever else handles them.</summary>
public abstract class Gesture : Component
{
    public Vector2 Point { get; private protected set; }

    /// <summary>How many fingers take part.</summary>
    public int Touches { get; private protected set; }

    public Signal<Unit> Began { get; } = new();
    public Signal<Unit> Changed { get; } = new();
    public Signal<Unit> Ended { get; } = new();

    private protected Vector2 From { get; private set; }
    private protected double Since { get; private set; }

    internal void Press(in Touch touch)
    {
        From = touch.Point;
        Since = Time.Now;
        Point = touch.Point;
        Touches = 1;
        OnPress(touch);
    }

    internal void Move(in Touch touch)
    {
        Point = touch.Point;
        OnMove(touch);
    }

    internal void Release(in Touch touch)
    {
        Point = touch.Point;
        OnRelease(touch);
        Touches = 0;
    }

    private protected virtual void OnPress(in Touch touch) { }
    private protected virtual void OnMove(in Touch touch) { }
    private protected virtual void OnRelease(in Touch touch) { }

    /// <summary>True when a turn of the wheel means something here.</summary>
    internal virtual bool Wheel(Vector2 point, float notches) => false;
}
