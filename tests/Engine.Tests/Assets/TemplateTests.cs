/*
 * Checks how XML templates become nodes, components and plain records, and how mistakes in them
 * are reported. Texts are packed with TestBundle.Of and loaded by name, and the results are looked
 * at through the small classes at the end. Those classes are part of the test data: their names
 * are the elements used in the XML, and their FromTemplate members show which attributes, children
 * and defaults are accepted.
 */
using System.Numerics;

namespace Engine.Tests.Assets;

public class TemplateTests
{
    /// <summary>
    /// The Use elements bring in kit/row and kit/button under new names and override some of their
    /// values.
    /// </summary>
    const string Sheet = """
        <Sheet name="HiddenWord" at="fill">
          <Fades/>
          <Node name="bg" at="bottom-fill 0 720"/>
          <Words name="list" at="bottom-fill 160 440 40 40" rowTemplate="row" rows="Rows/*">
            <Node name="Rows"><Node name="a"/><Node name="b"/></Node>
            <Use template="kit/row" name="row" active="false"/>
          </Words>
          <Use template="kit/button" name="addButton" at="bottom 0 48 320 88" text.text="ついか" tint="#FF8E7F"/>
        </Sheet>
        """;

    const string Button = """<Press name="Button" at="center 0 0 100 50"><Caption name="text" text="-" size="30"/></Press>""";

    /// <summary>
    /// Shared by the class, so tests clone its templates and leave the loaded ones unchanged.
    /// </summary>
    static readonly Bundle Kit = TestBundle.Of(
        ("UI/HiddenWord.xml", Sheet),
        ("kit/button.xml", Button),
        ("kit/row.xml", """<Node name="word" at="top-left 0 0 300 82"/>"""));

    [Fact]
    public void A_screen_finds_its_parts_and_clones_keep_them_apart()
    {
        using var phone = Headless.Start();
        var template = Kit.Load("UI/HiddenWord");
        var copy = template.Clone().Get<Sheet>()!;
        var other = template.Clone().Get<Sheet>()!;

        Assert.Equal("addButton", copy.AddButton.Name);
        // The link inside the button must lead to a node of this clone, not to one of the template
        // it was copied from.
        Assert.Same(copy.Node.Find("addButton/text"), copy.AddButton.Text.Node);
        Assert.NotSame(copy.AddButton, other.AddButton);
        Assert.Equal("ついか", copy.AddButton.Text.Text);
        // The size is still the kit button's own 30; only text and tint were overridden where it
        // was used.
        Assert.Equal(30, copy.AddButton.Text.Size);
        Assert.Equal(new Color(1, 0x8E / 255f, 0x7F / 255f), copy.AddButton.Tint);
        Assert.Same(copy.Node.Find("list/row"), copy.List.RowTemplate);
        Assert.False(copy.List.RowTemplate.Active);
        Assert.Equal(["a", "b"], copy.List.Rows.Select(row => row.Name));
        // Three steps up: from "a" to Rows, to the list, to the root of this clone.
        Assert.Same(copy.Node, copy.List.Rows[0].Parent!.Parent!.Parent);
        // A nullable member without a matching child stays null and is no mistake, unlike
        // Press.Text, which must be found.
        Assert.Null(copy.Missing);
        // The kit's button still has its own text, so the override reached only the copy inside
        // the screen.
        Assert.Equal("-", Kit.Load("kit/button").Get<Press>()!.Text.Text);
    }

    [Fact]
    public void A_template_can_name_another_as_what_to_clone_later()
    {
        var bundle = TestBundle.Of(
            ("list.xml", """<Words name="list" rowTemplate="cell"/>"""),
            ("cell.xml", """<Node name="Cell"/>"""));

        // The list has no child called "cell", so the name is looked up as an asset. The member
        // gets that template itself and not a clone.
        Assert.Same(bundle.Load("cell"), bundle.Load("list").Get<Words>()!.RowTemplate);
    }

