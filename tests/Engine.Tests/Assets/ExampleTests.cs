/*
 * Loads XML assets that refer to one another and checks the objects they become: a layer put
 * together from templates, an item whose pictures name their bones, and a scene with clips, a
 * controller and a timeline. Each test packs its texts with TestBundle.Of, awaits the asset at the
 * root and walks from there with Find and Get. The classes at the end give the XML its element
 * names HiddenWords, Flags and Loops, and their FromTemplate members take the values from
 * attributes and children.
 */
namespace Engine.Tests.Assets;

/// <summary>Whole assets as people write them, with the engine's own classes.</summary>
public class ExampleTests
{
    [Fact]
    public async Task A_layer_with_kit_pieces()
    {
        // The sheet's color is only the name "paper"; its value stands in config/engine.xml, so
        // those settings are applied before the layer is loaded.
        var bundle = TestBundle.Of(
            ("config/engine.xml", """<EngineSettings sortLayers="Pot"> <color name="paper" value="#FFF9F0"/> </EngineSettings>"""),
            ("HiddenWord.xml", """
                <HiddenWords name="HiddenWord" at="fill">
                  <Group/>
                  <Use template="kit/sheet" name="bg" at="bottom-fill 0 720"/>
                  <Label name="title" at="bottom 0 640 600 48" size="34" text="かくすことば"/>
                  <Words name="list" at="bottom-fill 160 440 40 40" rowTemplate="row">
                    <Use template="kit/word_row" name="row" active="false"/>
                  </Words>
                  <Use template="kit/button" name="addButton" at="bottom 0 48 320 88" text.text="ついか"/>
                </HiddenWords>
                """),
            ("kit/sheet.xml", """<Image name="sheet" at="fill" fill="sliced" color="paper"/>"""),
            ("kit/word_row.xml",
                """<Row name="row" at="top-fill 0 82" insets="16" spacing="12"><Label name="word" at="left 0 0 400 40" align="left"/></Row>"""),
            ("kit/button.xml",
                """<Button name="button" at="center 0 0 320 88"><Image color="#5DBB8C"/><Label name="text" at="fill" size="30"/></Button>"""));

        (await bundle.LoadAsync<EngineSettings>(EngineSettings.Asset))!.Apply();
        var layer = (await bundle.LoadAsync<HiddenWords>("HiddenWord"))!;

        // The attribute text.text on the Use element goes through the button's child "text" to the
        // text of its Label.
        Assert.Equal("ついか", layer.Node.Find("addButton/text")!.Get<Label>()!.Text);
        Assert.Equal(new(600, 48), layer.Node.Find("title")!.Get<Label>()!.Box.Rect.Size);
        // The row template is the layer's own child "row", and the single number 16 stands for all
        // four insets.
        Assert.Equal(new Insets(16), layer.List.RowTemplate.Get<Row>()!.Insets);
        // No attribute links the button: the property is filled by the child whose name matches
        // its own.
        Assert.Same(layer.Node.Find("addButton")!.Get<Button>(), layer.AddButton);
        // Group has neither name nor place in the XML and becomes a component of the layer's node,
        // not a child.
        Assert.NotNull(layer.Node.Get<Group>());
        Assert.Equal(new Rgba(0xFF, 0xF9, 0xF0), (Rgba)layer.Node.Find("bg")!.Get<Image>()!.Color);
    }

    [Fact]
    public async Task An_item_whose_bones_move_apart_from_its_pictures()
    {
        // Bones and pictures sit in separate branches, so a picture finds its bone by name across
        // the item and not among its own children or parents.
        var bundle = TestBundle.Of(("1-2-5-F.xml", """
            <Node name="1-2-5-F">
              <Flags flagList="k_TOP, k_PRI_NORMAL"/>
              <Node name="b_B@1-2-5-F"/> <Node name="b_ALT@1-2-5-F"/>
              <Node name="mesh"><Node name="left_down">
                <BoneSprite name="m_B@1-2-5-F" bone="b_B@1-2-5-F" position="0 0.2"/>
                <BoneSprite name="m_ALT@1-2-5-F" bone="b_ALT@1-2-5-F" position="-0.1 -0.3" angles="-90" scale="1.5"/>
              </Node></Node>
            </Node>
            """));

        // Asked for with a small f, though the file's name ends in a capital one.
        var item = (await bundle.LoadAsync<Node>("1-2-5-f"))!;
        var sleeve = item.Find("mesh/left_down/m_ALT@1-2-5-F")!;

        Assert.Equal([Flags.Kind.k_TOP, Flags.Kind.k_PRI_NORMAL], item.Get<Flags>()!.FlagList);
        Assert.Same(item.Find("b_ALT@1-2-5-F"), sleeve.Get<BoneSprite>()!.Bone);
        // Two numbers leave z at 0, one angle turns about z, and one scale counts for all axes.
        // The angle -90 comes back as 270, which is -90 + 360.
        Assert.Equal((new(-0.1f, -0.3f, 0), new(0, 0, 270), new(1.5f)), (sleeve.Position, sleeve.Angles, sleeve.Scale));
    }

