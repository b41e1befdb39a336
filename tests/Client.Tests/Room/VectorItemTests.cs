/*
 * Builds room items from small vector files and checks how H6RoomObject reads their symbol and
 * layer names: which drawing a facing shows, the size and blocks an item takes up, where its seat
 * is and who may sit there. Data turns lists of names into the bytes of such a file. Create passes
 * them through a temporary file and hangs the item under the stage's root, while the test of
 * packaged items puts the same kind of bytes into a bundle.
 */
namespace Client.Tests.Room;

using System.Numerics;
using ContentBuilder.Vectors;
using Engine;
using Varnel.Ostrel.Room;
using static Varnel.Ostrel.Avatar.AvorinDef;

public sealed class VectorItemTests : RoomTests
{
    /// <summary>
    /// An empty drawing name means that the symbol is left out, so the item has just its front
    /// drawing "ld". Both right facings then show it mirrored, with a scale of -1, and LEFT_UP
    /// shows it as it is. Crosswise swaps the first two sizes, so 1, 2, 3.5 becomes 2, 1, 3.5, and
    /// the blocks 1, 2, 3, 4 become 2, 1, 4, 3.
    /// </summary>
    [Theory]
    [InlineData("", Direction.RIGHT_DOWN, true, true)]
    [InlineData("", Direction.RIGHT_UP, true, false)]
    [InlineData("ru_0_0_0", Direction.RIGHT_UP, false, true)]
    [InlineData("", Direction.LEFT_UP, false, true)]
    [InlineData("lu_0_0_0", Direction.LEFT_UP, false, false)]
    public void A_facing_without_a_drawing_borrows_the_front_one(string otherDrawing, Direction facing, bool mirrored, bool crosswise)
    {
        var item = Create(["ld_0_0_0"], [otherDrawing], ["s_0_0_0", "size_1_2_3.5"], ["_flag", "block_1_2_3_4"]);

        item.SetDirection(facing);

        Assert.Single(item.GetMeshRootObjects(), drawing => drawing.Active);
        Assert.Equal(mirrored ? -1 : 1, item.Node.Scale.X);
        Assert.Equal(crosswise ? new(2, 1, 3.5f) : new Vector3(1, 2, 3.5f), item.GetItemSize());
        Assert.Equal(crosswise ? new(2, 1, 4, 3) : new H6RoomClip.GridInfo(1, 2, 3, 4), item.GetItemBlockInfo());
    }

    [Fact]
    public void A_chair_of_several_offsets_has_its_seat_at_the_named_height()
    {
        // Drawings exist for the offsets 0_0_0 and 1_0_0 but not for 5_5_5, so two objects are
        // expected from the three "g" layers. The seat comes from "att_h_2", which puts the attach
        // point at a height of 1, half the number.
        var item = Create(["_object", "g_0_0_0", "g_1_0_0", "g_5_5_5"], ["ld_0_0_0"], ["ld_1_0_0"], ["s_1_0_0", "type_chair", "att_h_2"]);

        Assert.Equal(2, item.GetObjects().Count);
        Assert.Equal(1, item.Node.Find("Attach Point")!.Position.Y, tolerance: 0.001);
    }

    [Fact]
    public void A_plain_drawing_is_no_seat_whatever_its_type()
    {
        // The drawing's plain name "left_down" gives the item its direction, but unlike "ld_0_0_0"
        // it makes no seat, even with "type_chair" set.
        var item = Create(["left_down"], ["s_0_0_0", "type_chair"]);

        Assert.True(item.HasDirection(Direction.LEFT_DOWN));
        Assert.False(item.IsAttachableItem());
    }

    [Fact]
    public void A_chair_seats_one_avatar_at_a_time()
    {
        var avorins = Stage.Populate().GetAvorins().Select(place => place.Entity).ToArray();
        var chair = Create(["ld_0_0_0"], ["s_0_0_0", "type_chair", "att_h_2"]);
        chair.Node.Position = new(3, 0, 0);

        Assert.True(chair.AttachAvorin(avorins[0]));
        Assert.False(chair.AttachAvorin(avorins[1]));
        // The chair stands at 3, 0, 0 and "att_h_2" raises the seat by 1, so the first avatar sits
        // at 3, 1, 0. The refused second one must not have pushed it away.
        Assert.Equal(0, Vector3.Distance(new(3, 1, 0), avorins[0].Node.WorldPosition), tolerance: 0.001);

        chair.DetachAvorin(Stage.Root, new(1, 2, 0), scale: 0.6f, Direction.RIGHT_DOWN);
        Assert.Equal(new(1, 2, 0), avorins[0].Node.WorldPosition);
        Assert.True(chair.AttachAvorin(avorins[1]));

        // Destroying the seated avatar, without detaching it first, must free the chair too.
        avorins[1].Node.Destroy();
        Assert.True(chair.CanAttachAvorin());
    }

    [Fact]
    public void A_packaged_item_finds_the_pictures_that_lie_beside_it()
    {
        var phone = Stage.Phone;
        // The bundle is static and shared by the whole process, so the finally block puts it back
        // for the tests that follow.
        var builtin = Bundle.Builtin;
        var writer = new BundleWriter("builtin");
        writer.Add("old/stool.zqf", Data(["ld_0_0_0"]));
        writer.Add("old/stool_0_0.png", new Texture(2, 2).ToPng());
        Bundle.Builtin = Bundle.Open(writer.ToArray())!;
        try
        {
            var item = phone.Await(H6RoomObject.CreateFromPackagedAssetsAsync("old/stool.zqf"))!;

            Assert.True(item.HasDirection(Direction.LEFT_DOWN));
            // The picture lies at "old/stool_0_0.png" but is asked for under "pages/", so the
            // folder in the request doesn't have to match the one in the bundle.
            Assert.NotNull(item.GetTexture("pages/stool_0_0.png"));
            Assert.Null(phone.Await(H6RoomObject.CreateFromPackagedAssetsAsync("old/table.zqf")));
        }
        finally
        {
            Bundle.Builtin = builtin;
        }
    }

    H6RoomObject Create(params string[][] symbols)
    {
        var room = Stage.Root;
        var file = Path.GetTempFileName();
        File.WriteAllBytes(file, Data(symbols));
        var item = H6RoomObject.Create(file)!;
        // The file goes as soon as the item exists, so an H6RoomObject has to have read what it
        // needs by then.
        File.Delete(file);
        item.Node.SetParent(room);
        return item;
    }

    /// <param name="symbols">Each is its name, then those of its layers.</param>
    static byte[] Data(params string[][] symbols)
    {
        var writer = new ZqfWriter();
        // Symbols with an empty name are dropped, which lets a theory row leave one out. The other
        // names become layers with a single untweened frame at 0, enough where names alone matter.
        foreach (var symbol in symbols.Where(symbol => symbol[0] != ""))
            writer.AddClip(
                symbol[0], 0, [.. symbol.Skip(1).Select(name => new ZqfWriter.Layer(name, new ZqfWriter.Frame(0, Tweens: false)))]);
        return writer.ToArray();
    }
}
