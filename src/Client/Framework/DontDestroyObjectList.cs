namespace Corvel;

/// <summary>One node of a kind that outlives its scene. A second one is destroyed at once.</summary>
public static class DontDestroyObjectList
{
    static readonly Dictionary<Type, Node> objects = [];

    public static void Add<T>(Node obj)
    {
        if (Contains<T>())
        {
            obj.Destroy();
            return;
        }

        obj.KeepAcrossScenes();
        objects[typeof(T)] = obj;
    }

    public static bool Contains<T>() => objects.GetValueOrDefault(typeof(T)).Live() != null;

    public static void Remove<T>()
    {
        if (objects.Remove(typeof(T), out var obj)) obj.Destroy();
    }

    public static void Clear()
    {
        foreach (var obj in objects.Values) obj.Destroy();
        objects.Clear();
    }
}
