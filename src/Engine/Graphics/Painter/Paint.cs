/*
 * Splits a look into a tint for the triangles and a Paint for the draw call, then sets up Skia's
 * paint from the latter. For puts what may differ between neighbours into the tint, since only
 * equal Paints can share a batch; the default value means plain painting. Prepare turns the Paint
 * into a blend mode and a shader.
 */
namespace Engine;

using SkiaSharp;

/// <summary>How triangles are painted, apart from their colours. Neighbours with equal ones are painted together.</summary>
readonly record struct Paint(PaintKind Kind, Material? Material = null, int Version = 0, Rect Area = default)
{
    /// <summary>How the triangles' colours meet the texture.</summary>
    public SKBlendMode Tinting => Kind == PaintKind.Light ? SKBlendMode.DstATop : SKBlendMode.Modulate;

    public static Paint For(in Look look, Texture? texture, Rect area, out Color tint)
    {
        tint = look.Color;
        // A destroyed material counts as none.
        if (look.Material is not { Destroyed: false } material) return look.BlendType == 1 ? Light(look.Color, out tint) : default;

        var shader = material.Program;
        // Any one of the look, the shader or the material can ask for light, and that goes before
        // the shader's own kind.
        if (look.BlendType == 1 || shader.Kind == PaintKind.Light || material.Number("_BlendType") == 1)
        {
            var lit = Light(material.Color("_TintColor", material.Color("_Color", look.Color)), out tint);
            if (texture is not null) return lit;

            // Without a texture there is no picture to light, so the flat colour itself moves
            // towards the light by its strength and keeps the look's alpha.
            tint = Color.Mix(look.Color, tint, tint.A).Fade(look.Color.A);
            return default;
        }

        switch (shader.Kind)
        {
            case PaintKind.Glow:
                var glow = material.Color("_TintColor", new(0.5f, 0.5f, 0.5f, 0.5f));
                // Doubled, so that the default of one half leaves the tint unchanged.
                tint *= new Color(glow.R * 2, glow.G * 2, glow.B * 2, glow.A * 2);
                return new(PaintKind.Glow);

            // A program needs a picture to read; without a texture the default case paints the
            // plain colour.
            case PaintKind.Program when texture is not null:
                if (!shader.TakesTint) tint = Color.White.Fade(tint.A);
                if (!shader.TakesColor) tint *= material.Color("_Color", Color.White);
                // The version makes the paint unequal once a value changes. The area is left out
                // where it doesn't matter, or it would keep neighbours apart.
                return new(PaintKind.Program, material, material.Version, shader.NeedsArea ? area : default);

            default:
                tint *= material.Color("_Color", Color.White);
                tint = tint.Fade(tint.A * material.Number("_Alpha", 1));
                return default;
        }
    }

    /// <summary>A colour of half strength changes nothing, more mixes the picture with light.</summary>
    static Paint Light(in Color by, out Color tint)
    {
        // The strongest part becomes the alpha and the others are scaled to it: (0.75, 0.6, 0.5)
        // gives 0.5, 0.2 and 0, so the tint is (1, 0.4, 0) with alpha 0.5. At zero there is
        // nothing to divide by.
        float r = Math.Clamp(by.R * 2 - 1, 0, 1), g = Math.Clamp(by.G * 2 - 1, 0, 1), b = Math.Clamp(by.B * 2 - 1, 0, 1),
            most = Math.Max(r, Math.Max(g, b));
        tint = most == 0 ? Color.None : new(r / most, g / most, b / most, most);
        return new(PaintKind.Light);
    }

    public void Prepare(SKPaint paint, Texture? texture, bool large)
    {
        var gpu = texture?.Gpu;
        paint.BlendMode = Kind == PaintKind.Glow ? SKBlendMode.Plus : SKBlendMode.SrcOver;
        // For gives the kind Program only with a texture, which the first branch relies on; the
        // others allow for none.
        paint.Shader = Kind == PaintKind.Program ? gpu!.ShaderFor(Material!, Area) : large ? gpu?.LargeShader : gpu?.Shader;
    }
}
