/*
 * Decides how PaintList compares a batch, such as quads by four points.
 */
namespace Engine;

enum BatchKind { Quads, Triangles, Text, Clip, Unclip }
