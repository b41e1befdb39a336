/*
 * Checks how worn meshes are recoloured and how a face is posed and adjusted. Colour tests give an
 * item a mesh name and flags, set the avatar's colour indices and read the resulting recolouring.
 * The other tests read the pictures and bones of the eyes after a clip or an adjustment. They
 * share the colour lists of the avatar definitions but use a new stage each time.
 */
namespace Client.Tests.Avatar;

using System.Numerics;
using Engine;
using Varnel.Ostrel.Avatar;
using static Varnel.Ostrel.Avatar.AvorinDef;

public sealed class FaceTests
{
    static readonly Color Skin = BodyColorList[12][0], Shade = BodyColorList[12][1];

    /// <summary>
    /// A row gives mesh name, flags, key grey and expected colour, where null means that the key is
    /// left alone. The name alone can decide: SrcColorBcB does nothing on m_EYE_L_01@x, but turns
    /// into the skin's shade on m_EYE_L_01@Lyr_1000@x.
    /// </summary>
    public static TheoryData<string, string, Color, Color?> Keys => new()
    {
        { "m_F", "", SrcColorBcA, Skin },
        { "m_NS@x", "", SrcColorBcB, Shade },
        { "m_EYE_L_01@x", "", SrcColorEYcB, EyeColorList[5][0] },
        { "m_EYE_L_01@x", "", SrcColorEYcA, EyeColorList[5][1] },
        { "m_EYE_L_01@x", "", SrcColorBcB, null },
        { "m_EYE_L_01@Lyr_1000@x", "", SrcColorBcB, Shade },
        { "m_EYB_L_01@x", "", SrcColorEWcA, EyebrowColorList[5][0] },
        { "m_EYB_L_01@x", "isHairAbsorb='true'", SrcColorHcA, new Rgba(0xAA, 0, 0) },
        { "m_MT_01@x", "", SrcColorMTcB, MouthColorList[5][1] },
        { "m_MT_01@Lyr_1000@x", "", SrcColorBcA, Shade },
        { "m_CK@x", "", SrcColorCKcA, CheekColorList[5][0] },
        { "m_FuHR@x", "", SrcColorHcB, new Rgba(0x55, 0, 0) },
        { "m_FuHR@x", "isHairSrcExt='true'", SrcColorHxB, new Rgba(0x55, 0, 0) },
        { "m_B@x", "isBodyAbsorb='true'", SrcColorBcA, Skin },
        { "m_B@x", "isEyeAbsorb='true'", SrcColorEYcB, new Rgba(137, 137, 137) },
        { "m_B@x", "", SrcColorBcA, null },
    };

    [Theory]
    [MemberData(nameof(Keys))]
    public void A_key_grey_takes_the_colour_that_its_mesh_stands_for(string mesh, string flags, Color key, Color? expected)
    {
        // The sprite is a single pixel whose first key is the grey under test, so one recolouring
        // shows the whole result.
        using var stage = new Stage { KeyedSprite = new(new(1, 1), new(0, 0, 1, 1), default) { Keys = new(new(1, 2, 3), (Rgba)key) } };
        for (var type = ColorType.EYE; type < ColorType.MAX; type++) stage.Avatar.SetColorIndex(type, 5);
        var item = stage.Wear("x", meshes: mesh, more: $"<ColorTransFlag isColorTrans='true' {flags}/>");
        stage.Wear("fringe", "k_HR");
        // The body gets 12 where the others have 5, so a colour taken from the wrong list or index
        // shows. It is set after dressing, so worn items must be coloured again.
        stage.Avatar.SetColorIndex(ColorType.BODY, 12);

        Assert.Equal(new Recolor(null, (Rgba?)expected), item.Meshes[0].Recolor);
    }

    [Fact]
    public void An_item_with_colours_of_its_own_takes_the_chosen_set_or_else_its_first()
    {
        using var stage = new Stage();
        stage.Wear("eye", meshes: "m_EYE_L_01", more: """
            <ColorTransFlag isColorTrans='true'>
              <colorSpecify colors='FF0000, #00FF00'/> <colorSpecify colors='0000FF, #00FF00'/>
            </ColorTransFlag>
            """);

        // There are two sets, so index 1 gives the second one, blue. Both 2 and -1 lie outside and
        // fall back to the first set, red.
        foreach (var (index, expected) in new[] { (1, new Color(0, 0, 1)), (2, new Color(1, 0, 0)), (-1, new Color(1, 0, 0)) })
        {
            AvorinCreator.SetColor(stage.Avatar, ColorType.EYE, "eye", new() { EyeIndex = 3 }, new() { EyeIndex = index });
            Assert.Equal(expected, stage.Avatar.GetCurrentColor(ColorType.EYE, 0));
        }
    }

    /// <summary>
    /// The item has pictures 01, 02 and 09. Number 2 finds its own, while 5 and 7 have none and
    /// show 01, the open eye.
    /// </summary>
    [Theory]
    [InlineData(2, "m_EYE_L_02@x")]
    [InlineData(5, "m_EYE_L_01@x")]
    [InlineData(7, "m_EYE_L_01@x")]
    public void A_clip_shows_one_picture_of_the_eye_and_the_open_one_for_any_that_is_missing(int number, string shown)
    {
        using var stage = new Stage();
        var eye = stage.Wear("x", meshes: "m_EYE_L_01@x m_EYE_L_02@x m_EYE_L_09@x", bone: "b_EYE_L");
        stage.Animation.PlayPause(stage.AddClip("look", $"<curve of='b_H.eyeNoL' keys='0 {number}'/>"), 0);
        stage.Avatar.SetDirection(Direction.RIGHT_DOWN);
        stage.Run();

        // Single throws if no picture or more than one is shown, so the others must be hidden too.
        Assert.Equal(shown, eye.RootObject.Below<BoneSprite>().Single().Name);
    }

    [Fact]
    public void Adjustments_are_clamped_and_count_from_the_rest_pose()
    {
        using var stage = new Stage();
        Node near = stage["b_EYE_L"], far = stage["b_EYE_R"];
        stage.Avatar.SetCustomEyePositionX(-1);
        // This replaces the adjustment of the line before; the two do not add up. The 5 is far out
        // of range and ends at the limit of -0.05.
        stage.Avatar.SetCustomEyePositionX(5);
        stage.Avatar.SetCustomEyePositionY(-1);
        Assert.Equal(new Vector3(-0.05f, -0.05f, -0.06f), near.Position);
        Assert.Equal(0.03f, far.Position.Y, 1e-6f);

        // Scaling a bone moves any point away from its origin. The bone must therefore be shifted
        // as well, so that this local point keeps its place in the world while the scale grows to
        // 1.2.
        var centre = new Vector3(0.6285112f, -0.3017573f, 0);
        var before = near.ToWorld(centre);
        stage.Avatar.SetCustomEyeScale(1);
        Assert.Equal(1.2f, near.Scale.X);
        Assert.Equal(0, Vector3.Distance(before, near.ToWorld(centre)), 1e-5f);
    }
}
