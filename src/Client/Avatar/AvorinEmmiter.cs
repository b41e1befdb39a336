namespace Varnel.Ostrel.Avatar;

/// <summary>Lets parts of an avatar light up for a quarter of a second. One flash runs at a time.</summary>
public sealed class AvorinEmmiter
{
    /// <summary>Tints for painting that adds light: at half strength a picture looks as always.</summary>
    const float Rest = 0.5f, Peak = 0.7f;

    const double RiseSeconds = 0.1, FallSeconds = 0.15;

    Sequence? flash;

    public void Emmit(IReadOnlyList<Node> targets)
    {
        if (targets.Count == 0) return;

        Clear();
        var lit = targets.SelectMany(target => target.Below<Drawable>()).Distinct().Select(part => (Part: part, part.Color)).ToArray();
        Light(Rest);
        flash = new Sequence(this)
            .Then(Tween.Value(this, Rest, Peak, RiseSeconds, Light))
            .Then(Tween.Value(this, Peak, Rest, FallSeconds, Light))
            .Call(Restore);

        void Light(float tint)
        {
            foreach (var (part, _) in lit) Blend(part, adds: true, new(tint, tint, tint, tint));
        }

        void Restore()
        {
            foreach (var (part, color) in lit) Blend(part, adds: false, color);
        }
    }

    /// <summary>Ends a running flash at once.</summary>
    public void Clear() => flash?.Kill(complete: true);

    static void Blend(Drawable part, bool adds, Color color)
    {
        if (part is not BoneSprite mesh) return;

        mesh.BlendType = adds ? 1 : 0;
        mesh.Color = color;
    }
}
