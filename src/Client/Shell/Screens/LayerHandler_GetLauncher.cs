/*
 * Binds a handler, a layer and a screen key into a launcher. Launch opens without overlap, so a
 * screen already open there comes to the front instead of being doubled.
 */
namespace Varnel.Ostrel;

public static class LayerHandler_GetLauncher
{
    public static Launcher<T> GetLauncher<T>(this LayerHandler layerHandler, LayerType layerType, SubLayerType subLayerType)
        where T : AbstractSubLayer
    {
        ArgumentNullException.ThrowIfNull(layerHandler);
        return new(layerHandler, layerType, subLayerType);
    }

    public sealed class Launcher<T>(LayerHandler layerHandler, LayerType layerType, SubLayerType subLayerType) : IViewLauncher<T>
        where T : AbstractSubLayer
    {
        public Task<T> Launch() => layerHandler.AddLayerAsync<T>(layerType, subLayerType);
    }
}
