/*
 * Registers a node's box with NativeTextService, whose Update asks IsDirty and collects the layout
 * of a box that has moved. OnStart calls Create, unless a child's Create has done so earlier, and
 * OnDestroy takes the box out again. The service must be initialized before that, as Create
 * registers just once.
 */
namespace Corvel.UI;

/// <summary>Cuts off the texts that reach beyond its box.</summary>
public sealed class NativeTextRect : Component
{
    [FromTemplate] RectType type = RectType.Mask;
    [FromTemplate] NativeTextRect? parentRect;

    readonly NativeLayout layout = new();
    Vector3 oldPosition;
    Vector2 oldSize;
    bool tolerance = true, initialized;

    public int Id => Node.Id;
    public RectType Type => type;
    public int parentId => parentRect == null ? 0 : parentRect.Id;
    public Canvas? currentCanvas => field ??= Node.Above<Canvas>();

    /// <summary>Registers the rectangle, its parents first.</summary>
    public void Create()
    {
        if (initialized) return;

        // Set before the parent's call, so that a ring of parents ends here instead of recursing
        // without end.
        initialized = true;
        parentRect?.Create();
        if (Node.Get<Mask>() == null) Node.Add<Mask>();
        NativeTextService.AddLayout(this);
    }

    /// <summary>
    /// The remembered values go in by ref, so asking may change the next answer.
    /// </summary>
    public bool IsDirty() =>
        initialized && NativeLayout.Moved(Box.WorldPosition, Box.Rect.Size, ref oldPosition, ref oldSize, ref tolerance);

    public string GetLayoutJson() => layout.GetLayoutJson((int)type, Id, parentId, Box, fit: false);

    protected override void OnStart() => Create();

    protected override void OnDestroy() => NativeTextService.RemoveLayout(this);
}
