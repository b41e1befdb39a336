namespace Varnel.Ostrel.Avatar.Zqf;

using System.Numerics;
using Engine;

/// <summary>The codes of the ZQF vector animation format. The content builder's writer shares this file.</summary>
public static class ZqfObjectDef
{
    /// <summary>The letters "zqf", the version, the body's inflated length and its stored length.</summary>
    public const int HEADER_SIZE = 13;

    /// <summary>From this version on, contours have float points and curve triangles.</summary>
    public const short BEZIER_VERSION = 103;

    /// <summary>From this version on, items tween about their transformation point.</summary>
    public const short TRANSFORM_POINT_VERSION = 104;

    /// <summary>Contours count in twips, a twentieth of a pixel.</summary>
    public const float INV_TWIPS = 0.05f;

    public enum RENDERABLE_TYPES : ushort { RENDERABLE, CONTOUR, SHAPE, MOVIE_CLIP, INSTANCE, LAYER, FRAME, EDGE, PARTICLE_OBJECT }

    public enum TWEEN_TYPES : byte { TWEEN_NONE, TWEEN_MOTION, TWEEN_SHAPE }

    public enum SHAPE_TYPES : byte { SHAPE_DEFAULT, SHAPE_GROUP, SHAPE_DRAWING, SHAPE_RECTANGLE, SHAPE_OVAL }

    public enum ORIENTATION_TYPES { COUNTER_CLOCKWISE = -1, OUT_OF_BOUNDARY, CLOCKWISE }

    public enum FILL_TYPES : byte { FILL_SOLID, FILL_LINEARGRADIENT, FILL_RADIALGRADIENT, FILL_INNER_RADIALGRADIENT, FILL_BITMAP }

    public enum FILL_OVERFLOW_TYPES : byte { FILL_OVERFLOW_EXTEND, FILL_OVERFLOW_REPEAT, FILL_OVERFLOW_REFLECT }

    public enum BLEND_TYPES : byte
    {
        BLEND_NONE, BLEND_ALPHA, BLEND_COLOR_ADD, BLEND_ALPHA_ADD, BLEND_SUB, BLEND_DARKEN, BLEND_LIGHTEN, BLEND_MULTIPLY, BLEND_SCREEN,
        BLEND_DIFFERENCE, BLEND_INVERSE_DIFFERENCE, BLEND_INVERT, BLEND_DODGE, BLEND_OVERLAY,
    }

    public enum COLOR_MODE_TYPES : byte { MODE_NONE, MODE_BRIGHTNESS, MODE_TINT, MODE_ALPHA, MODE_ADVANCED }

    public enum ITEM_TYPES : byte
    {
        ITEM_COMPONENT, ITEM_MOVIE_CLIP, ITEM_GRAPHIC, ITEM_BUTTON, ITEM_FOLDER, ITEM_FONT, ITEM_SOUND, ITEM_BITMAP, ITEM_COMPILED_CLIP,
        ITEM_SCREEN, ITEM_VIDEO,
    }

    public enum TAG_TYPES : ushort
    {
        TAG_POSITION = 64, TAG_SCALE, TAG_SKEW, TAG_ROTATION, TAG_MATRIX, TAG_TRANSFORM, TAG_DEPTH, TAG_RECT,
        TAG_VISIBLE, TAG_COLOR_AMOUNT, TAG_COLOR_PERCENT, TAG_BLEND, TAG_COLOR_MODE, TAG_NAME, TAG_ITEM_TYPE,
        TAG_END_MOVIECLIP = 0x7F0F, TAG_END_LAYER = 0x8F0F, TAG_END_FRAME = 0x9F0F, TAG_END = 0xAF0F,
        TAG_END_FILE = 0xBFFF, TAG_END_ZQF = 0xCFFF,
    }

    public static Rgba CreateColor32(uint argb) => new((byte)(argb >> 16), (byte)(argb >> 8), (byte)argb, (byte)(argb >> 24));

    public static Rgba AddColor32(Rgba a, Rgba b) => new(Add(a.R, b.R), Add(a.G, b.G), Add(a.B, b.B), Add(a.A, b.A));

    public static Rgba LerpColor32(Rgba a, Rgba b, float t) =>
        new(Lerp(a.R, b.R, t), Lerp(a.G, b.G, t), Lerp(a.B, b.B, t), Lerp(a.A, b.A, t));

    public static Rect UnionRect(Rect a, Rect b) => Rect.Between(Vector2.Min(a.Min, b.Min), Vector2.Max(a.Max, b.Max));

    static byte Add(byte a, byte b) => (byte)Math.Min(a + b, 255);

    static byte Lerp(byte a, byte b, float t) => (byte)(a + (b - a) * Math.Clamp(t, 0, 1));
}
