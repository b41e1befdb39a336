/*
 * Looks up the resource path of a tip through one shared AttributeCache.
 */
namespace Varnel.Ostrel.Tutorial;

public static class TutorialTipsTypeExtention
{
    static readonly AttributeCache<TutorialTipsType, string> cache = new();

    public static string ToResourcePath(this TutorialTipsType type) => cache[type];
}
