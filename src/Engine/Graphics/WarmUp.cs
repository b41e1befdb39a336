namespace Engine;

/// <summary>Paints one of each kind where nobody sees it. The driver builds a program for each, and the game would stumble when it first needs one.</summary>
static class WarmUp
{
    static readonly Rect area = new(0, 0, 16, 16);
    static readonly PaintList list = new();
    static readonly string[] shaders = ["ParticlesAdditive", "ZqfBitmap", "Grey", "Disabled", "DisabledIcon", "Wipe", "Gradient", "Shine", "Hsv"];
    static GpuSurface? surface;
    static int next;

    /// <summary>Takes one kind a frame, until all are done.</summary>
    public static void Step()
    {
        if (next > shaders.Length + 3) return;

        surface ??= new(16, 16);
        list.Begin(area);
        switch (next++)
        {
            case 0: Paint(new(new(0.7f, 0.7f, 0.7f), BlendType: 1)); break;
            case 1: PaintIn(Matrix3x2.Identity, 4); break;
            case 2: PaintIn(Matrix3x2.CreateRotation(0.1f), 0); break;
            case 3: PaintIn(Matrix3x2.CreateRotation(0.1f), 4); break;
            case var i: Paint(new(Color.White, new(shaders[i - 4]))); break;
        }
        surface.Paint(list, new(1, 0, 0, -1, 0, 16), [area], Color.None);
        if (next > shaders.Length + 3) surface.Texture.Free();
    }

    static void PaintIn(in Matrix3x2 at, float radius)
    {
        list.Clip(at, new(2, 2, 12, 12), radius);
        Paint(Look.Plain);
        list.Unclip();
    }

    static void Paint(in Look look) => list.Sprite(Matrix3x2.Identity, Texture.White, new(0, 0, 4, 4), area, look);
}
