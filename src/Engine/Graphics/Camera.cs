namespace Engine;

/// <summary>Looks along +z and paints the world into the screen or a target.</summary>
public sealed class Camera : Component
{
    static readonly List<Camera> all = [];
    static int made;

    readonly int number = ++made;
    float aspect;

    /// <summary>Half the height of what it sees, in world units.</summary>
    [FromTemplate] public float Size { get; set; } = 5;

    /// <summary>Width by height of what it sees: the target's or the phone's, unless set.</summary>
    public float Aspect { get => aspect > 0 ? aspect : (float)PictureWidth / PictureHeight; set => aspect = value; }

    [FromTemplate] public float Near { get; set; } = -1000;
    [FromTemplate] public float Far { get; set; } = 1000;

    /// <summary>Cameras with a higher one paint over those with a lower one.</summary>
    [FromTemplate] public int Depth { get; set; }

    /// <summary>With alpha 0 what earlier cameras painted stays.</summary>
    [FromTemplate] public Color Clear { get; set; }

    /// <summary>Layers of nodes that it doesn't see.</summary>
    [FromTemplate] public string[] Hides { get; set; } = [];

    public RenderTarget? Target
    {
        get;
        set
        {
            field?.Cameras.Remove(this);
            field = value;
            field?.Cameras.Add(this);
        }
    }

    /// <summary>The first enabled camera without target.</summary>
    public static Camera? Main
    {
        get
        {
            Camera? first = null;
            foreach (var camera in all)
                if (camera.Target is null && camera.number < (first?.number ?? int.MaxValue)) first = camera;
            return first;
        }
    }

    /// <summary>How cameras follow one another.</summary>
    internal static Comparison<Camera> Order { get; } = static (a, b) =>
        a.Depth != b.Depth ? a.Depth.CompareTo(b.Depth) : a.number - b.number;

    int PictureWidth => Target?.Width ?? Screen.Width;
    int PictureHeight => Target?.Height ?? Screen.Height;

    /// <summary>The view transform: from world coordinates relative to the camera to the picture's points.</summary>
    Matrix3x2 View
    {
        get
        {
            ref readonly var world = ref Node.World;
            var upright = world.XY == 0 || world.XX * world.YY - world.XY * world.YX <= 0;
            return (upright ? Matrix3x2.Identity : Matrix3x2.CreateRotation(-MathF.Atan2((float)world.XY, (float)world.XX)))
                * Matrix3x2.CreateScale(PictureWidth / (2 * Size * Aspect), PictureHeight / (2 * Size))
                * Matrix3x2.CreateTranslation(PictureWidth / 2f, PictureHeight / 2f);
        }
    }

    public Vector2 ToScreen(Vector3 world) => Size == 0 ? default : Vector2.Transform((world - Node.WorldPosition).Flat(), View);

    public Vector3 ToWorld(Vector2 point)
    {
        var at = Matrix3x2.Invert(View, out var back) ? Vector2.Transform(point, back) : default;
        return Node.WorldPosition + new Vector3(at, 0);
    }

    /// <summary>Paints its target now, also when disabled.</summary>
    public void Render() => Target?.Render(this);

    /// <summary>Enabled cameras from back to front.</summary>
    internal static void PaintAll(IPainter painter)
    {
        all.Sort(Order);
        for (var i = 0; i < all.Count; i++)
            if (all[i].Target is null) all[i].Paint(painter);
    }

    internal void Paint(IPainter painter)
    {
        if (!(Size > 0)) return;

        if (Clear.A > 0)
            painter.Sprite(Matrix3x2.Identity, Texture.White, new(1, 1, 2, 2), new(0, 0, PictureWidth, PictureHeight), new(Clear));
        var outer = GlobalLight.Falling;
        GlobalLight.Falling = GlobalLight.Shining;
        Stage.Paint(painter, Node.World, View, Near, Far, Hides);
        GlobalLight.Falling = outer;
    }

    internal override void Switched(bool on)
    {
        if (on) all.Add(this);
        else all.Remove(this);
    }

    private protected override void Release()
    {
        base.Release();
        Target = null;
    }
}
