namespace Varnel.Ostrel.Room;

using Varnel.Ostrel.Avatar;

/// <summary>Draws the eye to a room item with a short flash. Only one item flashes at a time.</summary>
public sealed class PotObjectEmmiter
{
    const double RiseTime = 0.1, FallTime = 0.15;

    /// <summary>A tint of one half leaves a picture as it is.</summary>
    const float RestTint = 0.5f, PeakTint = 0.6f;

    static readonly string[] ordinaryShaders = ["Sprites/Default", "Varnel/Shader/ColorTranslateTexture"];

    readonly Material spriteFlash = new("Varnel/Shader/TransparentAdditive");
    readonly Material particleFlash = new("Varnel/Shader/ParticlesAdditive");

    /// <summary>The flashing parts, with the materials that they get back.</summary>
    readonly List<(Drawable Part, Material? Own)> flashing = [];

    Sequence? flash;

    /// <summary>Also lets the item swell for a moment.</summary>
    public void Emmit(Node? target, float scale)
    {
        if (target.Live() is not { } item) return;

        Clear();
        Tween.Kill(item, complete: true);
        var rest = item.Scale;
        flash = Begin(item)
            .Then(item.TweenScale(new(rest.X * scale, rest.Y * scale, rest.Z), RiseTime)).Join(Tint(RestTint, PeakTint, RiseTime))
            .Then(item.TweenScale(rest, FallTime)).Join(Tint(PeakTint, RestTint, FallTime));
    }

    /// <summary>Leaves the item's own tweens alone, so that a pet walks on.</summary>
    public void EmitFlashOnlyNoCancel(Node? target)
    {
        if (target.Live() is not { } item) return;

        Clear();
        flash = Begin(item).Join(Tint(RestTint, PeakTint, RiseTime)).Join(Tint(PeakTint, RestTint, FallTime));
    }

    /// <summary>Ends a running flash at once.</summary>
    public void Clear() => flash?.Kill(complete: true);

    Sequence Begin(Node item)
    {
        foreach (var part in item.Below<Drawable>())
        {
            if (part is not (WorldSprite or BoneSprite or Shape) || part.Node.Above<Avorin>() is not null) continue;

            flashing.Add((part, part.Material));
            // A shape's colours lie in its own material.
            if (part is Shape) part.Material?.Set("_BlendType", 1);
            else part.Material = part.Material is null || ordinaryShaders.Contains(part.Material.Shader) ? spriteFlash : particleFlash;
        }
        particleFlash.Set("_BlendType", 1);
        SetTint(RestTint);
        return new Sequence(this).OnDone(Restore);
    }

    Tween Tint(float from, float to, double seconds) => Tween.Value(this, from, to, seconds, SetTint);

    void SetTint(float value)
    {
        foreach (var (part, _) in flashing) part.Material?.Set("_TintColor", new Color(value, value, value, value));
    }

    void Restore()
    {
        foreach (var (part, own) in flashing)
        {
            part.Material = own;
            if (part is Shape) own?.Set("_BlendType", 0);
        }
        flashing.Clear();
    }
}
