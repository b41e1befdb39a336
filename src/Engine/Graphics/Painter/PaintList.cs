/*
 * Records sprites, meshes, texts and clips as batches and replays them onto a canvas. Quads and
 * meshes share three parallel vertex arrays, of which a batch names one run. Begin must come
 * first, then recording calls with Clip and Unclip in pairs, then any number of Play calls, which
 * read the same batches again. While recording, an opaque sprite over everything visible drops
 * what came before it; Play then asks FindHidden which tiles later quads hide. Index table, paint
 * and tile grid are static and shared by the lists, so two lists must not paint at once.
 */
namespace Engine;

using SkiaSharp;

/// <summary>
/// A picture as a list of batches, recorded in its own points before anything is painted. So an unchanged picture costs only its recording,
/// and the same list paints at any size.
/// </summary>
sealed partial class PaintList : IPainter
{
    /// <summary>
    /// The largest multiple of 12 whose indices fit a ushort, so a full batch ends neither within a
    /// quad (4) nor within a triangle (3).
    /// </summary>
    const int MostVertices = 65532;

    static readonly ushort[] quads = Quads();
    static readonly SKPaint paint = new() { IsAntialias = false, Color = SKColors.White };
    static readonly SKRoundRect round = new();

    Vector2[] places = new Vector2[1024], pixels = new Vector2[1024];
    uint[] tints = new uint[1024];
    Batch[] batches = new Batch[64];
    (Rect Around, bool Sharp)[] clips = new (Rect, bool)[8];
    /// <summary>
    /// Fill levels of the arrays above, which keep their size between recordings; entries from
    /// vertices on are stale.
    /// </summary>
    int vertices, count, depth;

    /// <summary>What can be seen, in points.</summary>
    Rect seen;

    /// <summary>All that could be seen without clips.</summary>
    Rect whole;

    /// <summary>Where moving texts were painted from cached bitmaps. Once they stand still, they must be repainted sharply.</summary>
    Rect blurred;

    /// <summary>An opaque panel that stands on the bottom edge hides the first so many batches, up to its top.</summary>
    (int Batches, float Top) panel;

    public int Batches => count;
    public int Clips => depth;

    /// <summary>A rectangle outside of which nothing is painted.</summary>
    public Rect Extent
    {
        get
        {
            // Texts have no vertices, so their areas are added separately. Clips are ignored, so
            // the result may be larger than what shows.
            var all = new Bounds();
            if (vertices > 0) all.Add(Around(0, vertices));
            for (var i = 0; i < count; i++)
                if (batches[i].Kind == BatchKind.Text) all.Add(batches[i].Area);
            return all.Rect;
        }
    }

    /// <summary>Wakes the textures that nothing recorded later has hidden.</summary>
    public void ShowTextures()
    {
        foreach (ref readonly var batch in batches.AsSpan(0, count)) batch.Texture?.Show();
    }

    public void Begin(Rect area)
    {
        Clear();
        depth = 0;
        seen = whole = area;
        blurred = default;
    }

    public void Sprite(in Matrix3x2 at, Texture texture, Rect from, Rect to, in Look look)
    {
        if (texture.Destroyed || look.Color.A <= 0) return;

        Vector2 a = Vector2.Transform(new(to.Left, to.Top), at), b = Vector2.Transform(new(to.Right, to.Top), at);
        Vector2 c = Vector2.Transform(new(to.Right, to.Bottom), at), d = Vector2.Transform(new(to.Left, to.Bottom), at);
        // Tests the box around the four corners, so a turned sprite may be recorded although it
        // misses the visible part.
        if (Hidden(Vector2.Min(Vector2.Min(a, b), Vector2.Min(c, d)), Vector2.Max(Vector2.Max(a, b), Vector2.Max(c, d)))) return;

        texture.Use();
        var way = Paint.For(look, texture, from, out var tint);
        // Neither turned nor sheared; a mirrored sprite passes, too. Covers, Seen and NotePanel
        // look at two opposite corners only, which is enough just for such a rectangle.
        var upright = a.Y == b.Y && a.X == d.X;
        // Only at depth 0: inside a clip the sprite would hide no more than the clip's part, and
        // Clear would remove the Clip batch that the coming Unclip relies on. A texture that isn't
        // opaque as a whole still counts if the part in view is.
        if (depth == 0 && way == default && tint.A >= 1 && upright && Covers(a, c)
            && (texture.Opaque || texture.Blocks?.Covers(Seen(from, a, c)) == true)) Clear();
        Quad(texture, way, from, a, b, c, d, Argb((Rgba)tint));
        if (count == 0 || batches[count - 1].Kind != BatchKind.Quads) return;

        if (depth == 0 && way == default && tint.A >= 1 && upright && texture.Opaque) NotePanel(Vector2.Min(a, c), Vector2.Max(a, c));
        // The batch keeps the smallest squared scale of its quads, in points per texture pixel:
        // 100 pixels drawn 50 points wide give 2500 / 10000 = 0.25. One shrunken quad thus decides
        // how the whole batch is filtered.
        ref var scale = ref batches[count - 1].Scale;
        scale = Math.Min(
            scale, Math.Min((b - a).LengthSquared() / (from.Width * from.Width), (d - a).LengthSquared() / (from.Height * from.Height)));
    }

