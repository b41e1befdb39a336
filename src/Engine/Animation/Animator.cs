namespace Engine;

/// <summary>Moves the nodes below its own: by a timeline that is bound to it, else by a driving pose, else by the states of its controller.</summary>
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

    /// <summary>Of the states.</summary>
    [FromTemplate] public float Speed { get; set; } = 1;

    /// <summary>Lets a pose write instead of the states, which stand still meanwhile. Null gives them back.</summary>
    public void Drive(Pose? pose) => driving = pose;

    internal Puppet Puppet => puppet!;

    /// <summary>Runs all animators for a frame, in the order in which they first woke.</summary>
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

    /// <summary>Clips write fields of the game, and one that refuses a value must not take the frame along.</summary>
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
