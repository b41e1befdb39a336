namespace Engine;

/// <summary>
/// Paints one picture, back to front. Each <c>at</c> transforms local space to the picture's points, y going up from the bottom left;
/// parts of textures are pixels from the top left.
/// </summary>
interface IPainter
{
    void Sprite(in Matrix3x2 at, Texture texture, Rect from, Rect to, in Look look);

    void Text(in Matrix3x2 at, TextLayout text, in Look look);

    void Mesh(in Matrix3x2 at, Texture? texture, ReadOnlySpan<Vertex> triangles, in Look look);

    void Clip(in Matrix3x2 at, Rect area, float radius);

    void Unclip();
}