    /// <summary>
    /// The parent is 400 by 300 and y runs upwards from its lower left corner. The numbers after
    /// "fill" are the left, top, right and bottom insets: 10 20 30 40 leaves 400 - 10 - 30 = 360 by
    /// 300 - 20 - 40 = 240. An edge with fill takes distance, thickness and two insets: "top-fill
    /// 10 50 5 15" starts at y = 300 - 10 - 50 = 240 and is 400 - 5 - 15 = 380 wide. A centered
    /// place is offset from the middle: "center 10 20 30 40" gives x = 200 + 10 - 15 = 195.
    /// </summary>
    [Theory]
    [InlineData("fill 10 20 30 40", 10, 40, 360, 240)]
    [InlineData("fill", 0, 0, 400, 300)]
    [InlineData("top-fill 10 50 5 15", 5, 240, 380, 50)]
    [InlineData("middle-fill 10 50", 0, 135, 400, 50)]
    [InlineData("bottom-fill 10 50 5", 5, 10, 395, 50)]
    [InlineData("left-fill 10 50 5 15", 10, 15, 50, 280)]
    [InlineData("center-fill 10 50", 185, 0, 50, 300)]
    [InlineData("right-fill 10 50", 340, 0, 50, 300)]
    [InlineData("top-left 10 20 30 40", 10, 240, 30, 40)]
    [InlineData("top-right 10 20 30 40", 360, 240, 30, 40)]
    [InlineData("center 10 20 30 40", 195, 150, 30, 40)]
    [InlineData("right 10 20 30 40", 360, 150, 30, 40)]
    [InlineData("bottom 10 20 30 40", 195, 20, 30, 40)]
    public void A_place_counts_from_the_edges_it_names(string at, float x, float y, float width, float height)
    {
        // A different pivot must not move the box, so both rounds expect the same corner and size.
        foreach (var pivot in new[] { "", " pivot='0.2 0.7'" })
        {
            var bundle = TestBundle.Of(
                ("a.xml", $"<Node name='a' at='bottom-left 0 0 400 300' pivot='0 0'><Node name='b' at='{at}'{pivot}/></Node>"));
            var box = (Box)bundle.Load("a").Find("b")!;

            // The parent's pivot is 0 0, so its local origin is its lower left corner and the
            // result can be compared with x and y directly. Rounding takes away float errors.
            var corner = box.Parent!.ToLocal(box.Corner(0));
            Assert.Equal((x, y), (MathF.Round(corner.X, 3), MathF.Round(corner.Y, 3)));
            Assert.Equal((width, height), (box.Rect.Width, box.Rect.Height));
        }
    }

    [Fact]
    public async Task Records_nest_and_elements_in_capitals_fill_the_field_of_their_type()
    {
        // Repeated elements such as track and span gather in the lists Tracks and Spans, while
        // Repeat, written with a capital, goes to the member whose type it fits. The text inside
        // note fills a plain string.
        var bundle = TestBundle.Of(("story.xml", """
            <Story name="walk" length="7.5">
              <track name="Control">
                <span start="5" way="0 0, 0.6 40"><Repeat loop="3"/></span>
                <span start="9"/>
              </track>
              <track name="Empty"/>
              <note>ねこ</note>
            </Story>
            """));

        var story = (await bundle.LoadAsync<Story>("story"))!;

        Assert.Equal("walk", story.Name);
        Assert.Equal(7.5, story.Length);
        Assert.Equal(["Control", "Empty"], story.Tracks.Select(track => track.Name));
        Assert.Equal([5f, 9f], story.Tracks[0].Spans.Select(span => span.Start));
        // Commas part the vectors and spaces part the numbers within one.
        Assert.Equal([new(0, 0), new(0.6f, 40)], story.Tracks[0].Spans[0].Way);
        Assert.Equal(3, Assert.IsType<Repeat>(story.Tracks[0].Spans[0].Action).Loop);
        Assert.Equal("ねこ", story.Note);
    }

    [Fact]
    public async Task A_long_list_of_plain_values_isnt_deep()
    {
        // These 200 elements stand side by side, each adding one vector, so a limit on nesting
        // must not count them.
        var points = string.Concat(Enumerable.Repeat("<way>1 2</way>", 200));
        var bundle = TestBundle.Of(("story.xml", $"<Story><track name='a'><span>{points}</span></track></Story>"));

        Assert.Equal(200, (await bundle.LoadAsync<Story>("story"))!.Tracks[0].Spans[0].Way.Length);
    }

    [Theory]
    [InlineData("<Node name='a'>\n<Nothing/></Node>", 2, "Nothing")]
    [InlineData("<Node name='a'>\n<Caption name='b' txt='x'/></Node>", 2, "txt")]
    [InlineData("<Node name='a'\n wide='1'/>", 2, "wide")]
    [InlineData("<Node name='a'>\n<Caption name='b' text='x'\n size='big'/></Node>", 3, "big")]
    [InlineData("<Node name='a'>\n<Press name='b'/></Node>", 2, "Press.Text")]
    [InlineData("<Node name='a'>\n<Words name='b' rowTemplate='row'/></Node>", 2, "row")]
    [InlineData("<Node name='a'>\n\n<Use template='kit/none'/></Node>", 3, "kit/none")]
    [InlineData("<Node name='a'>\n<Use template='b' text.text='x'/></Node>", 2, "text")]
    [InlineData("<Node name='a'>\n<Use template='c' at='fill'/></Node>", 2, "at")]
    [InlineData("<Node name='a'>\n<Node name='b' at='somewhere 1 2'/></Node>", 2, "somewhere")]
    [InlineData("<Node name='a'>\n<Node/></Node>", 2, "name")]
    [InlineData("<Node name='a'>\n<Use template='other:x'/></Node>", 2, "other")]
    [InlineData("<Node name='a'>\n<Use template='a'/></Node>", 1, "itself")]
    [InlineData("<Node name='a'>\n<Shows name='b' sprite='pic'/></Node>", 2, "pic")]
    [InlineData("<Node name='a'>\n<Caption name='b' text='x'><mark/></Caption></Node>", 2, "mark")]
    [InlineData("<Story length='1'>\n<track name='a'/>\n<track name='b'><span begin='1'/></track></Story>", 3, "begin")]
    [InlineData("<Node name='a'>\n<Node name='b'>", 2, "")]
    [InlineData("<!DOCTYPE a [<!ENTITY b 'c'>]><Node name='&b;'/>", 1, "")]
    public async Task A_mistake_is_told_with_file_line_and_name(string text, int line, string name)
    {
        // The helpers are bare on purpose of the rows: b has no child "text" for text.text to
        // reach, and c has no place of its own for at to replace.
        var bundle = TestBundle.Of(("a.xml", text), ("b.xml", "<Node name='b'/>"), ("c.xml", "<Node name='c'/>"));

        // Asks for Thing because the roots differ: some rows hold a Node and one a Story.
        var fault = await Assert.ThrowsAsync<TemplateException>(() => bundle.LoadAsync(typeof(Thing), "a"));

        Assert.StartsWith($"a.xml:{line}: ", fault.Message);
        Assert.Contains(name, fault.Message);
    }

