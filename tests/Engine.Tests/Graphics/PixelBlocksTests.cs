/*
 * Checks how blocks made from a picture's pixels answer Covers and IsClear: one odd pixel is
 * enough to turn the answer for a rectangle that holds it, but not for one well away from it.
 */
namespace Engine.Tests.Graphics;

public class PixelBlocksTests
{
    const int size = 640;

    [Fact]
    public void One_clear_pixel_lets_what_lies_behind_show_through()
    {
        var pixels = new Rgba[size * size];
        Array.Fill(pixels, new(1, 2, 3));
        pixels[100 * size + 300] = default;
        var blocks = PixelBlocks.Of(pixels, size, size)!;

        Assert.True(blocks.Covers(new(0, 0, 250, size)));
        Assert.False(blocks.Covers(new(0, 0, 310, size)));
        Assert.True(blocks.Covers(new(0, 200, size, 440)));
    }

    [Fact]
    public void One_faint_pixel_keeps_only_its_own_block_from_being_clear()
    {
        var pixels = new Rgba[size * size];
        pixels[320 * size + 400] = new(1, 2, 3, 4);
        var blocks = PixelBlocks.Of(pixels, size, size)!;

        Assert.False(blocks.IsClear(new(390, 310, 10.5f, 10.5f)));
        // Ends at x 399, one short of the faint pixel; what lies outside the picture counts as
        // clear.
        Assert.True(blocks.IsClear(new(-50, -50, 449, 900)));
        Assert.True(blocks.IsClear(new(0, 336, size, 900)));
    }
}
