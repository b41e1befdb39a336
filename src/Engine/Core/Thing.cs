namespace Engine;

/// <summary>Whatever can be destroyed while others still hold it: nodes, components and all that is loaded.</summary>
public abstract class Thing
{
    List<IDisposable>? owned;
    CancellationTokenSource? gone;

    public virtual string Name { get; set; } = "";

    /// <summary>Fires when the object is destroyed.</summary>
    public CancellationToken Gone
    {
        get
        {
            // A wait that begins during the destruction is cancelled like all earlier ones.
            if (gone == null && !Destroyed) gone = new();
            return gone?.Token ?? new(true);
        }
    }

    internal bool Destroyed { get; private set; }

    /// <summary>The object's copy while its tree is being cloned.</summary>
    internal Thing? Twin { get; set; }

    /// <summary>Tweens were started for it, which end with it.</summary>
    internal bool Tweened { get; set; }

    public void Destroy()
    {
        if (Destroyed) return;

        Destroyed = true;
        Release();
        if (Tweened) Tween.Kill(this);
        foreach (var subscription in owned ?? []) Guarded(subscription.Dispose);
        owned = null;
        if (gone != null) Guarded(gone.Cancel);
    }

    /// <summary>Releases what the object holds, before its subscriptions end and <see cref="Gone"/> fires.</summary>
    private protected virtual void Release() { }

    internal void Own(IDisposable subscription)
    {
        if (Destroyed) subscription.Dispose();
        else (owned ??= []).Add(subscription);
    }

    void Guarded(Action end)
    {
        try
        {
            end();
        }
        catch (Exception failure)
        {
            Log.Error($"{this}: something that ends with it failed: {failure}");
        }
    }

    public override string ToString() => $"{GetType().Name} '{Name}'";
}
