/*
 * Lays out boxes with rows, columns, grids and fits, and compares the resulting places and sizes
 * with sums done by hand. Layout runs within a step of the headless phone, or at once through
 * Layout.Now.
 */
using System.Numerics;
using Engine;

namespace Engine.Tests.Canvas;

public class LayoutTests
{
    static Box Child(Node parent, float width, float height) => new("child", parent) { Grow = new(width, height) };

    /// <summary>
    /// Gives x, y, width and height per child, measured from the parent's top left corner with y
    /// going down.
    /// </summary>
    static string Places(Box parent) => string.Join(" ", parent.Children.OfType<Box>().Select(box =>
    {
        var at = parent.ToLocal(box.Corner(1));
        return $"{at.X - parent.Rect.Left:0},{parent.Rect.Top - at.Y:0},{box.Rect.Width:0},{box.Rect.Height:0}";
    }));

    [Fact]
    public void A_row_keeps_sizes_and_shares_the_rest_by_hints()
    {
        using var phone = Headless.Start();
        var row = new Box("row") { Grow = new(300, 100) };
        var arranger = row.Add<Row>();
        arranger.Insets = new(10);
        arranger.Spacing = 5;
        arranger.Align = Align.Left;
        Child(row, 50, 20);
        Child(row, 60, 40);
        phone.Step();
        // Insets leave 80 of the height, in which children are centred: 10 + (80 − 20) / 2 = 40.
        // The second starts at 10 + 50 + 5 = 65.
        Assert.Equal("10,40,50,20 65,30,60,40", Places(row));

        row.Children[1].Add<Hint>().Stretch = new(1, 0);
        phone.Step();
        // The hinted child gets the rest: 300 − 20 − 5 − 50 = 225.
        Assert.Equal("10,40,50,20 65,30,225,40", Places(row));

        row.Children[0].Active = false;
        arranger.Stretch = true;
        row.Grow = new(200, 100);
        phone.Step();
        // A sleeping child takes neither room nor spacing, so the other fills 200 − 20 by 100 −
        // 20.
        Assert.Equal("10,10,180,80", Places(row).Split(' ')[1]);
    }

    [Fact]
    public void A_column_that_fits_its_content_grows_with_it_even_asleep()
    {
        using var phone = Headless.Start();
        var outer = new Box("outer") { Active = false };
        outer.Add<Column>().Spacing = 10;
        outer.Add<Fit>().High = true;
        outer.Get<Fit>()!.Wide = true;
        var inner = Child(outer, 0, 0);
        inner.Add<Row>();
        inner.Add<Fit>().High = true;
        inner.Get<Fit>()!.Wide = true;
        Child(inner, 30, 20);
        Child(outer, 80, 50);
        Layout.Now(outer);
        // Width is the widest child's 80, height 20 + 10 + 50.
        Assert.Equal(new Vector2(80, 80), outer.Rect.Size);

        outer.Active = true;
        Child(inner, 70, 60);
        phone.Step();
        // Now the inner row is 30 + 70 wide and 60 high, which makes 60 + 10 + 50 = 120.
        Assert.Equal(new Vector2(100, 120), outer.Rect.Size);
    }

    [Fact]
    public void A_grid_fills_rows_from_the_top_left()
    {
        using var phone = Headless.Start();
        var box = new Box("grid") { Grow = new(250, 500) };
        var grid = box.Add<Grid>();
        grid.Cell = new(100, 80);
        grid.Spacing = new(10, 20);
        for (var i = 0; i < 3; i++) Child(box, 1, 1);
        phone.Step();
        // A third column would need 320 of the 250, so the third cell wraps.
        Assert.Equal("0,0,100,80 110,0,100,80 0,100,100,80", Places(box));
    }
}
