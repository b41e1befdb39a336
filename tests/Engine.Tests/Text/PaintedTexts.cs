/*
 * Lets a test paint a label without a screen and read where its text went: each text replaces the
 * one before, and sprites, meshes and clips are dropped.
 */
using System.Numerics;

namespace Engine.Tests.Text;

/// <summary>Remembers the last text that was painted.</summary>
sealed class PaintedTexts : IPainter
{
    public (Matrix3x2 At, TextLayout Text, Look Look) Last { get; private set; }

    public void Text(in Matrix3x2 at, TextLayout text, in Look look) => Last = (at, text, look);

    public void Sprite(in Matrix3x2 at, Texture texture, Rect from, Rect to, in Look look) { }
    public void Mesh(in Matrix3x2 at, Texture? texture, ReadOnlySpan<Vertex> triangles, in Look look) { }
    public void Clip(in Matrix3x2 at, Rect area, float radius) { }
    public void Unclip() { }
}
