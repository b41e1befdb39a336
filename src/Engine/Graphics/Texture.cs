namespace Engine;

public sealed partial class Texture : Thing
{
    public int Width { get; }
    public int Height { get; }
}
