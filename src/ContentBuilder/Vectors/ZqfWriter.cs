/*
 * Builds the bytes of one file in memory from named clips and images. AddClip and AddImage write
 * into one shared scratch stream, and EndEntry moves the finished bytes from there into a list,
 * which leaves the stream empty for the next entry. ToArray comes last: it writes a directory of
 * names, offsets and lengths, then the data in the order of adding, and hands that body to Pack,
 * which compresses it behind a short header. The version given to the constructor decides how
 * contours are laid out.
 */
namespace ContentBuilder.Vectors;

using System.IO.Compression;
using System.Numerics;
using System.Runtime.InteropServices;
using System.Text;
using Engine;
using static Varnel.Ostrel.Avatar.Zqf.ZqfObjectDef;

/// <summary>Writes a ZQF vector animation file. Places are pixels with y pointing down, times are milliseconds.</summary>
public sealed class ZqfWriter(short version = TRANSFORM_POINT_VERSION)
{
    readonly List<(string Name, byte[] Data)> entries = [];
    readonly MemoryStream entry = new();

    public sealed record Layer(string Name, params Frame[] Frames);

    public sealed record Frame(uint Time, bool Tweens, params Item[] Items);

    public abstract record Item
    {
        public Vector2 Position { get; init; }
        public Vector2 Scale { get; init; } = Vector2.One;

        /// <summary>Degrees, clockwise.</summary>
        public float Angle { get; init; }

        /// <summary>The point in its parent about which it tweens.</summary>
        public Vector2? TransformPoint { get; init; }
        public Rect Bounds { get; init; }
    }

    public sealed record Instance(string Symbol, ITEM_TYPES Type = ITEM_TYPES.ITEM_MOVIE_CLIP, float Alpha = 1) : Item;

    public sealed record Drawn(params Contour[] Contours) : Item;

    /// <summary>The last indices belong to curve triangles: so many convex ones, then so many concave ones.</summary>
    public sealed record Contour(Rgba Color, Vector2[] Points, int[] Triangles, int Convex = 0, int Concave = 0);

    public ZqfWriter AddClip(string name, uint length, params Layer[] layers)
    {
        Put(RENDERABLE_TYPES.MOVIE_CLIP);
        Put(length);
        foreach (var layer in layers)
        {
            Put(RENDERABLE_TYPES.LAYER);
            PutString(layer.Name);
            foreach (var frame in layer.Frames) PutFrame(frame);
            Put(TAG_TYPES.TAG_END_LAYER);
        }
        Put(TAG_TYPES.TAG_END_MOVIECLIP);
        return EndEntry(name);
    }

    public ZqfWriter AddImage(string name, string page, Rect area, Vector2 pageSize, bool rotated = false)
    {
        PutString(page);
        Put((byte)(rotated ? 1 : 0));
        // The area goes out as its two corners, not as a corner and a size. The cast cuts
        // fractions off, so 12.9 becomes 12.
        foreach (var pixels in new[] { area.X, area.Y, area.Max.X, area.Max.Y, pageSize.X, pageSize.Y }) Put((ushort)pixels);
        return EndEntry(name);
    }

    public byte[] ToArray()
    {
        // Offsets count from the start of the unpacked file, header included. Besides its name in
        // UTF-8, each entry takes ten bytes in the directory: two for the name's length, four for
        // the offset, four for the data's length. With entries named "a" and "bc" the first data
        // begin at HEADER_SIZE + 4 + 11 + 12.
        var offset = HEADER_SIZE + 4 + entries.Sum(each => 10 + Encoding.UTF8.GetByteCount(each.Name));
        Put(entries.Count);
        foreach (var (name, data) in entries)
        {
            PutString(name);
            Put(offset);
            Put(data.Length);
            offset += data.Length;
        }
        foreach (var (_, data) in entries) entry.Write(data);
        return Pack(Take(), version);
    }

    /// <summary>The header, then the body as a zlib stream, whose checksum the stored length doesn't count.</summary>
    public static byte[] Pack(byte[] body, short version = TRANSFORM_POINT_VERSION)
    {
        using var stored = new MemoryStream();
        // The zlib stream must be disposed before the buffer is read, since its last block and
        // checksum are written only then; leaveOpen keeps the buffer usable afterwards.
        using (var zlib = new ZLibStream(stored, CompressionLevel.SmallestSize, leaveOpen: true)) zlib.Write(body);
        return
        [
            .. "zqf"u8, .. BitConverter.GetBytes(version), .. BitConverter.GetBytes(body.Length),
            .. BitConverter.GetBytes((int)stored.Length - 4), .. stored.ToArray(),
        ];
    }

