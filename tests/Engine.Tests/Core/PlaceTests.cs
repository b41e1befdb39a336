/*
 * Checks how places of nodes and boxes follow from their parents. The node test goes from local to
 * world places and back through scale, rotation and a change of parent; the box tests cover pivot,
 * squeeze, anchors and offsets, with corner 0 at the lower left and corner 2 at the upper right.
 * Expected numbers are worked out by hand.
 */
using System.Numerics;
using Engine;

namespace Engine.Tests.Core;

public class PlaceTests
{
    [Fact]
    public void Places_lead_to_the_world_and_back()
    {
        using var phone = Headless.Start();
        var parent = new Node("parent") { Position = new(10, 20, 3), Scale = new(2, -2, 1), Angles = new(0, 0, -90) };
        var child = new Node("child", parent) { Position = new(1, 2, 0.000001f) };
        // Angles read back within a full turn, so -90 becomes 270.
        Assert.Equal(270, parent.Angles.Z);
        // Scale first, then rotation, then position: (1, 2) becomes (2, -4), a turn by -90 makes
        // it (-4, -2), and adding (10, 20) gives (6, 18).
        Assert.Equal(new Vector3(6, 18, 3), Round(child.WorldPosition));
        // Nine decimals are more than a float has near 3, so World must keep the child's tiny
        // depth in double precision.
        Assert.Equal(3.000001, child.World.Z, 9);
        Assert.Equal(new Vector3(1, 2, 0), Round(parent.ToLocal(child.WorldPosition)));

        var other = new Node("other") { Position = new(-5, 0, 0), Angles = new(0, 0, 45) };
        child.SetParent(other, keepWorld: true);
        Assert.Equal(new Vector3(6, 18, 3), Round(child.WorldPosition));
        other.Position = default;
        // The child kept its world place when it changed parents, and now follows the new one:
        // that moves from -5 to 0, so 6 becomes 11.
        Assert.Equal(new Vector3(11, 18, 3), Round(child.WorldPosition));

        static Vector3 Round(Vector3 v) => new(MathF.Round(v.X, 3), MathF.Round(v.Y, 3), MathF.Round(v.Z, 3));
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(0.5f, 1)]
    public void A_squeeze_keeps_the_middle_wherever_the_pivot_lies(float pivotX, float pivotY)
    {
        using var phone = Headless.Start();
        var box = new Box("box") { Pivot = new(pivotX, pivotY), Grow = new(200, 100) };
        var middle = box.WorldCenter;

        box.Squeeze = new(1.5f, 0.5f);

        Assert.Equal(middle, box.WorldCenter);
        // Squeezed by 1.5 and 0.5, the 200 by 100 box measures 300 by 50, so its lower left corner
        // lies 150 and 25 from the middle.
        Assert.Equal(middle - new Vector3(150, 25, 0), box.Corner(0));
    }

    // Parent of 200 by 100 with its pivot in the middle.
    [Theory]
    [InlineData(0.5f, 0.5f, 0.5f, 0.5f, 0.5f, 0.5f, 0, 0, 40, 20, -20, -10, 20, 10)]
    [InlineData(0, 0, 1, 1, 0.5f, 0.5f, 0, 0, 0, 0, -100, -50, 100, 50)]
    [InlineData(0, 0, 1, 0, 0, 0, 10, 5, -20, 30, -90, -45, 90, -15)]
    [InlineData(1, 1, 1, 1, 1, 1, 0, 0, 50, 50, 50, 0, 100, 50)]
    public void Anchors_hold_a_box_to_its_parent(float minX, float minY, float maxX, float maxY, float pivotX, float pivotY,
        float shiftX, float shiftY, float growX, float growY, float left, float bottom, float right, float top)
    {
        using var phone = Headless.Start();
        var parent = new Box("parent") { Grow = new(200, 100) };
        var box = new Box("box", parent)
        {
            AnchorMin = new(minX, minY),
            AnchorMax = new(maxX, maxY),
            Pivot = new(pivotX, pivotY),
            Shift = new(shiftX, shiftY),
            Grow = new(growX, growY),
        };
        // In the third case the anchors span the parent's bottom edge, 200 wide and 0 high. Grow
        // makes that 180 by 30, and the lower left pivot shifts from (-100, -50) to (-90, -45),
        // which puts the upper right corner at (90, -15).
        Assert.Equal(new Vector3(left, bottom, 0), box.Corner(0));
        Assert.Equal(new Vector3(right, top, 0), box.Corner(2));

        var offset = box.OffsetMin;
        // Moving the lower left offset resizes the box: the opposite corner must stay where it
        // was.
        box.OffsetMin += new Vector2(3, 4);
        Assert.Equal(offset + new Vector2(3, 4), box.OffsetMin);
        Assert.Equal(new Vector3(left + 3, bottom + 4, 0), box.Corner(0));
        Assert.Equal(new Vector3(right, top, 0), box.Corner(2));

        box.WorldPosition = new(7, 8, 0);
        Assert.Equal(new Vector3(7, 8, 0), box.WorldPosition);
        parent.Grow = new(400, 100);
        Assert.NotEqual(0, box.Rect.Width);
    }
}
