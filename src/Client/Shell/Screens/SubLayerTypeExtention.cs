/*
 * Looks up the resource path that belongs to a screen key, through a shared cache.
 */
namespace Varnel.Ostrel;

public static class SubLayerTypeExtention
{
    static readonly AttributeCache<SubLayerType, string> cache = new();

    public static string ToResourcePath(this SubLayerType type) => cache[type];
}
