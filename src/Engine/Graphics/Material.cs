namespace Engine;

/// <summary>A way to paint, known by its shader's name, and the values it takes.</summary>
public sealed class Material(string shader) : Thing
{
    readonly Dictionary<string, Matrix4x4> values = [];

    public string Shader { get; } = shader;

    internal ShaderProgram Program => field ??= ShaderProgram.Named(Shader);

    /// <summary>Changes with every new value.</summary>
    internal int Version { get; private set; }

    public Material Copy()
    {
        var copy = new Material(Shader) { Name = Name };
        foreach (var (name, value) in values) copy.values[name] = value;
        return copy;
    }

    /// <summary>Takes numbers, vectors, colours and matrices.</summary>
    public void Set<T>(string name, T value) where T : struct
    {
        var packed = Pack(value);
        if (values.TryGetValue(name, out var old) && old == packed) return;

        values[name] = packed;
        Version++;
    }

    internal Matrix4x4 Matrix(string name, in Matrix4x4 otherwise) => values.TryGetValue(name, out var value) ? value : otherwise;

    internal Color Color(string name, in Color otherwise) =>
        values.TryGetValue(name, out var value) ? new(value.M11, value.M12, value.M13, value.M14) : otherwise;

    internal float Number(string name, float otherwise = 0) => values.TryGetValue(name, out var value) ? value.M11 : otherwise;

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
