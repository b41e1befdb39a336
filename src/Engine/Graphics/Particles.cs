namespace Engine;

/// <summary>Throws little pictures upwards from its node, which grow pale and vanish. Lengths count in the node's own units. Plays whenever it is enabled.</summary>
public sealed class Particles : Drawable
{
    record struct Particle(Vector2 Place, Vector2 Speed, float Turn, float Age);

    readonly Random random = new(1);
    readonly List<Particle> flying = [];
    float due;
    bool playing;

    [FromTemplate] public Sprite Sprite { get; set; } = null!;

    /// <summary>New ones in a second.</summary>
    [FromTemplate] public float Rate { get; set; } = 10;

    /// <summary>How many start at once with each <see cref="Play"/>.</summary>
    [FromTemplate] public int Burst { get; set; }

    /// <summary>Seconds until one has vanished.</summary>
    [FromTemplate] public float Life { get; set; } = 1;
    [FromTemplate] public float Speed { get; set; } = 1;

    /// <summary>Degrees between the outermost directions.</summary>
    [FromTemplate] public float Spread { get; set; } = 45;

    /// <summary>How much speed they lose upwards in a second.</summary>
    [FromTemplate] public float Gravity { get; set; }

    /// <summary>The height of each.</summary>
    [FromTemplate] public float Size { get; set; } = 0.2f;

    public void Play()
    {
        playing = true;
        for (var i = 0; i < Burst; i++) Throw();
    }

    public void Pause() => playing = false;

    public void Clear() => flying.Clear();

    protected override void OnEnable() => Play();

    protected override void OnDisable() => Clear();

    protected override void OnUpdate()
    {
        if (!playing) return;

        var seconds = (float)Time.Delta;
        var left = 0;
        for (var i = 0; i < flying.Count; i++)
        {
            var one = flying[i];
            one.Age += seconds;
            if (one.Age >= Life) continue;

            one.Speed -= new Vector2(0, Gravity * seconds);
            one.Place += one.Speed * seconds;
            flying[left++] = one;
        }
        flying.RemoveRange(left, flying.Count - left);

        for (due += Rate * seconds; due >= 1; due--) Throw();
    }

    internal override void Paint(IPainter painter, in Matrix3x2 at, float alpha)
    {
        if (Sprite is not { Missing: false } || Life <= 0) return;

        var sprite = Sprite.In(default);
        var size = sprite.Area.Size * (Size / sprite.Area.Height);
        var (from, to) = sprite.Spread(new(-size.X / 2, -size.Y / 2, size.X, size.Y));
        foreach (var one in flying)
            painter.Sprite(Matrix3x2.CreateRotation(one.Turn) * Matrix3x2.CreateTranslation(one.Place) * at, sprite.Texture, from, to,
                Look(alpha * Math.Min(1, (1 - one.Age / Life) * 3)));
    }

    void Throw()
    {
        var (sin, cos) = MathF.SinCos((random.NextSingle() - 0.5f) * Spread * MathF.PI / 180);
        flying.Add(new(default, new Vector2(sin, cos) * Speed * (0.75f + random.NextSingle() / 2), random.NextSingle() * MathF.Tau, 0));
    }
}
