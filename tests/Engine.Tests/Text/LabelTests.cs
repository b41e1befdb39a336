using System.Numerics;
using R3;

namespace Engine.Tests.Text;

public sealed class LabelTests : IDisposable
{
    readonly Headless phone = Headless.Start();

    public void Dispose() => phone.Dispose();

    [Fact]
    public void Wanted_sizes_are_right_at_once_on_sleeping_labels_too()
    {
        var label = In(100, 40);
        label.Node.Active = false;

        label.Text = "あいうえおかき";
        // Seven letters are 140 wide without a break, but the box of 100 holds five, so they need
        // two lines of 30.
        Assert.Equal((140, 60), (label.WantedWidth, label.WantedHeight));
        label.Text = "あ";
        Assert.Equal((20, 30), (label.WantedWidth, label.WantedHeight));
        label.Text = "あいう";
        label.Box.Grow = new(40, 40);
        // The narrower box holds two letters a line. The wanted width stays that of the unbroken
        // text, the height becomes two lines.
        Assert.Equal((60, 60), (label.WantedWidth, label.WantedHeight));
    }

    [Fact]
    public void A_column_follows_the_height_of_its_text()
    {
        var column = new Box("column") { Grow = new(100, 0) };
        column.Add<Column>();
        column.Add<Fit>().High = true;
        var label = In(100, 40);
        label.Node.SetParent(column);
        label.Node.Add<Fit>().High = true;
        phone.Step();
        // The label has no text yet and still takes the height of one line.
        Assert.Equal(30, column.Rect.Height);

        label.Text = "あいうえおかき";
        phone.Step();

        Assert.Equal(60, column.Rect.Height);
    }

    /// <summary>
    /// The text is 40 by 30 in a box of 100 by 40 around the origin, with y upwards. At the bottom
    /// right it begins at 50 - 40 = 10, and its top is at -20 + 30 = 10.
    /// </summary>
    [Theory]
    [InlineData(Align.TopLeft, -50, 20)]
    [InlineData(Align.Center, -20, 15)]
    [InlineData(Align.BottomRight, 10, 10)]
    public void A_text_stands_where_its_alignment_says(Align align, float x, float y)
    {
        var label = In(100, 40);
        label.Align = align;
        label.Text = "あい";

        var painted = new PaintedTexts();
        label.Paint(painted, Matrix3x2.Identity, 1);

        Assert.Equal(new(x, y), painted.Last.At.Translation);
    }

    [Fact]
    public void A_copy_looks_like_its_template()
    {
        var label = In(100, 40);
        label.Text = "<b>あ</b>";
        label.Size = 30;
        label.Bold = true;
        label.Markup = true;

        var copy = label.Clone(null);

        // One letter at size 30 is 30 wide and 45 high. Without Markup the copy would count the
        // tags as letters.
        Assert.Equal((30, 45), (copy.WantedWidth, copy.WantedHeight));
    }

    [Fact]
    public void A_view_shows_its_text_in_the_box_of_its_id_until_removed()
    {
        var box = In(100, 40).Box;
        // Leaves the box empty, so that the only label found later is the view's.
        box.Get<Label>()!.Destroy();

        TextViews.Show(box.Id, "あ", new() { Size = 20 });
        // The same id again replaces the first view, as the single label below shows.
        TextViews.Show(box.Id, "いう", new() { Size = 20, Color = Color.White });
        var view = Assert.Single(box.Below<Label>());
        Assert.Equal(("いう", 40, Color.White), (view.Text, view.WantedWidth, view.Color));

        TextViews.Remove(box.Id);
        Assert.Empty(box.Below<Label>());
    }

    [Fact]
    public void An_entry_reports_its_text_on_subscription_and_on_change()
    {
        var entry = new TextEntry { Text = "レベル{0}", Argument = 3 };
        var heard = new List<string>();

        entry.Subscribe(heard.Add);
        entry.Argument = 4;

        // The first comes with the subscription itself, the second from the new argument alone.
        Assert.Equal(["レベル3", "レベル4"], heard);
    }

    [Fact]
    public void A_text_that_comes_to_rest_is_painted_once_more_to_be_sharp()
    {
        phone.Paints = true;
        new Node("camera").Add<Camera>().Size = 100;
        var label = In(100, 40);
        label.Text = "あいう";
        label.Node.Scale = new(0.8f);

        phone.Run(0.5);

        // One painting for the new text and one when it rests; more would mean that a resting text
        // is painted again and again.
        Assert.Equal(2, phone.Window.Painted);
    }

    [Fact]
    public void A_text_that_leaves_while_it_shrinks_gives_up_its_picture()
    {
        phone.Paints = true;
        new Node("camera").Add<Camera>().Size = 100;
        var label = In(100, 40);
        label.Text = "とじる";
        label.Node.Scale = new(0.7f);
        phone.Step();
        // Makes sure there is a picture to give up, as otherwise the 0 at the end would show
        // nothing.
        Assert.NotEqual(0, TextLayout.Pictures);

        label.Node.Active = false;
        phone.Run(2);

        Assert.Equal(0, TextLayout.Pictures);
    }

    static Label In(float width, float height)
    {
        var label = new Box("label") { Grow = new(width, height) }.Add<Label>();
        label.Size = 20;
        return label;
    }
}
