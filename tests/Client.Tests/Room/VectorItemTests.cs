namespace Client.Tests.Room;

using System.Numerics;
using ContentBuilder.Vectors;
using Engine;
using Varnel.Ostrel.Room;
using static Varnel.Ostrel.Avatar.AvorinDef;

public sealed class VectorItemTests : IDisposable
{
    readonly Headless phone = Headless.Start();
    readonly string file = Path.GetTempFileName();

    public void Dispose()
    {
        phone.Dispose();
        File.Delete(file);
    }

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
        var item = Create(["_object", "g_0_0_0", "g_1_0_0", "g_5_5_5"], ["ld_0_0_0"], ["ld_1_0_0"], ["s_1_0_0", "type_chair", "att_h_2"]);

        Assert.Equal(2, item.GetObjects().Count);
        Assert.Equal(1, item.Node.Find("Attach Point")!.Position.Y, tolerance: 0.001);
    }

    [Fact]
    public void A_plain_drawing_is_no_seat_whatever_its_type()
    {
        var item = Create(["left_down"], ["s_0_0_0", "type_chair"]);

        Assert.True(item.HasDirection(Direction.LEFT_DOWN));
        Assert.False(item.IsAttachableItem());
    }

    /// <param name="symbols">Each is its name, then those of its layers.</param>
    H6RoomObject Create(params string[][] symbols)
    {
        var writer = new ZqfWriter();
        foreach (var symbol in symbols.Where(symbol => symbol[0] != ""))
            writer.AddClip(
                symbol[0], 0, [.. symbol.Skip(1).Select(name => new ZqfWriter.Layer(name, new ZqfWriter.Frame(0, Tweens: false)))]);
        File.WriteAllBytes(file, writer.ToArray());
        return H6RoomObject.Create(file)!;
    }
}
