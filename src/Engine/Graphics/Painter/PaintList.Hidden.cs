namespace Engine;

using SkiaSharp;
using static System.Runtime.InteropServices.CollectionsMarshal;

/// <summary>
/// Leaves out the tiles of large quads that are clear, or hidden by opaque ones in front. Painting in software pays for every pixel of
/// every layer, and in a room most of them lie behind the ground, the tree or the footer.
/// </summary>
sealed partial class PaintList
{
    /// <summary>Smaller quads neither hide anything nor are cut.</summary>
    const float LeastCut = 96 * 96;

    /// <summary>A quad that a rectangle has cut has at most eight corners, and rounding may add some.</summary>
    const int MostCorners = 16;

    static readonly TileGrid tiles = new();
    static readonly Stack<Rect> clippers = [];
    static readonly List<Vector2> cutPlaces = [], cutPixels = [];
    static readonly List<uint> cutTints = [];

    /// <summary>In points: filtering mixes in what lies up to two pixels of the canvas away.</summary>
    static float filterReach;

    /// <summary>Off only to compare.</summary>
    internal static bool SkipsHidden { get; set; } = true;

    /// <param name="pixel">The size of one on the canvas, in points.</param>
    void FindHidden(Rect part, float pixel)
    {
        filterReach = 2 * pixel;
        tiles.Begin(part.Shrink(new(-filterReach)));  // the painted part is rounded outwards
        var inside = whole;
        clippers.Clear();
        for (var i = count - 1; i >= 0; i--)
        {
            ref readonly var batch = ref batches[i];
            if (batch.Kind == BatchKind.Unclip)
            {
                clippers.Push(inside);
                inside = inside.Intersect(batch.Area);
            }
            else if (batch.Kind == BatchKind.Clip) inside = clippers.Pop();
            if (inside.IsEmpty || batch is not { Kind: BatchKind.Quads, Paint.Kind: PaintKind.Plain, Texture: { } texture }) continue;
            if (texture.Destroyed || !texture.Opaque && texture.Blocks is null) continue;

            for (var quad = batch.First + batch.Count - 4; quad >= batch.First; quad -= 4)
                if (tints[quad] >> 24 == 255 && ToTexture(quad) is { } toTexture) Cover(quad, inside, texture, toTexture);
        }
    }

    /// <param name="inside">What the clips around the quad let through.</param>
    void Cover(int quad, in Rect inside, Texture texture, in Matrix3x2 toTexture)
    {
        var source = Rect.Between(pixels[quad], pixels[quad + 2]);
        var (left, bottom, right, top) = tiles.TilesOf(Around(quad, 4));
        for (var row = bottom; row < top; row++)
            for (var column = left; column < right; column++)
            {
                var tile = tiles.AreaOf(column, row);
                if (tiles.Hides(column, row, quad) || !inside.Contains(tile.Min) || !inside.Contains(tile.Max)) continue;

                var shown = ShownIn(column, row, toTexture);
                if (!source.Contains(shown.Min) || !source.Contains(shown.Max)) continue;
                if (texture.Opaque || texture.Blocks!.Covers(shown.Shrink(new(-1)))) tiles.Cover(column, row, quad);
            }
    }

    /// <summary>False, with nothing painted, if the batch has no large quad.</summary>
    bool TryPaintCut(SKCanvas canvas, in Batch batch)
    {
        var end = batch.First + batch.Count;
        var hasLarge = false;
        for (var quad = batch.First; quad < end && !hasLarge; quad += 4) hasLarge = ToTexture(quad) is not null;
        if (!hasLarge || !SkipsHidden) return false;

        cutPlaces.Clear();
        cutPixels.Clear();
        cutTints.Clear();

        // A material's program may paint where its picture is clear.
        var blocks = batch.Paint.Kind == PaintKind.Program ? null : batch.Texture!.Blocks;
        for (var quad = batch.First; quad < end; quad += 4)
        {
            if (ToTexture(quad) is { } toTexture) AddCut(quad, blocks, toTexture);
            else AddWhole(quad);
        }
        if (cutPlaces.Count > 0)
            canvas.DrawTriangles(AsSpan(cutPlaces), AsSpan(cutPixels), AsSpan(cutTints), indices: default, batch.Paint.Tinting, paint);
        return true;
    }

    void AddCut(int quad, PixelBlocks? blocks, in Matrix3x2 toTexture)
    {
        var (left, bottom, right, top) = tiles.TilesOf(Around(quad, 4));
        var isWhole = true;
        for (var row = bottom; row < top; row++)
            for (var column = left; column < right; column++)
            {
                if (tiles.Hides(column, row, quad)) isWhole = false;
                else if (blocks?.IsClear(ShownIn(column, row, toTexture).Shrink(new(-1))) == true) isWhole = false;
                else tiles.Mark(column, row);
            }

        if (isWhole)
        {
            tiles.TakeMarked(out _, out _);
            AddWhole(quad);
            return;
        }

        Span<Vector2> corners = stackalloc Vector2[MostCorners];
        while (tiles.TakeMarked(out var min, out var max))
        {
            places.AsSpan(quad, 4).CopyTo(corners);
            var piece = corners[..Polygon.Cut(corners, 4, min, max)];
            for (var i = 2; i < piece.Length; i++)
                foreach (var corner in (ReadOnlySpan<Vector2>)[piece[0], piece[i - 1], piece[i]])
                    AddCorner(corner, Vector2.Transform(corner, toTexture), tints[quad]);
        }
    }

    void AddWhole(int quad)
    {
        foreach (var corner in quads.AsSpan(0, 6)) AddCorner(places[quad + corner], pixels[quad + corner], tints[quad]);
    }

    static void AddCorner(Vector2 place, Vector2 pixel, uint tint)
    {
        cutPlaces.Add(place);
        cutPixels.Add(pixel);
        cutTints.Add(tint);
    }

    static Rect ShownIn(int column, int row, in Matrix3x2 toTexture) =>
        tiles.AreaOf(column, row).Shrink(new(-filterReach)).Transform(toTexture);

    /// <summary>From points to the pixels of a quad's texture; null for a small quad.</summary>
    Matrix3x2? ToTexture(int quad)
    {
        Vector2 corner = places[quad], across = places[quad + 1] - corner, down = places[quad + 3] - corner;
        var fromUnit = new Matrix3x2(across.X, across.Y, down.X, down.Y, corner.X, corner.Y);
        if (!(Math.Abs(fromUnit.GetDeterminant()) >= LeastCut) || !Matrix3x2.Invert(fromUnit, out var toUnit)) return null;

        return toUnit * Matrix3x2.CreateScale(pixels[quad + 2] - pixels[quad]) * Matrix3x2.CreateTranslation(pixels[quad]);
    }
}