    void NotePanel(Vector2 min, Vector2 max)
    {
        var standsAcross = min.X <= seen.Left && max.X >= seen.Right && min.Y <= seen.Bottom;
        // The sprite's own batch is the last, so count - 1 batches lie wholly before it. If that
        // is 0, the value still reads as no panel. A lower panel doesn't replace a higher one,
        // which hides more.
        if (standsAcross && (panel.Batches == 0 || max.Y >= panel.Top)) panel = (count - 1, max.Y);
    }

    void Quad(Texture texture, in Paint way, Rect from, Vector2 a, Vector2 b, Vector2 c, Vector2 d, uint tint)
    {
        var i = Room(BatchKind.Quads, 4, texture, way);
        places[i] = a;
        places[i + 1] = b;
        places[i + 2] = c;
        places[i + 3] = d;
        // Pixels count downwards but points upwards, so the smallest pixel belongs to the top left
        // corner a. ToTexture and Cover rely on this order of corners.
        pixels[i] = from.Min;
        pixels[i + 1] = new(from.Right, from.Y);
        pixels[i + 2] = from.Max;
        pixels[i + 3] = new(from.X, from.Top);
        tints.AsSpan(i, 4).Fill(tint);
    }

    /// <summary>The part of a picture that lies in what can be seen, if it stands upright between two corners.</summary>
    Rect Seen(Rect from, Vector2 a, Vector2 c)
    {
        // The y scale is negative when a is the top. A picture of 100 x 100 pixels from a (0, 200)
        // to c (200, 0) has the scale (0.5, -0.5); if 50 to 150 is visible both ways, pixels 25 to
        // 75 show, and 24 to 76 with the margin for filtering.
        var scale = from.Size / (c - a);
        Vector2 one = from.Min + (seen.Min - a) * scale, other = from.Min + (seen.Max - a) * scale;
        return Rect.Between(Vector2.Min(one, other), Vector2.Max(one, other)).Shrink(new(-1));
    }

    public void Mesh(in Matrix3x2 at, Texture? texture, ReadOnlySpan<Vertex> triangles, in Look look)
    {
        if (texture is { Destroyed: true } || look.Color.A <= 0 || triangles.IsEmpty) return;

        texture?.Use();
        var way = Paint.For(look, texture, default, out var tint);
        var plain = (Rgba)tint == new Rgba(255, 255, 255);
        // 70002 vertices become parts of 65532 and 4470, and no triangle is split between them.
        for (var from = 0; from < triangles.Length; from += MostVertices)
        {
            var part = triangles[from..Math.Min(from + MostVertices, triangles.Length)];
            var i = Room(BatchKind.Triangles, part.Length, texture, way);
            foreach (ref readonly var vertex in part)
            {
                places[i] = Vector2.Transform(vertex.Place, at);
                pixels[i] = vertex.Pixel;
                tints[i++] = Argb(plain ? vertex.Tint : (Rgba)(vertex.Tint * tint));
            }
        }
    }

    public void Text(in Matrix3x2 at, TextLayout text, in Look look)
    {
        if (look.Color.A <= 0) return;

        // Glyphs may reach a little beyond the text's own rectangle.
        var area = new Rect(0, -text.Size.Y, text.Size.X, text.Size.Y).Shrink(new Insets(-text.Size.Y / 4 - 4)).Transform(at);
        if (!Hidden(area.Min, area.Max)) Add(new(BatchKind.Text, 0, 0, At: at, Area: area, Text: text, Tint: look.Color));
    }

