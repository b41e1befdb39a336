namespace Engine;

/// <summary>
/// Gives a node its behaviour. Hooks (the On… methods) run on the loop's thread; one that throws is logged and the frame goes on.
/// </summary>
public abstract class Component : Thing
{
    [Flags]
    enum State { Created = 1, On = 2, Started = 4 }

    State state;
    bool enabled = true;

    public Node Node { get; internal set; } = null!;

    /// <summary>The node as a box. Only for components that lie on one.</summary>
    public Box Box => (Box)Node;

    public override string Name { get => Node.Name; set => Node.Name = value; }

    [FromTemplate]
    public bool Enabled
    {
        get => enabled;
        set
        {
            if (enabled == value || Destroyed) return;

            enabled = value;
            Settle();
        }
    }

    /// <summary>Lower numbers get <see cref="OnLate"/> first.</summary>
    public virtual int LateOrder => 0;

    /// <summary>Enabled on a running node, its hooks run.</summary>
    internal bool On => (state & State.On) != 0;

    protected virtual void OnCreate() { }
    protected virtual void OnEnable() { }
    protected virtual void OnStart() { }
    protected virtual void OnUpdate() { }
    protected virtual void OnLate() { }
    protected virtual void OnDisable() { }

    /// <summary>Not called for a component that has never been active, so subscriptions end by <see cref="Tasks.AddTo"/> instead.</summary>
    protected virtual void OnDestroy() { }

    /// <summary>Runs for the whole tree that is being activated, before any hook.</summary>
    internal virtual void BeforeWaking() { }

    /// <summary>For the engine's own lists: the component was enabled or disabled. Runs before its hook.</summary>
    internal virtual void Switched(bool on) { }

    internal void Wake()
    {
        BeforeWaking();
        Create();
        Settle();
    }

    internal void Create()
    {
        if (Destroyed || (state & State.Created) != 0) return;

        state |= State.Created;
        Hooks.Follow(this);
        Guarded(Hook.Create);
    }

    internal void Settle()
    {
        var on = enabled && !Destroyed && Node.Running && (state & State.Created) != 0;
        if (on == On) return;

        state ^= State.On;
        Switched(on);
        Guarded(on ? Hook.Enable : Hook.Disable);
    }

    internal void Start()
    {
        if ((state & State.Started) != 0) return;

        state |= State.Started;
        Guarded(Hook.Start);
    }

    internal void Update()
    {
        Start();
        if (On) Guarded(Hook.Update);
    }

    internal void Late()
    {
        Start();
        if (On) Guarded(Hook.Late);
    }

    private protected override void Release()
    {
        Settle();
        if ((state & State.Created) != 0) Guarded(Hook.Destroy);
        Node.Detach(this);
    }

    void Guarded(Hook hook)
    {
        try
        {
            switch (hook)
            {
                case Hook.Create: OnCreate(); break;
                case Hook.Enable: OnEnable(); break;
                case Hook.Start: OnStart(); break;
                case Hook.Update: OnUpdate(); break;
                case Hook.Late: OnLate(); break;
                case Hook.Disable: OnDisable(); break;
                case Hook.Destroy: OnDestroy(); break;
            }
        }
        catch (Exception failure)
        {
            Log.Error($"{Node.Path}: {GetType().Name}.On{hook} failed: {failure}");
        }
    }

    enum Hook { Create, Enable, Start, Update, Late, Disable, Destroy }
}
