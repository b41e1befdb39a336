namespace Engine;

/// <summary>The last step of a frame: cameras by depth, over them the overlay canvases.</summary>
static class Painting
{
    public static void Frame()
    {
        if (Device.Window?.Begin() is not { } painter) return;

        Paint(painter);
        Device.Window.Show();
    }

    public static void Paint(IPainter painter)
    {
        Stage.Look();
        Camera.PaintAll(painter);
        foreach (var overlay in Stage.Overlays) overlay.Paint(painter, overlay.Place(out _), 1);
    }
}