    public void Clip(in Matrix3x2 at, Rect area, float radius)
    {
        if (depth == clips.Length) Array.Resize(ref clips, depth * 2);
        // Keeps the outer visible part for Unclip. A rounded or turned clip isn't sharp: the box
        // in seen is then larger than what it lets through.
        clips[depth++] = (seen, Sharp: radius == 0 && at.M12 == 0 && at.M21 == 0);
        seen = seen.Intersect(area.Transform(at));
        Add(new(BatchKind.Clip, 0, 0, At: at, Area: area, Radius: radius));
    }

    public void Unclip()
    {
        // FindHidden walks backwards and meets Unclip before Clip, so the clip's area must be
        // stored here. An empty one for clips that aren't sharp keeps quads inside them from
        // hiding anything.
        var inside = seen;
        (seen, var sharp) = clips[--depth];
        if (batches[count - 1].Kind == BatchKind.Clip) batches[--count] = default;  // nothing was painted inside
        else Add(new(BatchKind.Unclip, 0, 0, Area: sharp ? inside : default));
    }

    /// <summary>Paints what shows in a part of the picture. The transform maps its points to the canvas, whose y goes down.</summary>
    public void Play(SKCanvas canvas, in Matrix3x2 to, Rect part)
    {
        ColorPage.Finish();
        foreach (ref readonly var batch in batches.AsSpan(0, count)) batch.Texture?.Target?.Develop();
        canvas.SetMatrix(to.ToSkia());
        // Batch scales are in points, so the limit is converted from canvas pixels: at two pixels
        // per point the determinant is 4 and a quarter of the limit is enough.
        var large = GpuTexture.LeastLarge * GpuTexture.LeastLarge / Math.Abs(to.GetDeterminant());
        FindHidden(part, pixel: 1 / MathF.Sqrt(Math.Abs(to.GetDeterminant())));
        var soft = new Bounds();
        soft.Add(blurred);  // of the parts painted before
        if (panel.Batches > 0)
        {
            // Batches behind the panel are painted only above it, with two points of overlap.
            // Panels are noted outside of clips, so the saves and restores of those batches are
            // balanced when this one is restored.
            canvas.Save();
            canvas.ClipRect(new(whole.Left, panel.Top - 2, whole.Right, whole.Top));
        }
        for (var i = 0; i < count; i++)
        {
            // The panel's own batch is the first to paint without that clip. At i = 0 nothing was
            // saved.
            if (i == panel.Batches && i > 0) canvas.Restore();
            ref readonly var batch = ref batches[i];
            switch (batch.Kind)
            {
                case BatchKind.Quads:
                case BatchKind.Triangles:
                    PaintTriangles(canvas, batch, part, large);
                    break;
                case BatchKind.Text when batch.Area.Overlaps(part):
                    // Glyphs are laid out with y going down, so they are flipped first, then
                    // placed, then mapped to the canvas.
                    canvas.SetMatrix((Matrix3x2.CreateScale(1, -1) * batch.At * to).ToSkia());
                    if (!batch.Text!.Paint(canvas, batch.Tint, to.M11)) soft.Add(batch.Area);
                    canvas.SetMatrix(to.ToSkia());
                    break;
                case BatchKind.Clip:
                    canvas.Save();
                    Clip(canvas, batch, batch.At * to);
                    canvas.SetMatrix(to.ToSkia());
                    break;
                case BatchKind.Unclip:
                    // Brings back the matrix, too: it was saved before Clip changed it.
                    canvas.Restore();
                    break;
            }
        }
        // The paint is static and would otherwise hold on to the last batch's shader.
        paint.Shader = null;
        blurred = soft.Rect;
    }

    /// <param name="large">The squared scale from which textures are painted without mipmaps.</param>
    void PaintTriangles(SKCanvas canvas, in Batch batch, Rect part, float large)
    {
        // A texture may have been destroyed since it was recorded.
        if (batch.Texture is { Destroyed: true } || !Around(batch.First, batch.Count).Shrink(new(-2)).Overlaps(part)) return;

        var range = new Range(batch.First, batch.First + batch.Count);
        // Must come before TryPaintCut, which draws with the same paint.
        batch.Paint.Prepare(paint, batch.Texture, batch.Scale >= large);
        if (batch.Kind == BatchKind.Quads && TryPaintCut(canvas, batch)) return;

        // The spans start at the batch's first vertex, so the one index table serves every batch
        // from its start: 8 vertices use 12 indices.
        canvas.DrawTriangles(places.AsSpan(range), batch.Texture is null ? default : pixels.AsSpan(range), tints.AsSpan(range),
            batch.Kind == BatchKind.Quads ? quads.AsSpan(0, batch.Count / 4 * 6) : default, batch.Paint.Tinting, paint);
    }

