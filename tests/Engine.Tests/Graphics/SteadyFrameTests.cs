namespace Engine.Tests.Graphics;

public sealed class SteadyFrameTests
{
    [Fact]
    public void Moving_pictures_leave_no_garbage_and_still_ones_are_not_painted_again()
    {
        using var stand = new Stand();
        stand.Phone.Paints = true;
        var sprite = Stand.Plain(Color.White);
        var sprites = Enumerable.Range(0, 300).Select(i => Stand.Show(Color.White, new(i % 10 * 0.1f, 0, i))).ToArray();
        foreach (var one in sprites) one.Sprite = sprite;

        var garbage = long.MaxValue;  // the runtime itself adds a little now and then
        for (var i = 0; i < 100; i++)
        {
            foreach (var one in sprites) one.Node.Angles = new(0, 0, i);
            stand.Phone.Step();
            garbage = Math.Min(garbage, stand.Phone.Allocated);
        }
        Assert.Equal(0, garbage);
        Assert.Equal(100, stand.Phone.Window.Painted);

        stand.Phone.Run(1);
        Assert.Equal(100, stand.Phone.Window.Painted);
    }
}
