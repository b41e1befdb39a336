/*
 * Flies from a start point to its parent's place and then vanishes. StartEmit picks the curve;
 * OnUpdate advances w from 0 to 1 and lets Show place, scale and fade the particle. On arrival it
 * calls onComplete once, bursts if it has an animator, and destroys its node after the afterglow.
 */
namespace Varnel.Ostrel;

/// <summary>One particle on its curve to the counter, which may move meanwhile.</summary>
public sealed class TrailElement : Component
{
    const float Bend = 0.4f, Opacity = 0.7f, Growth = 0.5f;
    const double Afterglow = 2 / 3.0;

    [FromTemplate] float emitTime = 1;

    Drawable? icon;
    Vector2 startPos, cvPos;
    float w;
    bool active;
    Action<string>? playSystemSe;
    Action? onComplete;

    public void StartEmit(Vector2 startPos, Action<string>? playSystemSe, Action? onComplete)
    {
        this.startPos = startPos;
        this.playSystemSe = playSystemSe;
        this.onComplete = onComplete;
        var angle = Dice.Next(60f, 120f);
        if (Dice.Next(0, 100) > 50) angle = -angle;
        var way = (EndPos - startPos) * Bend;
        // The control point lies 40% of the way out, turned by 60 to 120 degrees to either side,
        // which bows the curve.
        cvPos = startPos + Vector2.Transform(way, Matrix3x2.CreateRotation(angle * MathF.PI / 180));
        active = true;
        w = 0;
        Node.Active = true;
        Show();
    }

    protected override void OnCreate() => icon = Node.Find("icon")?.Get<Drawable>();

    protected override void OnUpdate()
    {
        if (!active) return;

        w = Math.Min(1, w + (float)Time.Delta / emitTime);
        Show();
        if (w < 1) return;

        active = false;
        onComplete?.Invoke();
        if (Node.Get<Animator>() is { } animator)
        {
            animator.Trigger("burst");
            playSystemSe?.Invoke(SeType.HeaderParticle.ToName());
        }
        VanishAsync().Forget(Gone);
    }

    /// <summary>
    /// Read anew in each Show, so the end of the curve follows a moving parent.
    /// </summary>
    Vector2 EndPos => Node.Parent is { WorldPosition: var at } ? new(at.X, at.Y) : startPos;

    void Show()
    {
        // A quadratic Bézier curve over the square of w, so the flight starts slowly: at w = 0.5,
        // t is only 0.25.
        float t = w * w, u = 1 - t;
        var at = u * u * startPos + 2 * u * t * cvPos + t * t * EndPos;
        Node.WorldPosition = new(at, Node.WorldPosition.Z);
        var scale = 1 + Growth * MathF.Sin(w / MathF.PI);
        Node.Scale = new(scale, scale, Node.Scale.Z);
        // Fades in over the first fifth: 0.35 at w = 0.1, and 0.7 from w = 0.2 on. On arrival the
        // icon is hidden.
        if (icon != null) icon.Color = Color.White.Fade(w < 1 ? Math.Min(1, 5 * w) * Opacity : 0);
    }

    async Task VanishAsync()
    {
        await Wait.Seconds(Afterglow, Gone);
        Node.Destroy();
    }
}