    [Fact]
    public async Task Clips_controllers_and_timelines()
    {
        // The assets refer to each other by file name: the controller and the timeline ask for
        // "idle", although that clip calls itself "0-0-000_wave".
        var bundle = TestBundle.Of(
            ("hide.xml", """<Clip name="hide" length="0.5"/>"""),
            ("idle.xml", """
                <Clip name="0-0-000_wave" length="1.2"> <curve of="b_ALB.angles.z" keys="0 0, 0.6 40, 1.2 0"/>
                  <event time="0.1" name="AddObject" text="3@b_Action@avorin/fan/fan"/> </Clip>
                """),
            ("icon.xml", """
                <Controller start="Hide"> <state name="Hide" clip="hide"/> <state name="Idle" clip="idle" loop="true"/>
                  <go from="Hide" to="Idle" when="show" fade="0.1"/> <go from="Idle" to="Hide" when="!show"/> </Controller>
                """),
            ("draw.xml", """
                <TimelineAsset> <track name="Pelorin1"> <span start="0" clip="idle"/> </track> <marker time="7" text="end"/>
                  <track name="Control"> <span start="5" length="1"> <Loops loop="3"/> </span> </track> </TimelineAsset>
                """),
            ("scene.xml", """
                <Node name="scene">
                  <Timeline asset="draw"> <bind track="Pelorin1" to="body1/bone"/> </Timeline>
                  <Node name="body1"><Animator name="bone" controller="icon"/></Node>
                </Node>
                """));

        var clip = (await bundle.LoadAsync<Clip>("idle"))!;
        var controller = (await bundle.LoadAsync<Controller>("icon"))!;
        var scene = (await bundle.LoadAsync<Node>("scene"))!;
        var timeline = scene.Get<Timeline>()!;

        Assert.Equal(("0-0-000_wave", 1.2, "3@b_Action@avorin/fan/fan"), (clip.Name, clip.Length, clip.Events[0].Text));
        // The controller has to hold the very clip loaded above, not a second reading of it.
        Assert.Contains(clip, controller.Clips);
        Assert.Same(controller, scene.Find("body1/bone")!.Get<Animator>()!.Controller);
        // The latest end counts: the idle clip ends at 1.2 and the Control span at 5 + 1 = 6, but
        // the marker stands at 7.
        Assert.Equal(7, timeline.Duration);
        // The element inside the span picks the class of its action, here Loops, and its attribute
        // fills the property.
        Assert.Equal(3, Assert.IsType<Loops>(timeline.Find("Control")!.Spans[0].Action).Loop);
    }
}

/// <summary>
/// Its members are set by the loader, so null! only quiets the compiler until then.
/// </summary>
public sealed class HiddenWords : Component
{
    [FromTemplate] public Button AddButton { get; private set; } = null!;
    /// <summary>
    /// Filled by the child named "list", which is a Words component.
    /// </summary>
    [FromTemplate] public Words List { get; private set; } = null!;
}

public sealed class Flags : Component
{
    public enum Kind { k_None, k_TOP, k_PRI_NORMAL }

    /// <summary>
    /// Filled by the attribute flagList: the prefix m_ and the case of the first letter don't count
    /// in the match. The value is a list of names split at commas.
    /// </summary>
    [FromTemplate] Kind[] m_FlagList = [];
    public Kind[] FlagList => m_FlagList;
}

/// <summary>
/// Derives from SpanAction, which lets its element stand inside a timeline's span.
/// </summary>
public sealed class Loops : SpanAction
{
    [FromTemplate] public int Loop { get; private set; }
}
