namespace Engine;

/// <summary>Whatever can be destroyed while others still hold it: nodes, components and all that is loaded.</summary>
public abstract class Thing
{
    public virtual string Name { get; set; } = "";

    internal bool Destroyed { get; private protected set; }

    public void Destroy()
    {
        if (Destroyed) return;

        Release();
        Destroyed = true;
    }

    /// <summary>Runs once, just before the object counts as destroyed.</summary>
    private protected virtual void Release() { }

    public override string ToString() => $"{GetType().Name} '{Name}'";
}
