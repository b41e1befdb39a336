/*
 * Turns a material's shader name into a way of painting, and builds the Skia shader for the kinds
 * that need a program. Named finds the name in a static table, so materials with the same shader
 * share one instance and with it the compiled effect. Paint.For reads the kind and the flags to
 * choose tint and batch; Build compiles the source at its first call, then binds the area, the
 * material's values and the picture. The defaults serve twice, as the fallback for values that
 * aren't set and as the list of uniforms that Build fills. A uniform declared in a source
 * therefore needs an entry there under the same name.
 */
namespace Engine;

using SkiaSharp;

/// <summary>
/// What a shader's name stands for. Programs get the picture, the painted part of it in pixels and the material's values.
/// </summary>
sealed class ShaderProgram(PaintKind kind, string? source = null, params (string Name, Color Value)[] defaults)
{
    /// <summary>
    /// Build puts this before each source, so programs use picture, area, within and grey without
    /// declaring them. For an area of 40 × 80 at (10, 20), within turns the point (30, 40) into
    /// (0.5, 0.25). Colours from picture.eval are premultiplied: a program that needs the straight
    /// colour divides by alpha first, with 0.001 as the least divisor for clear pixels, and what
    /// main returns has to be premultiplied again.
    /// </summary>
    const string Start = """
        uniform shader picture;
        uniform float4 area;
        float2 within(float2 p) { return (p - area.xy) / area.zw; }
        float grey(half4 c) { return dot(c.rgb, half3(0.299, 0.587, 0.114)); }

        """;

    /// <summary>
    /// Full names already reported, so that a missing shader is logged once and not at each lookup.
    /// </summary>
    static readonly HashSet<string> unknown = [];
    /// <summary>
    /// Shared by several names and the fallback for unknown ones. It has to stand above the table:
    /// static fields are initialised in the order of the text, and further down it would still be
    /// null when the table takes it.
    /// </summary>
    static readonly ShaderProgram plain = new(PaintKind.Plain);

    /// <summary>By the last part of the name, since content puts its own first part before it.</summary>
    static readonly Dictionary<string, ShaderProgram> all = new()
    {
        ["Default"] = plain,
        ["ColorTranslateTexture"] = plain,
        ["BlendSprite"] = plain,
        ["TransparentAdditive"] = new(PaintKind.Light),
        ["ParticlesAdditive"] = new(PaintKind.Glow),
        ["Additive"] = new(PaintKind.Glow),
        ["NonTextureMesh"] = plain,
        ["OutlineSprite"] = new(PaintKind.Program, """
            uniform float _LineActive;
            half4 main(float2 p) {
                half4 c = picture.eval(p);
                half near = 0;
                for (int i = 0; i < 8; i++) near = max(near, picture.eval(p + 3 * float2(cos(float(i) * 0.785), sin(float(i) * 0.785))).a);
                return c + half4(near * _LineActive * (1 - c.a));
            }
            """, ("_LineActive", Color.None)),
        ["ZqfVector"] = plain,
        ["ZqfBitmap"] = new(PaintKind.Program, """
            uniform float4 _ColorRatio;
            uniform float4 _ColorAmount;
            half4 main(float2 p) {
                half4 c = picture.eval(p);
                half a = clamp(c.a * _ColorRatio.a + _ColorAmount.a * sign(c.a), 0, 1);
                return half4(clamp(c.rgb / max(c.a, 0.001) * _ColorRatio.rgb + _ColorAmount.rgb, 0, 1) * a, a);
            }
            """, ("_ColorRatio", Color.White), ("_ColorAmount", Color.None)),
        ["Grey"] = new(PaintKind.Program, """
            uniform float _Amount;
            half4 main(float2 p) {
                half4 c = picture.eval(p);
                return half4(mix(c.rgb, half3(grey(c)), _Amount), c.a);
            }
            """, ("_Amount", Color.White)),
        ["Disabled"] = new(PaintKind.Program, """
            uniform float4 _Light;
            uniform float4 _Dark;
            half4 main(float2 p) {
                half4 c = picture.eval(p);
                half3 own = c.rgb / max(c.a, 0.001);
                half light = dot(own, half3(0.299, 0.587, 0.114));
                half3 worn = mix(_Dark.rgb * mix(0.85, 1, smoothstep(0.42, 0.46, light)), _Light.rgb, smoothstep(0.68, 0.74, light));
                return half4(mix(own, worn, smoothstep(0.3, 0.35, light)) * c.a, c.a);
            }
            """, ("_Light", new Rgba(0xE6, 0xDF, 0xD6)), ("_Dark", new Rgba(0x8C, 0x81, 0x77))) { TakesTint = false },
        ["DisabledIcon"] = new(PaintKind.Program, """
            uniform float4 _Light;
            uniform float4 _Dark;
            half4 main(float2 p) {
                half4 c = picture.eval(p);
                return half4(mix(_Dark.rgb, _Light.rgb, clamp((grey(c) / max(c.a, 0.001) - 0.3) / 0.7, 0, 1)) * c.a, c.a);
            }
            """, ("_Light", new Rgba(0xED, 0xE8, 0xE2)), ("_Dark", new Rgba(0xA3, 0x95, 0x86))),
        ["Wipe"] = new(PaintKind.Program, """
            uniform float _Alpha;
            uniform float4 _Color;
            half4 main(float2 p) {
                half cover = clamp((_Alpha * 1.03 - grey(picture.eval(p))) / 0.03, 0, 1) * _Color.a;
                return half4(_Color.rgb * cover, cover);
            }
            """, ("_Alpha", Color.None), ("_Color", Color.Black)),
        ["Hsv"] = new(PaintKind.Program, """
            uniform float _Hue;
            uniform float _Sat;
            uniform float _Val;
            half4 main(float2 p) {
                half4 c = picture.eval(p);
                float turn = radians(_Hue);
                float3 axis = float3(0.57735);
                float3 turned = c.rgb * cos(turn) + cross(axis, float3(c.rgb)) * sin(turn)
                    + axis * dot(axis, float3(c.rgb)) * (1 - cos(turn));
                float light = dot(turned, float3(0.299, 0.587, 0.114));
                return half4(half3(clamp(mix(float3(light), turned, _Sat) * _Val, float3(0), float3(c.a))), c.a);
            }
            """, ("_Hue", Color.None), ("_Sat", Color.White), ("_Val", Color.White)),
        ["Gradient"] = new(PaintKind.Program, """
            uniform float4 _Top;
            uniform float4 _Bottom;
            half4 main(float2 p) {
                half4 by = mix(_Top, _Bottom, within(p).y);
                return picture.eval(p) * half4(by.rgb * by.a, by.a);
            }
            """, ("_Top", Color.White), ("_Bottom", Color.White)),
        ["Shine"] = new(PaintKind.Program, """
            uniform float _Place;
            uniform float _Width;
            uniform float4 _Color;
            half4 main(float2 p) {
                half4 c = picture.eval(p);
                float2 at = within(p);
                float far = abs(at.x + at.y * 0.3 - _Place * (1.3 + 2 * _Width) + _Width) / _Width;
                half light = smoothstep(1, 0, far) * _Color.a;
                return half4(mix(c.rgb, _Color.rgb * c.a, light), c.a);
            }
            """, ("_Place", Color.None), ("_Width", new Color(0.2f, 0, 0)), ("_Color", new Color(1, 1, 1, 0.7f))),
    };

