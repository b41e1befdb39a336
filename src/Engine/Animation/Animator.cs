namespace Engine;

/// <summary>
/// Animates the nodes below its own: by a bound timeline, else by a driving pose, else by its controller's state machine.
/// </summary>
public sealed partial class Animator : Component
{
    static readonly List<Animator> all = [];

    Puppet? puppet;
    Pose? driving;

    [FromTemplate]
    public Controller? Controller
    {
        get;
        set
        {
            field = value;
            if (puppet != null) Restart();
        }
    }

    /// <summary>The playback speed of the states.</summary>
    [FromTemplate] public float Speed { get; set; } = 1;

    /// <summary>Lets a pose animate the nodes while the state machine is paused. Null returns control to the state machine.</summary>
    public void Drive(Pose? pose) => driving = pose;

    internal Puppet Puppet => puppet!;

    /// <summary>Updates all animators for a frame, in the order in which they were first activated.</summary>
    internal static void StepAll()
    {
        var count = all.Count;
        for (var i = 0; i < count; i++)
            if (all[i].On) all[i].Guarded();
        all.RemoveAll(static animator => animator.Destroyed);
    }

    internal override void BeforeWaking()
    {
        if (puppet == null) all.Add(this);
        puppet ??= new(Node);
        puppet.Remember();
        Restart();
    }

    internal override void Switched(bool on)
    {
        if (!on && !Node.Running) flags.Clear();
    }

    /// <summary>Clips write the game's fields, and a setter that throws must not abort the frame.</summary>
    void Guarded()
    {
        try
        {
            Run();
        }
        catch (Exception failure)
        {
            Log.Error($"{Node.Path}: the animator failed: {failure}");
        }
    }

    void Run()
    {
        if (Timeline.Holds(this)) return;

        if (driving != null)
        {
            puppet!.Show(driving);
            driving?.Advance(Time.Delta);
        }
        else
        {
            Show();
            Advance(Time.Delta * Speed);
        }
    }
}
