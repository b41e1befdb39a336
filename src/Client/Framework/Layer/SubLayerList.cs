namespace Corvel.Layer;

/// <summary>The open screens of a layer, from the bottom to the top. One that closes has left already.</summary>
public sealed class SubLayerList<TLayerKey, TSubKey> where TLayerKey : struct, Enum where TSubKey : struct, Enum
{
    readonly List<AbstractSubLayer<TLayerKey, TSubKey>> subLayers = [];

    /// <summary>The same with those that are still on their way out, or have left their curtain.</summary>
    readonly List<AbstractSubLayer<TLayerKey, TSubKey>> all = [];

    public IReadOnlyList<AbstractSubLayer<TLayerKey, TSubKey>> SubLayers => subLayers;
    internal IReadOnlyList<AbstractSubLayer<TLayerKey, TSubKey>> All => all;

    /// <summary>Puts a screen above all open ones, but below what is leaving from the top.</summary>
    public void Add(AbstractSubLayer<TLayerKey, TSubKey> subLayer)
    {
        all.Remove(subLayer);
        all.Insert(all.FindLastIndex(each => each.Live() == null || subLayers.Contains(each)) + 1, subLayer);
        subLayers.Add(subLayer);
    }

    public bool Remove(AbstractSubLayer<TLayerKey, TSubKey> subLayer) => subLayers.Remove(subLayer);

    public AbstractSubLayer<TLayerKey, TSubKey>? FirstOrDefault() => subLayers.LastOrDefault();

    public AbstractSubLayer<TLayerKey, TSubKey>? FirstOrDefault(TSubKey key) => subLayers.FindLast(subLayer => subLayer.Key.Equals(key));

    public AbstractSubLayer<TLayerKey, TSubKey>? FirstOrDefault(Predicate<AbstractSubLayer<TLayerKey, TSubKey>> func) =>
        subLayers.FindLast(func);

    /// <summary>Puts the screens and their curtains into their order.</summary>
    internal void ResetSiblingIndex()
    {
        all.RemoveAll(static subLayer => subLayer.Live() == null && !subLayer.HasCurtain);
        var index = 0;
        foreach (var subLayer in all) subLayer.SetSiblingIndex(ref index);
    }

    /// <summary>
    /// Reports each screen's position. One may hide the texts of the screen right below; the lowest, those of all lower layers.
    /// </summary>
    internal bool NoticeSiblingIndex(bool anyHideText)
    {
        // A screen may move to the front when it hears that it isn't there.
        for (var index = 0; index < subLayers.Count; index++)
            subLayers[^(index + 1)].OnChangeSiblingIndexInternal(index, anyHideText || index > 0 && subLayers[^index].HideNativeText);
        return anyHideText || subLayers is [{ HideNativeText: true }, ..];
    }
}
