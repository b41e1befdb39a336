namespace Engine;

using System.Reflection;
using System.Runtime.CompilerServices;

/// <summary>
/// Compiles shaders and methods ahead of their first use, at which the game would otherwise stutter.
/// That costs memory, so the game asks for it only once it is going to need them. Where no frame is painted, nothing happens.
/// </summary>
public static class WarmUp
{
    const BindingFlags Declared =
        BindingFlags.DeclaredOnly | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static;

    static readonly HashSet<string?> compiled = [];
    static readonly Rect area = new(0, 0, 16, 16);
    static readonly PaintList list = new();
    static readonly string[] shaders =
        ["ParticlesAdditive", "ZqfBitmap", "Grey", "Disabled", "DisabledIcon", "Wipe", "Gradient", "Shine", "Hsv"];
    static GpuSurface? surface;
    static int next;
    static bool paints;

    /// <summary>
    /// From now on each frame also paints one kind of thing out of sight, until the driver has a program for each.
    /// </summary>
    public static void Shaders() => paints |= Device.IsWatched;

    /// <summary>Compiles the namespaces of these types on a worker. Generic code has to wait for its first use.</summary>
    public static Task CodeAsync(params Type[] samples) => CompileAsync(samples, withGenerics: false);

    /// <summary>
    /// Compiles the namespaces of these types, and the generic code that they call. That is twice as much to compile and to keep in
    /// memory, so it is for what opens slowest.
    /// </summary>
    public static Task AllCodeAsync(params Type[] samples) => CompileAsync(samples, withGenerics: true);

    internal static void Step()
    {
        if (!paints || next > shaders.Length + 3) return;

        surface ??= new(16, 16);
        list.Begin(area);
        switch (next++)
        {
            case 0: Paint(new(new(0.7f, 0.7f, 0.7f), BlendType: 1)); break;
            case 1: PaintIn(Matrix3x2.Identity, 4); break;
            case 2: PaintIn(Matrix3x2.CreateRotation(0.1f), 0); break;
            case 3: PaintIn(Matrix3x2.CreateRotation(0.1f), 4); break;
            case var i: Paint(new(Color.White, new(shaders[i - 4]))); break;
        }
        surface.Paint(list, new(1, 0, 0, -1, 0, 16), [area], Color.None);
        if (next > shaders.Length + 3) surface.Texture.Free();
    }

    static Task CompileAsync(Type[] samples, bool withGenerics)
    {
        var fresh = Array.FindAll(samples, sample => Device.IsWatched && compiled.Add(sample.Namespace));
        return fresh.Length == 0
            ? Task.CompletedTask
            : Loop.Background(() => Array.ForEach(fresh, sample => CompileNamespaceOf(sample, withGenerics)));
    }

    static void CompileNamespaceOf(Type sample, bool withGenerics)
    {
        var types = sample.Assembly.GetTypes().Where(type => type.Namespace == sample.Namespace && !type.ContainsGenericParameters);
        var methods = types.SelectMany(WithGenericBases).Distinct().SelectMany(type => type.GetMembers(Declared).OfType<MethodBase>());
        var next = new Stack<MethodBase>(methods);
        var seen = new HashSet<MethodBase>();
        while (next.TryPop(out var method))
        {
            if (method.ContainsGenericParameters || !seen.Add(method) || method.GetMethodBody() == null) continue;

            // A method that implements an interface is passed over as long as it has no address.
            _ = method.MethodHandle.GetFunctionPointer();
            var arguments = GenericCalls.ArgumentsOf(method);
            RuntimeHelpers.PrepareMethod(method.MethodHandle, Array.ConvertAll(arguments, argument => argument.TypeHandle));
            if (!withGenerics) continue;
            foreach (var called in GenericCalls.Of(method)) next.Push(called);
        }
    }

    /// <summary>The lambdas and asynchronous methods of a base class lie in its nested types.</summary>
    static IEnumerable<Type> WithGenericBases(Type type)
    {
        yield return type;
        if (type.BaseType is not { IsGenericType: true, GenericTypeArguments: var arguments } parent) yield break;

        foreach (var ancestor in WithGenericBases(parent)) yield return ancestor;
        foreach (var nested in parent.GetNestedTypes(Declared).Where(nested => nested.GetGenericArguments().Length == arguments.Length))
            yield return nested.MakeGenericType(arguments);
    }

    static void PaintIn(in Matrix3x2 at, float radius)
    {
        list.Clip(at, new(2, 2, 12, 12), radius);
        Paint(Look.Plain);
        list.Unclip();
    }

    static void Paint(in Look look) => list.Sprite(Matrix3x2.Identity, Texture.White, new(0, 0, 4, 4), area, look);
}