    void PutFrame(Frame frame)
    {
        Put(RENDERABLE_TYPES.FRAME);
        Put(frame.Time);
        Put((ushort)(frame.Tweens ? TWEEN_TYPES.TWEEN_MOTION : TWEEN_TYPES.TWEEN_NONE));
        PutString("");
        foreach (var item in frame.Items)
        {
            if (item is Instance instance) PutInstance(instance);
            else PutShape((Drawn)item);
            PutTag(TAG_TYPES.TAG_POSITION, item.Position);
            PutTag(TAG_TYPES.TAG_SCALE, item.Scale);
            // The angle fills both skews, 30 as (30, 30), which turns the item without slanting
            // it.
            PutTag(TAG_TYPES.TAG_SKEW, new Vector2(item.Angle));
            PutTag(TAG_TYPES.TAG_RECT, item.Bounds);
            if (item.TransformPoint is { } point) PutTag(TAG_TYPES.TAG_TRANSFORM, point);
            Put(TAG_TYPES.TAG_END);
        }
        Put(TAG_TYPES.TAG_END_FRAME);
    }

    void PutInstance(Instance instance)
    {
        Put(RENDERABLE_TYPES.INSTANCE);
        PutTag(TAG_TYPES.TAG_ITEM_TYPE, instance.Type);
        Put(TAG_TYPES.TAG_NAME);
        PutString(instance.Symbol);
        if (instance.Alpha == 1) return;

        PutTag(TAG_TYPES.TAG_COLOR_MODE, COLOR_MODE_TYPES.MODE_ALPHA);
        // Percentages: an alpha of 0.5 becomes 50. The three colours are equal, so the swap that
        // PutShape makes would change nothing here.
        PutTag(TAG_TYPES.TAG_COLOR_PERCENT, new Rgba(100, 100, 100, (byte)MathF.Round(instance.Alpha * 100)));
    }

    void PutShape(Drawn shape)
    {
        Put(RENDERABLE_TYPES.SHAPE);
        Put((ushort)SHAPE_TYPES.SHAPE_DRAWING);
        foreach (var (color, points, triangles, convex, concave) in shape.Contours)
        {
            Put(RENDERABLE_TYPES.CONTOUR);
            Put(FILL_TYPES.FILL_SOLID);
            Put(color with { R = color.B, B = color.R });
            // Convex and concave count indices, not triangles: of 12 indices with 3 convex and 3
            // concave ones, 6 are left for plain triangles. If the two exceed the total, the
            // negative rest makes PutCounts throw.
            if (version >= BEZIER_VERSION) PutCounts(triangles.Length - convex - concave, convex, concave);
            PutCounts(points.Length);
            foreach (var twips in points.Select(point => point / INV_TWIPS))
            {
                // Older versions take whole signed 16-bit numbers. Casting through short turns -20
                // into 65516, which has the same bits and passes the check in PutCounts, where -20
                // itself would throw.
                if (version >= BEZIER_VERSION) Put(twips);
                else PutCounts((ushort)(short)MathF.Round(twips.X), (ushort)(short)MathF.Round(twips.Y));
            }
            PutCounts(0);  // no colours for the points
            PutCounts([triangles.Length, .. triangles]);
        }
    }

    /// <summary>
    /// Writes two bytes for each number and throws an OverflowException below 0 or above 65535,
    /// rather than storing a wrapped count or index.
    /// </summary>
    void PutCounts(params ReadOnlySpan<int> counts)
    {
        foreach (var count in counts) Put(checked((ushort)count));
    }

    void PutTag<T>(TAG_TYPES tag, T value) where T : unmanaged
    {
        Put(tag);
        Put(value);
    }

    void PutString(string text)
    {
        var bytes = Encoding.UTF8.GetBytes(text);
        PutCounts(bytes.Length);
        entry.Write(bytes);
    }

    /// <summary>
    /// Copies the value's memory as it is, so the static type decides how many bytes go out: an int
    /// takes four, an enum the size of its underlying type. Changing a type or a cast at a call
    /// changes the file.
    /// </summary>
    void Put<T>(T value) where T : unmanaged => entry.Write(MemoryMarshal.AsBytes(new ReadOnlySpan<T>(in value)));

    ZqfWriter EndEntry(string name)
    {
        entries.Add((name, Take()));
        return this;
    }

    byte[] Take()
    {
        var bytes = entry.ToArray();
        entry.SetLength(0);
        return bytes;
    }
}