    /// <summary>
    /// Null until the first Build. Later calls reuse it, since materials differ only in the
    /// uniforms and the picture bound to it.
    /// </summary>
    SKRuntimeEffect? effect;

    /// <summary>
    /// In the table only the kind Program comes with a source, so only those entries can go through
    /// Build.
    /// </summary>
    public PaintKind Kind => kind;

    /// <summary>True if it matters which part of the texture is painted, so that neighbours can't share a batch.</summary>
    public bool NeedsArea { get; } = source is not null && (source.Contains("within") || source.Contains("area"));

    /// <summary>True if the program itself uses the material's colour; others are multiplied by it.</summary>
    public bool TakesColor { get; } = defaults.Any(static value => value.Name == "_Color");

    /// <summary>Off for programs whose picture keeps the same colours whatever its own tint is.</summary>
    public bool TakesTint { get; private init; } = true;

    /// <summary>
    /// Never returns null: an unknown name gives the plain program, so callers needn't check.
    /// </summary>
    public static ShaderProgram Named(string name)
    {
        // Without a slash LastIndexOf gives -1 and the slice starts at 0, so both "Some/Grey" and
        // "Grey" find the entry "Grey". Upper and lower case count.
        if (all.TryGetValue(name[(name.LastIndexOf('/') + 1)..], out var known)) return known;

        if (unknown.Add(name)) Log.Error($"No shader is named '{name}'; what uses it is painted plainly");
        return plain;
    }

    /// <summary>
    /// Material.Get falls back on this for a value that was never set. A single number lies in the
    /// red part, so the default of _Width reads as 0.2.
    /// </summary>
    public Color Default(string name)
    {
        foreach (var (known, value) in defaults)
            if (known == name) return value;
        return Color.None;
    }

    /// <summary>
    /// Makes a new shader with each call and keeps no reference to it. The material's values are
    /// read now, so a later change to them needs another call.
    /// </summary>
    public SKShader Build(Material material, SKShader picture, Rect area)
    {
        if (effect is null)
        {
            // A source that doesn't compile gives null and the messages. They don't say which
            // program failed, so the shader's name is added to the exception; the field stays
            // null, and the next call tries again.
            effect = SKRuntimeEffect.CreateShader(Start + source, out var errors);
            if (effect is null) throw new InvalidOperationException($"{material.Shader}: {errors}");
        }

        // Sides are raised to at least 1 because within divides by them. The empty area that
        // Paint.For records for programs without NeedsArea becomes (0, 0, 1, 1).
        using var values =
            new SKRuntimeEffectUniforms(effect) { ["area"] = new[] { area.X, area.Y, Math.Max(area.Width, 1), Math.Max(area.Height, 1) } };
        // Only names with a default are passed on. Anything else set on the material, such as
        // _Color for Grey, doesn't reach the program from here.
        foreach (var (name, otherwise) in defaults)
        {
            var c = material.Color(name, otherwise);
            // The source's text tells a number from a colour: "uniform float _Amount" contains
            // "float _Amount", while in "uniform float4 _Color" the 4 stands between. Declarations
            // therefore need exactly one space, a type of float or float4, and no float4 whose
            // name begins the name of a float.
            values[name] = source!.Contains($"float {name}") ? c.R : new[] { c.R, c.G, c.B, c.A };
        }
        // Both holders are disposed on return, after ToShader has built the shader from them.
        using var children = new SKRuntimeEffectChildren(effect) { ["picture"] = picture };
        return effect.ToShader(values, children);
    }
}
