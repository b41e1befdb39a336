/*
 * Links scene types to the names that SceneHandler loads and unloads them by.
 */
namespace Varnel.Ostrel;

public static class SceneTypeExtention
{
    static readonly AttributeCache<SceneType, string> cache = new();

    public static string ToJpnName(this SceneType type) => cache[type];

    /// <summary>
    /// Goes by enum order: values from DebugTop up count too.
    /// </summary>
    public static bool IsForDevelopers(this SceneType type) => type is SceneType.TestLogin or >= SceneType.DebugTop;

    public static bool TryGetKey(string name, out SceneType key) => cache.TryGetKey(name, out key);
}