    [Fact]
    public async Task What_nests_without_end_is_refused()
    {
        // 20000 levels, closed properly, so only the depth can be at fault. It must end in an
        // exception that can be caught, as a stack overflow would end the whole test process.
        var bundle = TestBundle.Of(
            ("a.xml", string.Concat(Enumerable.Repeat("<Node name='a'>", 20000)) + string.Concat(Enumerable.Repeat("</Node>", 20000))));

        await Assert.ThrowsAsync<TemplateException>(() => bundle.LoadAsync<Node>("a"));
    }
}

/// <summary>
/// Takes its parts through private fields, matched to the children "addButton" and "list", and
/// shows them through read-only properties.
/// </summary>
public sealed class Sheet : Component
{
    [FromTemplate] Press addButton = null!;
    [FromTemplate] Words list = null!;

    /// <summary>
    /// Nullable, so a template may leave it out.
    /// </summary>
    [FromTemplate] public Press? Missing { get; private set; }
    public Press AddButton => addButton;
    public Words List => list;
}

public sealed class Fades : Component;

public sealed class Words : Component
{
    /// <summary>
    /// Given by an attribute that names either a child, as in the sheet, or another asset, as in
    /// list.xml.
    /// </summary>
    [FromTemplate] public Node RowTemplate { get; private set; } = null!;
    /// <summary>
    /// Stays an empty list when the template has no rows attribute.
    /// </summary>
    [FromTemplate] public IReadOnlyList<Node> Rows { get; private set; } = [];
}

public sealed class Press : Component
{
    /// <summary>
    /// Not nullable and without a usable default, so a Press that lacks a "text" child is reported
    /// as a mistake.
    /// </summary>
    [FromTemplate] public Caption Text { get; private set; } = null!;
    [FromTemplate] public Color Tint { get; private set; }
}

public sealed class Caption : Component
{
    /// <summary>
    /// Filled by the attribute text, with the prefix m_ left out of the match.
    /// </summary>
    [FromTemplate] string m_text = "";
    [FromTemplate] public float Size { get; private set; } = 20;
    public string Text => m_text;
}

public sealed class Shows : Component
{
    /// <summary>
    /// Nullable, but a name that is given and can't be found is still a mistake, as the row with
    /// 'pic' shows.
    /// </summary>
    [FromTemplate] public Sprite? Sprite { get; private set; }
}

/// <summary>
/// Derives from Thing and not from Component, so it is loaded as an asset by itself, without a node
/// around it.
/// </summary>
public sealed class Story : Thing
{
    [FromTemplate] public double Length { get; private set; }
    [FromTemplate] public Track[] Tracks { get; private set; } = [];
    [FromTemplate] public string? Note { get; private set; }

    /// <summary>
    /// A plain class without a base: FromTemplate members are enough for it to be filled from a
    /// nested element.
    /// </summary>
    public sealed class Track
    {
        [FromTemplate] public string Name { get; private set; } = null!;
        [FromTemplate] public List<Span> Spans { get; private set; } = [];
    }

    /// <summary>
    /// Within Story this name hides System.Span.
    /// </summary>
    public sealed class Span
    {
        [FromTemplate] public float Start { get; private set; }
        [FromTemplate] public Vector2[] Way { get; private set; } = [];
        /// <summary>
        /// Takes a child element of any class derived from Act, and stays null for a span without
        /// one, such as the one that starts at 9.
        /// </summary>
        [FromTemplate] public Act? Action { get; private set; }
    }
}

/// <summary>
/// Abstract, so the XML has to name a class derived from it.
/// </summary>
public abstract class Act;

public sealed class Repeat : Act
{
    [FromTemplate] public int Loop { get; private set; }
}
