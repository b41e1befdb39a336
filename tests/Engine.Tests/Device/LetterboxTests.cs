/*
 * Checks for a grid of window sizes that a Letterbox has no negative corner, is no larger than the
 * window, and matches it exactly in width or in height.
 */
namespace Engine.Tests.Device;

public class LetterboxTests
{
    [Fact]
    public void The_picture_fills_every_window_and_never_reaches_beyond_it()
    {
        for (var width = 225; width < 1300; width += 7)
            for (var height = 400; height < 1300; height++)
            {
                var box = new Letterbox(width, height);
                var isInside = box.Corner is { X: >= 0, Y: >= 0 } && box.Size.X <= width && box.Size.Y <= height;
                Assert.True(isInside && (box.Size.X == width || box.Size.Y == height), $"{box.Corner} {box.Size} in {width} x {height}");
            }
    }
}
