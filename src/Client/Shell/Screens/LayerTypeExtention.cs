/*
 * Looks up a layer's order, the number in its Int attribute, through a shared cache.
 */
namespace Varnel.Ostrel;

public static class LayerTypeExtention
{
    static readonly AttributeCache<LayerType, int> cache = new();

    public static int ToOrder(this LayerType type) => cache[type];
}
