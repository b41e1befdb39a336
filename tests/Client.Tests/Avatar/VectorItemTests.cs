/*
 * Checks that an item drawn from ZQF vector data behaves like other worn items. Wear packs the
 * data and a small XML prefab into a bundle in memory, loads the item from it and attaches it, and
 * the tests then look at the shape on the bone or at what is left after a failure.
 */
namespace Client.Tests.Avatar;

using System.Numerics;
using System.Text;
using ContentBuilder.Vectors;
using Engine;
using Varnel.Ostrel.Avatar;
using static ContentBuilder.Vectors.ZqfWriter;

public sealed class VectorItemTests
{
    static readonly Drawn Triangle = new(new Contour(new Rgba(255, 0, 0), [new(0, 0), new(10, 0), new(0, 10)], [0, 1, 2]));
    static readonly byte[] Art =
        new ZqfWriter(104).AddClip("left_down", 0, new Layer("still", new Frame(0, Tweens: false, Triangle))).ToArray();

    static AvorinItem Wear(Stage stage, byte[] art)
    {
        var writer = new BundleWriter("test");
        writer.Add("art.zqf", art);
        // The value of zqfBytes has to match the name under which the data were added above.
        writer.Add("kite.xml", Encoding.UTF8.GetBytes("""
            <H6FashionObject name="kite" zqfBytes="art.zqf" adjustRotate="90" adjustScale="2 3">
              <Node name="b_Frame@s_EXT_uBF@kite@ZQF_Vector"/>
            </H6FashionObject>
            """));
        var item = new AvorinItem(Bundle.Open(writer.ToArray())!.LoadAsync<Node>("kite").Result!.Clone(), "kite");
        stage.Avatar.AttachItem(item);
        return item;
    }

    [Fact]
    public void A_vector_item_hangs_on_its_bone_and_flashes_and_hides_with_the_avatar()
    {
        using var stage = new Stage();
        var kite = Wear(stage, Art);
        var shape = stage["b_Frame"].Below<Shape>().Single();
        // The adjustScale of 2 and 3 arrives as 0.02 and 0.03, a hundredth of it, while
        // adjustRotate leaves the angles at zero.
        Assert.Equal(0, Vector3.Distance(new(0.02f, 0.03f, 0.008f), shape.Node.Parent!.Scale), 1e-6f);
        Assert.Equal(Vector3.Zero, shape.Node.Parent.Angles);
        Assert.Equal(stage.Avatar.Render.SortOrder, shape.Order);

        stage.Avatar.Emmit([kite.RootObject]);
        Assert.Equal(1, shape.Material!.Number("_BlendType"));
        stage.Run(0.3);
        Assert.Equal(0, shape.Material.Number("_BlendType"));

        stage.Avatar.SetSafeActive(false);
        Assert.False(shape.Node.Running);
    }

    [Fact]
    public void An_item_with_damaged_data_is_not_worn()
    {
        using var stage = new Stage();

        // Nine bytes are cut off the end, so the data are incomplete; the item must be destroyed
        // and not stay on the list.
        Assert.Null(Wear(stage, Art[..^9]).RootObject.Live());
        Assert.Empty(stage.Avatar.AttachItemList);
    }
}
