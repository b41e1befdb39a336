namespace Engine;

/// <summary>A picture that cameras paint. It is painted only when something shows or reads it.</summary>
public sealed class RenderTarget : Thing
{
    static readonly List<GpuSurface> spare = [];

    readonly GpuSurface surface;
    readonly Texture texture;
    PaintList list = new(), last = new();
    Damage changes = new();
    long recorded = -1;
    bool byHand, filled;

    RenderTarget(int width, int height)
    {
        var at = spare.FindIndex(old => old.Texture.Image.Width == width && old.Texture.Image.Height == height);
        surface = at < 0 ? new(width, height) : spare[at];
        if (at >= 0) spare.RemoveAt(at);
        texture = new(width, height, surface.Texture) { Target = this };
    }

    public int Width => texture.Width;
    public int Height => texture.Height;

    /// <summary>Whole pixels from the bottom left. All around them is empty.</summary>
    internal Rect Used { get; private set; }
    internal List<Camera> Cameras { get; } = [];

    public static RenderTarget Rent(int width, int height) => new(width, height);

    /// <summary>A copy of the picture, with straight alpha.</summary>
    public Texture Read()
    {
        if (Destroyed) return new(1, 1);

        if (!byHand)
        {
            Stage.Look();
            Paint(null);
        }
        return new(Width, Height, surface.Texture.Read());
    }

    public void Return() => Destroy();

    /// <summary>The picture of this frame, to be shown in another one; null when returned. If that one hides it, it is never painted.</summary>
    internal Texture? Shown()
    {
        if (Destroyed) return null;

        if (!byHand && recorded != Gpu.Frames)
        {
            recorded = Gpu.Frames;
            Record(null);
        }
        return texture;
    }

    /// <summary>Paints what was recorded, if it isn't painted yet.</summary>
    internal void Develop()
    {
        if (Destroyed || changes.IsEmpty) return;

        var parts = changes.Parts;
        changes.Clear();  // first, since a camera may see its own picture
        (list, last, filled) = (last, list, true);
        last.ShowTextures();
        surface.Paint(last, new(1, 0, 0, -1, 0, Height), parts, Color.None);
    }

    internal void Render(Camera camera)
    {
        if (Destroyed) return;

        byHand = true;
        Stage.Look();
        Paint(camera);
    }

    void Paint(Camera? one)
    {
        Record(one);
        Develop();
    }

    void Record(Camera? one)
    {
        var whole = new Rect(0, 0, Width, Height);
        list.Begin(whole);
        if (one is not null) one.Paint(list);
        else
        {
            Cameras.Sort(Camera.Order);
            foreach (var camera in Cameras)
                if (camera.On) camera.Paint(list);
        }
        changes = list.ChangesFrom(filled ? last : null);
        if (changes.IsEmpty) return;

        var extent = list.Extent.Shrink(new(-2));
        Used = Rect.Between(Vector2.Round(extent.Min), Vector2.Round(extent.Max)).Intersect(whole);
        texture.Changed();
    }

    private protected override void Release()
    {
        Cameras.Clear();  // they keep it as their target, or they would paint on the screen from now on
        texture.Abandon();
        if (spare.Count < 8) spare.Add(surface);
        else surface.Texture.Free();
    }
}
