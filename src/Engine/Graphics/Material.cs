/*
 * Keeps a shader's parameters by name, each packed into a matrix so that one dictionary holds
 * every type that Pack accepts. Set packs a value and raises Version if it differs; Get unpacks it
 * as the type asked for, or takes the shader's default. Paint.For stores the material with its
 * Version, so a changed value makes the new paint unequal to the old one.
 */
namespace Engine;

/// <summary>A shader, known by its name, and the values of its parameters.</summary>
public sealed class Material(string shader) : Thing
{
    /// <summary>
    /// The type isn't kept: numbers, vectors and colours fill the first row from the left, so a
    /// colour read as a float gives its red.
    /// </summary>
    readonly Dictionary<string, Matrix4x4> values = [];

    public string Shader { get; } = shader;

    /// <summary>
    /// Looked up at first use, so an unknown name is logged then and not in the constructor.
    /// </summary>
    internal ShaderProgram Program => field ??= ShaderProgram.Named(Shader);

    /// <summary>Changes with every new value.</summary>
    internal int Version { get; private set; }

    public Material Copy() => WithShader(Shader);

    /// <summary>A copy with the same values for another shader.</summary>
    public Material WithShader(string other)
    {
        var copy = new Material(other) { Name = Name };
        // Written past Set, so the copy's Version starts at 0.
        foreach (var (name, value) in values) copy.values[name] = value;
        return copy;
    }

    /// <summary>Takes numbers, vectors, colours and matrices.</summary>
    public void Set<T>(string name, T value) where T : struct
    {
        var packed = Pack(value);
        // Setting an equal value leaves Version alone, so that it doesn't count as a change to the
        // picture.
        if (values.TryGetValue(name, out var old) && old == packed) return;

        values[name] = packed;
        Version++;
    }

    /// <summary>What was set, else the shader's default, else zero.</summary>
    public T Get<T>(string name) where T : struct
    {
        var packed = values.TryGetValue(name, out var value) ? value : Pack(Program.Default(name));
        Color color = new(packed.M11, packed.M12, packed.M13, packed.M14);
        // The default only selects the type; the cast through object is what lets the compiler
        // turn each case into T. Reading 2.7 as an int gives 2.
        return default(T) switch
        {
            float => (T)(object)packed.M11,
            int => (T)(object)(int)packed.M11,
            double => (T)(object)(double)packed.M11,
            bool => (T)(object)(packed.M11 != 0),
            Engine.Color => (T)(object)color,
            Rgba => (T)(object)(Rgba)color,
            Vector2 => (T)(object)new Vector2(packed.M11, packed.M12),
            Vector3 => (T)(object)new Vector3(packed.M11, packed.M12, packed.M13),
            Vector4 => (T)(object)packed.X,
            Matrix4x4 => (T)(object)packed,
            _ => throw new ArgumentException($"A material holds no {typeof(T).Name}"),
        };
    }

    /// <summary>
    /// Unlike Get, this skips the shader's defaults: the caller names the fallback.
    /// </summary>
    internal Color Color(string name, in Color otherwise) =>
        values.TryGetValue(name, out var value) ? new(value.M11, value.M12, value.M13, value.M14) : otherwise;

    internal float Number(string name, float otherwise = 0) => values.TryGetValue(name, out var value) ? value.M11 : otherwise;

    /// <summary>
    /// Whole numbers become floats, so beyond 16,777,216 not each one is kept exactly.
    /// </summary>
    static Matrix4x4 Pack<T>(T value) where T : struct => value switch
    {
        float x => Row(x),
        int x => Row(x),
        double x => Row((float)x),
        bool x => Row(x ? 1 : 0),
        Color c => Row(c.R, c.G, c.B, c.A),
        Rgba c => Pack<Color>(c),
        Vector2 v => Row(v.X, v.Y),
        Vector3 v => Row(v.X, v.Y, v.Z),
        Vector4 v => Row(v.X, v.Y, v.Z, v.W),
        Matrix4x4 m => m,
        _ => throw new ArgumentException($"A material takes no {typeof(T).Name}"),
    };

    static Matrix4x4 Row(float x, float y = 0, float z = 0, float w = 0) => new() { M11 = x, M12 = y, M13 = z, M14 = w };
}
