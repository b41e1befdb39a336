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
    public void Blocks_beside_painted_ones_are_painted_too()
    {
        var pixels = new Rgba[size * size];
        pixels[5 * 64 * size + 5 * 64] = new(1, 2, 3, 4);
        var blocks = PixelBlocks.Of(pixels, size, size)!;

        Assert.Equal([0, 0, 0, 0, 0b1110000ul, 0b1110000, 0b1110000, 0, 0, 0], Enumerable.Range(0, 10).Select(row => blocks.Filled(row, ulong.MaxValue)));
        Assert.Equal(0b1100000ul, PixelBlocks.Columns(new(330, 0, 100, 10)));
    }
}
