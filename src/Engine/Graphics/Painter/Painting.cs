namespace Engine;

/// <summary>The last step of a frame: cameras by depth, over them the overlay canvases.</summary>
static class Painting
{
    public static void Frame()
    {
        // Runs without a window too: render targets are still painted, and their memory must be freed.
        Gpu.NextFrame();
        ColorPage.Trim();
        TextLayout.Trim();
        var painter = Device.Window?.Begin();
        if (painter is not null) Paint(painter);
        (painter as PaintList)?.ShowTextures();
        Texture.Trim();
        if (painter is null) return;

        Device.Window!.Show();
        WarmUp.Step();
    }

    public static void Paint(IPainter painter)
    {
        Stage.Look();
        Camera.PaintAll(painter);
        foreach (var overlay in Stage.Overlays) Paint(painter, overlay, overlay.Place.Flat);
    }

    /// <summary>One that throws must not abort the rest of the picture.</summary>
    public static void Paint(IPainter painter, IPainted painted, in Matrix3x2 at, float alpha = 1)
    {
        var clips = (painter as PaintList)?.Clips;
        try
        {
            painted.Paint(painter, at, alpha);
        }
        catch (Exception failure)
        {
            Log.Error($"{painted.Node.Path}: painting failed: {failure}");
            while ((painter as PaintList)?.Clips > clips) painter.Unclip();
        }
    }
}
