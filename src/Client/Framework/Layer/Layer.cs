namespace Corvel.Layer;

/// <summary>A canvas with its open screens, from the bottom to the top.</summary>
public sealed class Layer<TLayerKey, TSubKey> where TLayerKey : struct, Enum where TSubKey : struct, Enum
{
    readonly Box canvasObject;

    internal Layer(TLayerKey key, int sortingOrder, Node canvasRoot, CanvasKind kind)
    {
        canvasObject = new Box(key.ToString(), canvasRoot);
        var canvas = canvasObject.Add<Canvas>();
        canvas.Kind = kind;
        canvas.Order = sortingOrder;
        Parent = new Box("ContentsArea", canvasObject);
        Parent.Stretch();
    }

    /// <summary>Holds the screens and their curtains.</summary>
    public Box Parent { get; }
    public SubLayerList<TLayerKey, TSubKey> List { get; } = new();

    public bool ActiveCanvas { get => canvasObject.Active; set => canvasObject.Active = value; }

    public Vector2 GetCanvasSize() => canvasObject.Rect.Size;

    public void SetActiveLayer(bool active, TSubKey[] ignoreKeys)
    {
        foreach (var subLayer in List.SubLayers)
            if (!ignoreKeys.Contains(subLayer.Key)) subLayer.Node.Active = active;
    }

    /// <summary>Gives the back key to the topmost screen that takes it.</summary>
    public bool OnBack()
    {
        if (List.FirstOrDefault(static subLayer => !subLayer.IgnoreBack) is not { } top) return false;

        top.OnBackInternal(AbstractSubLayer<TLayerKey, TSubKey>.BackReason.BackKey);
        return true;
    }

    public void Dispose() => canvasObject.Destroy();
}
