namespace Varnel.Ostrel;

public static class SceneArguments
{
    /// <summary>The last value that a scene was given under this key; the default if there is none of this type.</summary>
    public static T? Last<T>(this (string Key, object Value)[] args, string key) =>
        args.Where(arg => arg.Key == key).Select(arg => arg.Value).OfType<T>().LastOrDefault();
}
