/*
 * Cuts SVG outlines into triangles and compares their summed area with the filled area worked out
 * by hand.
 */
using System.Numerics;
using ContentBuilder.Vectors;
using SkiaSharp;

namespace Engine.Tests.Builder;

public sealed class TriangulationTests
{
    /// <summary>
    /// An island within a hole counts again: 50×50 − 30×30 + 10×10 = 1700.
    /// </summary>
    [Theory]
    [InlineData("M0 0H30V10H10V30H0Z", 500)]
    [InlineData("M0 0L20 20V0L0 20Z", 200)]
    [InlineData("M0 0H50V30H0Z M10 10V20H20V10Z M30 10V20H40V10Z", 1300)]
    [InlineData("M0 0H50V50H0Z M10 10V40H40V10Z M20 20H30V30H20Z", 1700)]
    [InlineData("M-50 0A50 50 0 0 1 50 0A50 50 0 0 1 -50 0Z M-40 0A40 40 0 0 0 40 0A40 40 0 0 0 -40 0Z", 900 * Math.PI)]
    public void The_triangles_cover_a_path_once_and_spare_its_holes(string outline, double area)
    {
        using var path = SKPath.ParseSvgPathData(outline);

        var corners = Triangulation.Of(Outlines.Of(path))!;

        // Abs drops the winding, so overlapping triangles add up instead of cancelling out.
        var covered = corners.Chunk(3).Sum(t => Math.Abs(Vector3.Cross(new(t[1] - t[0], 0), new(t[2] - t[0], 0)).Z) / 2);
        Assert.InRange(covered, area * 0.995, area * 1.005);
    }
}
