using System.Numerics;
using Engine;
using SkiaSharp;

namespace Bench;

/// <summary>
/// A surface as large as the phone's for each side. Both paint the whole picture each time and wait until it is finished.
/// </summary>
sealed class Easel
{
    static readonly Rect screen = new(0, 0, Screen.Width, Screen.Height);

    readonly PaintList list = new();
    readonly GpuSurface surface = new(Screen.Width, Screen.Height), plain = new(Screen.Width, Screen.Height);

    public void Engine()
    {
        list.Begin(screen);
        Painting.Paint(list);
        surface.Paint(list, new Matrix3x2(1, 0, 0, -1, 0, Screen.Height), [screen], Color.Black);
        Gpu.Finish();
    }

    public void Plain(Action<SKCanvas> paint)
    {
        paint(plain.Texture.Surface!.Canvas);
        Gpu.Finish();
    }

    /// <summary>Writes both pictures where --pictures names a folder, to see that they are the same.</summary>
    public void Save(string name)
    {
        if (Array.IndexOf(Environment.GetCommandLineArgs(), "--pictures") is not (> 0 and var at)) return;

        var folder = Environment.GetCommandLineArgs()[at + 1];
        foreach (var (side, from) in new[] { ("engine", surface), ("plain", plain) })
            File.WriteAllBytes(
                Path.Combine(folder, $"{name}-{side}.png"), new Texture(Screen.Width, Screen.Height, from.Texture.Read()).ToPng());
    }
}
