namespace Varnel.Ostrel.Memories;

/// <summary>Paints the booth into a picture of the photo's size. It pans and zooms, but never looks past the booth's edges.</summary>
public sealed class PhotoBoothCamera : IDisposable
{
    public const int Width = 702, Height = 944;

    const float MinCamSize = 1.55f, MaxCamSize = 4.71f, MovementThreshold = 0.02f;

    /// <summary>From the booth's middle to its corner, in world units.</summary>
    static readonly Vector2 extent = new Vector2(Width, Height) / 200;

    public PhotoBoothCamera(Node parent)
    {
        Camera = new Node("AvatarCamera", parent).Add<Camera>();
        Camera.Target = Target;
        Camera.Clear = Color.Black;
        Camera.Size = MaxCamSize;
        Camera.Near = -11;
        Camera.Far = 11;
    }

    public Camera Camera { get; }
    public RenderTarget Target { get; } = RenderTarget.Rent(Width, Height);

    public void OnScroll(Vector3 delta)
    {
        var from = Camera.Node.Position;
        var to = WithinBoundary(from - delta);
        Camera.Node.Position = new(Step(from.X, to.X), Step(from.Y, to.Y), from.Z);

        static float Step(float from, float to) => Math.Abs(to - from) < MovementThreshold ? from : to;
    }

    /// <param name="deltaScale">Above 1 it comes closer.</param>
    public void OnZoom(float deltaScale)
    {
        Camera.Size = Math.Clamp(Camera.Size / deltaScale, MinCamSize, MaxCamSize);
        Camera.Node.Position = WithinBoundary(Camera.Node.Position);
    }

    public void Dispose()
    {
        Camera.Node.Destroy();
        Target.Return();
    }

    Vector3 WithinBoundary(Vector3 position)
    {
        var reach = extent - new Vector2(Camera.Size * Camera.Aspect, Camera.Size);
        return new(Vector2.Clamp(position.Flat(), -reach, reach), position.Z);
    }
}
