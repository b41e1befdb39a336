namespace Engine;

/// <summary>What the player can press or drag. The hooks come from <see cref="Pointer"/>.</summary>
public abstract class Widget : Component
{
    bool pressed;

    /// <summary>The last widget pressed, until another place is pressed.</summary>
    public static Widget? Selected { get; private set; }

    /// <summary>Greyed when off. It still catches taps.</summary>
    [FromTemplate]
    public bool Interactable
    {
        get;
        set
        {
            field = value;
            ShowState();
        }
    } = true;

    /// <summary>What the colours tint; without it, the drawable of this node.</summary>
    [FromTemplate]
    public Drawable? Face
    {
        get;
        set
        {
            if (Look is { } old) old.Tint = Color.White;
            field = value;
            ShowState();
        }
    }

    protected Drawable? Look => Face ?? Node?.Get<Drawable>();

    [FromTemplate]
    public Colors Colors
    {
        get;
        set
        {
            field = value;
            ShowState();
        }
    } = Colors.Plain;

    /// <summary>Whether the widget takes over a finger that moves this way.</summary>
    public virtual bool Drags(Vector2 way) => false;

    /// <summary>Enter and Space press it while the keyboard frames nothing.</summary>
    [FromTemplate] public bool TakesEnter { get; set; }

    public virtual void OnPress(Touch touch) { }
    public virtual void OnRelease(Touch touch) { }
    public virtual void OnExit(Touch touch) { }
    public virtual void OnClick(Touch touch) { }
    public virtual void OnDragStart(Touch touch) { }
    public virtual void OnDrag(Touch touch) { }
    public virtual void OnDragEnd(Touch touch) { }
    public virtual void OnSelect() { }
    public virtual void OnDeselect() { }

    /// <summary>Makes this the selected widget, as a press on it does.</summary>
    public void Select()
    {
        if (!Destroyed) Select(this);
    }

    internal static void Select(Widget? widget)
    {
        // What lies on the selected widget, such as an option of its list, belongs to it.
        if (Selected is { } now && widget != null)
            for (var node = widget.Node; node != null; node = node.Parent)
                if (node == now.Node) return;

        var old = Selected;
        Selected = null;
        if (old is { Destroyed: false }) Pointer.Guard(old, Touches.Last, static (w, _) => w.OnDeselect());
        Selected = widget;
        if (widget != null) Pointer.Guard(widget, Touches.Last, static (w, _) => w.OnSelect());
    }

    internal void Press(bool on)
    {
        pressed = on;
        ShowState();
    }

    internal override void Switched(bool on)
    {
        if (on) ShowState();
        else
        {
            Pointer.Lose(this);
            if (Selected == this) Select(null);
        }
    }

    /// <summary>Brings the looks in line with whether the widget is greyed or pressed.</summary>
    protected virtual void ShowState()
    {
        if (Look is { } look) look.Tint = !Interactable ? Colors.Greyed : pressed ? Colors.Pressed : Colors.Normal;
    }
}