    static void Clip(SKCanvas canvas, in Batch batch, in Matrix3x2 at)
    {
        // SKRect wants its smaller y first, which is the bottom in points; otherwise the height
        // would be negative and spoil the radius. A radius of 15 in a 40 x 20 area becomes 10.
        var area = new SKRect(batch.Area.Left, batch.Area.Bottom, batch.Area.Right, batch.Area.Top);
        canvas.SetMatrix(at.ToSkia());
        if (batch.Radius > 0)
        {
            var radius = Math.Min(batch.Radius, Math.Min(area.Width, area.Height) / 2);
            round.SetRect(area, radius, radius);
            canvas.ClipRoundRect(round, antialias: true);
        }
        else canvas.ClipRect(area, antialias: at.M12 != 0 || at.M21 != 0);
    }

    void Clear()
    {
        // Lets go of the textures and texts. Visible part and depth stay, because Sprite also
        // calls this in the middle of a recording.
        Array.Clear(batches, 0, count);
        vertices = count = 0;
        panel = default;
    }

    /// <summary>Whether nothing painted so far can be seen behind a rectangle between two corners.</summary>
    bool Covers(Vector2 a, Vector2 b) =>
        Math.Min(a.X, b.X) <= seen.Left && Math.Max(a.X, b.X) >= seen.Right && Math.Min(a.Y, b.Y) <= seen.Bottom
            && Math.Max(a.Y, b.Y) >= seen.Top;

    /// <summary>
    /// A rectangle that only touches the edge counts as hidden. The comparison is negated so that
    /// NaN does, too.
    /// </summary>
    bool Hidden(Vector2 min, Vector2 max) => !(min.X < seen.Right && min.Y < seen.Top && max.X > seen.Left && max.Y > seen.Bottom);

    /// <summary>Makes room for vertices, in the last batch if they fit there, and returns the first one's index.</summary>
    int Room(BatchKind kind, int more, Texture? texture, in Paint way)
    {
        // Vertices are only appended and only the last batch grows, so each batch's run stays
        // unbroken.
        var first = vertices;
        vertices += more;
        if (vertices > tints.Length)
        {
            var size = Math.Max(vertices, tints.Length * 2);
            Array.Resize(ref places, size);
            Array.Resize(ref pixels, size);
            Array.Resize(ref tints, size);
        }

        if (count > 0)
        {
            ref var last = ref batches[count - 1];
            if (last.Kind == kind && last.Texture == texture && last.Count + more <= MostVertices && last.Paint == way)
            {
                last.Count += more;
                return first;
            }
        }
        // Quads start at the largest scale, for Sprite to lower. Triangles stay at 0, below the
        // limit in Play, and so keep mipmaps.
        Add(new(kind, first, more, texture, texture?.Version ?? 0, way) { Scale = kind == BatchKind.Quads ? float.MaxValue : 0 });
        return first;
    }

    void Add(in Batch batch)
    {
        if (count == batches.Length) Array.Resize(ref batches, count * 2);
        batches[count++] = batch;
    }

    /// <summary>
    /// Alpha is the top byte, where FindHidden looks for 255: opaque red is 0xFFFF0000.
    /// </summary>
    static uint Argb(Rgba c) => (uint)(c.A << 24 | c.R << 16 | c.G << 8 | c.B);

    static ushort[] Quads()
    {
        // Two triangles for each quad: 0, 1, 2, 0, 2, 3, then 4, 5, 6, 4, 6, 7. AddWhole uses the
        // first six as corner offsets.
        var all = new ushort[MostVertices / 4 * 6];
        for (int i = 0, v = 0; i < all.Length; v += 4)
            foreach (var corner in (ReadOnlySpan<int>)[0, 1, 2, 0, 2, 3]) all[i++] = (ushort)(v + corner);
        return all;
    }
}
