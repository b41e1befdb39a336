namespace Varnel.Ostrel.Avatar;

/// <summary>Lets parts of an avatar light up for a quarter of a second. One flash runs at a time.</summary>
public sealed class AvorinEmmiter
{
    /// <summary>Tints for painting that adds light: at half strength a picture looks as always.</summary>
    const float Rest = 0.5f, Peak = 0.7f;

    const double RiseSeconds = 0.1, FallSeconds = 0.15;
    const int Normal = 0, AddsLight = 1;

    Sequence? flash;

    public void Emmit(IReadOnlyList<Node> targets)
    {
        if (targets.Count == 0) return;

        Clear();
        var meshes = targets.SelectMany(target => target.Below<BoneSprite>()).Distinct().Select(mesh => (mesh, mesh.Color)).ToArray();

        // The shapes of a vector animation come and go with its frames, and it writes their own colours.
        var materials = targets.SelectMany(target => target.Below<Shape>(sleeping: true))
            .Select(shape => shape.Material).OfType<Material>().ToArray();
        Light(Rest);
        flash = new Sequence(this)
            .Then(Tween.Value(this, Rest, Peak, RiseSeconds, Light))
            .Then(Tween.Value(this, Peak, Rest, FallSeconds, Light))
            .Call(Restore);

        void Light(float tint)
        {
            var color = new Color(tint, tint, tint, tint);
            foreach (var (mesh, _) in meshes) Blend(mesh, AddsLight, color);
            foreach (var material in materials) Blend(material, AddsLight, color);
        }

        void Restore()
        {
            foreach (var (mesh, color) in meshes) Blend(mesh, Normal, color);
            foreach (var material in materials) Blend(material, Normal, Color.White);
        }
    }

    /// <summary>Ends a running flash at once.</summary>
    public void Clear() => flash?.Kill(complete: true);

    static void Blend(BoneSprite mesh, int blendType, Color color)
    {
        mesh.BlendType = blendType;
        mesh.Color = color;
    }

    static void Blend(Material material, int blendType, Color color)
    {
        material.Set("_BlendType", blendType);
        material.Set("_Color", color);
    }
}
