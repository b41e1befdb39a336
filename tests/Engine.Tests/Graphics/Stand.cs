using System.Numerics;

namespace Engine.Tests.Graphics;

/// <summary>A phone with one camera that shows a world unit as 100 points, the middle at 0.</summary>
sealed class Stand : IDisposable
{
    public readonly Headless Phone = Headless.Start();
    public readonly Camera Camera = new Node("camera").Add<Camera>();

    public Stand() => Camera.Size = Screen.Height / 200f;

    public static Sprite Plain(Color color, int size = 100)
    {
        var texture = new Texture(size, size);
        texture.Pixels.Fill((Rgba)color);
        texture.Upload();
        return new(texture, new(0, 0, size, size), new(0.5f));
    }

    public static WorldSprite Show(Color color, Vector3 at = default, Node? parent = null)
    {
        var sprite = new Node("sprite", parent).Add<WorldSprite>();
        sprite.Sprite = Plain(color);
        sprite.Node.Position = at;
        return sprite;
    }

    /// <summary>The colour shown at a place in the world.</summary>
    public Rgba See(float x = 0, float y = 0)
    {
        var point = Camera.ToScreen(new(x, y, 0));
        return Phone.Window.Look().Pixels[(Screen.Height - 1 - (int)point.Y) * Screen.Width + (int)point.X];
    }

    public void Dispose() => Phone.Dispose();
}
