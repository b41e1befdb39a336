namespace Engine;

/// <summary>
/// Sweeps a band of light across the drawable of its node: once for each <see cref="Play"/>, or again and again if it repeats.
/// Between sweeps it is painted plainly. Only whole pictures shine: no sliced ones, and none with a material such as the grey one.
/// </summary>
public sealed class Shine : Component
{
    Material? light;
    Drawable? face;
    double time;

    /// <summary>Seconds of one sweep.</summary>
    [FromTemplate] public float Seconds { get; set; } = 0.7f;

    [FromTemplate] public bool Repeats { get; set; }

    /// <summary>Seconds between two sweeps.</summary>
    [FromTemplate] public float Rest { get; set; } = 2.5f;

    /// <summary>Plays whenever it is enabled, so that <see cref="Component.Enabled"/> is its switch.</summary>
    [FromTemplate] public bool AutoPlay { get; set; }

    public bool Playing { get; private set; }

    /// <summary>Starts a sweep from its beginning. Does nothing while disabled or hidden.</summary>
    public void Play()
    {
        time = 0;
        Playing = On;
    }

    public void Stop()
    {
        Playing = false;
        Dim();
    }

    protected override void OnEnable()
    {
        if (AutoPlay) Play();
    }

    protected override void OnDisable() => Stop();

    protected override void OnUpdate()
    {
        if (!Playing) return;

        time += Time.Delta;
        if (Repeats) time %= Seconds + Rest;

        if (time < Seconds) Light((float)time / Seconds);
        else if (Repeats) Dim();
        else Stop();
    }

    void Light(float place)
    {
        face ??= Node.Get<Drawable>();
        light ??= new("UI/Shine");
        light.Set("_Place", place);
        face?.Material ??= light;
    }

    void Dim()
    {
        if (face is not null && face.Material == light) face.Material = null;
    }
}
