/*
 * Holds an on/off state that clicks and code both change through Set, which applies the group's
 * rules. Turn then switches without those rules: state, mark and looks first, the event last, so a
 * listener finds this toggle already changed. The Group setter and Release keep the group's
 * Members in step.
 */
namespace Engine;

public class Toggle : Widget
{
    bool on;
    ToggleGroup? group;

    public Signal<bool> Changed { get; } = new();

    [FromTemplate]
    public new bool On
    {
        get => on;
        set => Set(value, quiet: false);
    }

    /// <summary>Shown only while the toggle is on.</summary>
    [FromTemplate] public Node? Mark { get; set; }

    [FromTemplate]
    public ToggleGroup? Group
    {
        get => group;
        set
        {
            group?.Members.Remove(this);
            group = value;
            group?.Members.Add(this);
        }
    }

    /// <summary>In a group, switching one on first switches the old one off, with its event.</summary>
    public void Set(bool value, bool quiet)
    {
        // base.On tells whether the component is running, not whether the toggle is on. So the
        // last one on refuses to go off only while it runs.
        if (on == value || Destroyed
            || !value && group is { AllowNone: false } && group.Members.TrueForAll(other => other == this || !other.on) && base.On) return;

        // Loops over a copy, since a listener to Changed may alter Members meanwhile.
        if (value && group != null)
            foreach (var other in group.Members.ToArray())
                if (other != this) other.Turn(false, quiet);
        Turn(value, quiet);
    }

    void Turn(bool value, bool quiet)
    {
        if (on == value) return;

        on = value;
        if (Mark != null) Mark.Active = value;
        Show();
        if (!quiet) Changed.Raise(value);
    }

    /// <summary>Brings the toggle's looks in line with <see cref="On"/>.</summary>
    protected virtual void Show() { }

    internal override void BeforeWaking()
    {
        if (Mark != null) Mark.Active = on;
    }

    public override void OnClick(Touch touch)
    {
        if (Interactable) Set(!on, quiet: false);
    }

    private protected override void Release()
    {
        group?.Members.Remove(this);
        base.Release();
    }
}
