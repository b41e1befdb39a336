namespace Engine;

/// <summary>
/// A particle emitter: throws sprites upwards from its node, which fade out. Lengths are in the node's local units.
/// Plays whenever it is enabled.
/// </summary>
public sealed class Particles : Drawable
{
    record struct Particle(Vector2 Place, Vector2 Speed, float Turn, float Spin, Color Color, float Age);

    const float FlipsPerTurn = 2.3f;

    readonly Random random = new(1);
    readonly List<Particle> flying = [];
    float due;
    bool playing;

    [FromTemplate] public Sprite Sprite { get; set; } = null!;

    /// <summary>Particles emitted per second.</summary>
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

    /// <summary>Width and height of the rectangle around the node in which they are born.</summary>
    [FromTemplate] public Vector2 Area { get; set; }

    /// <summary>Each takes one of these at random, multiplied by the drawable's colour.</summary>
    [FromTemplate] public Color[] Colors { get; set; } = [];

    /// <summary>Each turns by up to so many degrees a second, either way.</summary>
    [FromTemplate] public float Spin { get; set; }

    /// <summary>They start as the sprite stands, not turned at random.</summary>
    [FromTemplate] public bool Upright { get; set; }

    /// <summary>They flip over as they spin, like scraps of paper.</summary>
    [FromTemplate] public bool Tumble { get; set; }

    /// <summary>How fast the air slows them: 1 leaves about a third of the speed after a second.</summary>
    [FromTemplate] public float Drag { get; set; }

    /// <summary>Seconds that a new one takes to appear.</summary>
    [FromTemplate] public float FadeIn { get; set; }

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
        var kept = MathF.Exp(-Drag * seconds);
        var left = 0;
        for (var i = 0; i < flying.Count; i++)
        {
            var one = flying[i];
            one.Age += seconds;
            if (one.Age >= Life) continue;

            one.Speed = one.Speed * kept - new Vector2(0, Gravity * seconds);
            one.Turn += one.Spin * seconds;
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
        {
            var appeared = one.Age < FadeIn ? one.Age / FadeIn : 1;
            var look = Look(alpha * Math.Min(appeared, (1 - one.Age / Life) * 3));
            var place = Matrix3x2.CreateRotation(one.Turn) * Matrix3x2.CreateTranslation(one.Place) * at;
            if (Tumble) place = Matrix3x2.CreateScale(1, MathF.Cos(one.Turn * FlipsPerTurn)) * place;
            painter.Sprite(place, sprite.Texture, from, to, look with { Color = look.Color * one.Color });
        }
    }

    void Throw()
    {
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(Around(Spread)));
        flying.Add(new(
            Place: new(Around(Area.X), Around(Area.Y)),
            Speed: new Vector2(sin, cos) * Speed * (1 + Around(0.5f)),
            Turn: Upright ? 0 : Around(MathF.Tau),
            Spin: float.DegreesToRadians(Around(2 * Spin)),
            Color: Colors.Length == 0 ? Color.White : Colors[random.Next(Colors.Length)],
            Age: 0));
    }

    /// <summary>A random number in a range of this width around 0.</summary>
    float Around(float width) => (random.NextSingle() - 0.5f) * width;
}
