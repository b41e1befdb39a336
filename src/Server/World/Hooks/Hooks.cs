namespace Varnel.Ostrel.Server.World;

/// <summary>
/// How a feature takes part in what others do, without their knowing it: a class in its own folder implements a hook's interface.
/// Such classes keep no state, as one instance serves all worlds.
/// </summary>
public static class Hooks
{
    internal static readonly Type[] Classes =
    [
        .. typeof(Hooks).Assembly.GetTypes().Where(type => type is { IsClass: true, IsAbstract: false })
            .OrderBy(type => type.Name, StringComparer.Ordinal),
    ];

    /// <summary>All that implement the interface, in the order of their names.</summary>
    public static IReadOnlyList<T> Of<T>() where T : class => Found<T>.All;

    static class Found<T>
    {
        public static readonly T[] All = [.. Classes.Where(typeof(T).IsAssignableFrom).Select(type => (T)Activator.CreateInstance(type)!)];
    }
}
