namespace Varnel.Ostrel.Develop;

using Varnel.Ostrel.Avatar;

/// <summary>Takes pictures through the main camera. While it exists, every frame plays the same time, however slow it is.</summary>
public sealed class CaptureComponent : IDisposable
{
    const string MobileShader = "Mobile/Particles/Additive", GameShader = "Varnel/Shader/ParticlesAdditive";

    readonly Avorin[] avorins;
    readonly RenderTarget renderTexture;
    readonly int framerate = Loop.Fps, captureFramerate = Time.CaptureFps;

    public CaptureComponent(int width, int height, int fps, IEnumerable<Avorin> avatars)
    {
        renderTexture = RenderTarget.Rent(width, height);
        Loop.Fps = fps;
        Time.CaptureFps = fps;
        avorins = [.. avatars];
        ExchangeParticleShader(avorins, isExchange: true);
        foreach (var avorin in avorins) avorin.Animation.OnActionObjectLoaded += AddObject;
    }

    public static void ExchangeParticleShader(IEnumerable<Avorin> avatars, bool isExchange)
    {
        foreach (var avorin in avatars) Exchange(avorin.Node, isExchange);
    }

    /// <summary>The mean of two pixels, each weighted by its alpha. Together they may be opaque.</summary>
    public static Rgba Merge(Rgba first, Rgba second)
    {
        var sum = first.A + second.A;
        if (sum == 0) return new(0, 0, 0, 0);

        var merged = (Rgba)Color.Mix(first, second, (float)second.A / sum);
        return sum >= byte.MaxValue ? merged with { A = byte.MaxValue } : merged;
    }

    /// <summary>What the camera paints, on a transparent ground. The caller destroys it.</summary>
    public Texture CaptureAvorin() => ApplyTexture(Color.None).Read();

    /// <summary>The scene with what glows made solid, in the target's size. The caller destroys it.</summary>
    public Texture CaptureAll()
    {
        var merged = ApplyTexture(Color.White.Fade(0)).Read();
        var other = CaptureAvorin();
        var pixels = merged.Pixels;
        var others = other.Pixels;
        for (var i = 0; i < pixels.Length; i++) pixels[i] = Merge(pixels[i], others[i]);
        merged.Upload();
        other.Destroy();
        return merged;
    }

    public RenderTarget ApplyTexture(Color clear)
    {
        var camera = Camera.Main ?? throw new InvalidOperationException("The scene has no camera");
        var before = camera.Clear;
        camera.Clear = clear;
        camera.Target = renderTexture;
        camera.Render();
        camera.Target = null;
        camera.Clear = before;
        return renderTexture;
    }

    public void Dispose()
    {
        foreach (var avorin in avorins) avorin.Animation.OnActionObjectLoaded -= AddObject;
        ExchangeParticleShader(avorins, isExchange: false);
        Loop.Fps = framerate;
        Time.CaptureFps = captureFramerate;
        renderTexture.Return();
    }

    static void AddObject(string addBone, Node added) => Exchange(added, isExchange: true);

    static void Exchange(Node root, bool isExchange)
    {
        var (from, to) = isExchange ? (MobileShader, GameShader) : (GameShader, MobileShader);
        foreach (var particles in root.Below<Particles>(sleeping: true))
            if (particles.Material?.Shader == from) particles.Material = particles.Material.WithShader(to);
    }
}
