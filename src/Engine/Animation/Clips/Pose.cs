namespace Engine;

/// <summary>A source of values that can drive an animator. It is sampled at its current time first and advanced afterwards.</summary>
public abstract class Pose
{
    /// <summary>Acts on all below it too, as does <see cref="Paused"/>.</summary>
    public float Speed { get; set; } = 1;
    public bool Paused { get; set; }

    internal void Advance(double seconds)
    {
        if (!Paused) Move(seconds * Speed);
    }

    private protected abstract void Move(double seconds);

    /// <summary>Writes into values that are empty so far.</summary>
    internal abstract void Sample(Puppet puppet, PoseValues into);
}
