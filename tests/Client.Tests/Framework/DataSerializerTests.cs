/*
 * Sends values through DataSerializer and back, and checks the messages themselves, which are in
 * the platform's binary NRBF format. Keeper supplies a record with lists, structs, enums, a base
 * class and a reference to itself. Purse and Wallet play the same class before and after a
 * renaming. The last tests hand over damaged, cut or foreign bytes and require errors of the
 * expected types.
 */
namespace Client.Tests.Framework;

using System.Formats.Nrbf;
using System.Runtime.Serialization;
using System.Text;
using Corvel;
using Varnel.Ostrel;

public sealed class DataSerializerTests
{
    readonly DataSerializer serializer = new();

    [Fact]
    public void Values_come_back_equal()
    {
        Same(true);
        Same(-5);
        Same(long.MinValue);
        Same(ulong.MaxValue);
        Same(0.1f);
        Same("");
        Same("ねこ😊");
        Same(DayOfWeek.Friday);
        Same(Keeper.Shade.Dark);
        Same(new byte[] { 0, 255, 7 });
        Same(new string?[] { "a", null });
        Same(new Dictionary<string, string> { ["a:b_c"] = "1", [""] = "2" });
        Same(new List<Keeper.Pair> { new("x", Keeper.Shade.Dark), new("y", Keeper.Shade.Light) });

        // T comes from the argument, so the value is asked back as the very type it was written
        // as. Collections are compared by content, which works for Pair because a record struct
        // has value equality.
        void Same<T>(T value) where T : notnull =>
            Assert.Equal(value, serializer.DeserializeForString<T>(serializer.SerializeToString(value)));
    }

    [Fact]
    public void A_record_comes_back_with_all_that_it_holds()
    {
        var keeper = new Keeper
        {
            name = "たま",
            ids = ["1-2", "1-2"],
            days = [DayOfWeek.Monday, DayOfWeek.Sunday],
            pairs = [new("p", Keeper.Shade.Dark)],
            counts = [3, 4],
            lead = new("q", Keeper.Shade.Dark),
            Since = new(2024, 2, 29, 1, 2, 3, DateTimeKind.Utc),
            Mark = 9,
            draft = "no",
        };
        // The record refers to itself, so a serializer without object identity would not come to
        // an end; the copy must refer to the copy, not to the original.
        keeper.friend = keeper;

        var copy = serializer.Deserialize<Keeper>(serializer.Serialize(keeper));

        Assert.NotSame(keeper, copy);
        Assert.Same(copy, copy.friend);
        // The two fields that rightly differ are levelled before the strict comparison: friend
        // points at the copy, and draft is marked as not serialized.
        copy.friend = keeper;
        copy.draft = "no";
        Assert.Equivalent(keeper, copy, strict: true);
    }

    [Fact]
    public void A_class_may_be_renamed_and_its_fields_with_a_stored_name()
    {
        var old = new List<Purse> { new() { coins = 3, shade = Keeper.Shade.Dark, pockets = [new Purse { coins = 4 }] } };

        var wallet = serializer.Deserialize<List<Wallet>>(serializer.Serialize(old)).Single();

        // Money finds its value under the stored name coins, also in the nested pocket. The enum
        // passes by number: Dark and Deep are both 1.
        Assert.Equal((3, Tint.Deep, 4), (wallet.money, wallet.shade, wallet.pockets.Single().money));
        Assert.Throws<InvalidCastException>(() => serializer.Deserialize<Wallet>(serializer.Serialize(new Keeper.Pair())));
        // The JSON writer uses the stored name as well.
        Assert.Equal("{\"coins\":3,\"shade\":0,\"pockets\":[]}", Engine.Json.Write(new Wallet { money = 3 }));
    }

    [Fact]
    public void Messages_follow_the_standard()
    {
        byte[] number = [0, 1, 0, 0, 0, 255, 255, 255, 255, 1, 0, 0, 0, 0, 0, 0, 0, 4, 1, 0, 0, 0, 12,
            .. Encoding.ASCII.GetBytes("System.Int32"),
            1, 0, 0, 0, 7, .. Encoding.ASCII.GetBytes("m_value"), 0, 8, 42, 0, 0, 0, 11];
        // The whole message is compared byte by byte, so that stored data stays readable to other
        // readers of the format.
        Assert.Equal(number, serializer.Serialize(42));

        // The platform's own decoder reads the enum: it carries the name of its assembly, and its
        // value as a byte, Shade's underlying type.
        var day = NrbfDecoder.DecodeClassRecord(new MemoryStream(serializer.Serialize(Keeper.Shade.Dark)));
        Assert.Equal(typeof(Keeper).Assembly.GetName().Name, day.TypeName.AssemblyName!.Name);
        Assert.Equal(1, day.GetByte("value__"));
    }

    [Fact]
    public void Damaged_bytes_give_a_value_or_the_serialisers_errors()
    {
        var whole = serializer.Serialize(
            new Keeper { name = "たま", ids = ["1-2"], pairs = [new("p", Keeper.Shade.Dark)], counts = [3, 4], friend = new() });
        // The fixed seed gives the same 3000 damages in each run, so a failure can be repeated.
        // Each round changes at most one byte of a fresh copy.
        var random = new Random(1);
        for (var i = 0; i < 3000; i++)
        {
            var damaged = (byte[])whole.Clone();
            damaged[random.Next(damaged.Length)] = (byte)random.Next(256);
            var error = Record.Exception(() => serializer.Deserialize<Keeper>(damaged));
            Assert.True(error is null or SerializationException or InvalidCastException, error?.ToString());
        }
    }

    [Fact]
    public void Only_what_is_asked_for_is_made()
    {
        var foreign = serializer.Serialize(new Keeper());
        Assert.Throws<InvalidCastException>(() => serializer.Deserialize<List<string>>(foreign));
        // An int is not widened to a long, even though its value would fit.
        Assert.Throws<InvalidCastException>(() => serializer.Deserialize<long>(serializer.Serialize(1)));

        var broken = Assert.Throws<SerializationException>(() => serializer.Deserialize<Keeper>(foreign[..^20]));
        Assert.StartsWith("Failed to deserialize. Reason: ", broken.Message);
        var refused = Assert.Throws<SerializationException>(() => serializer.Serialize(new Version(1, 2)));
        Assert.StartsWith("Failed to serialize. Reason: ", refused.Message);
    }

    [Serializable]
    sealed class Purse
    {
        public int coins;
        public Keeper.Shade shade;
        public Purse[] pockets = [];
    }

    [Serializable]
    sealed class Wallet
    {
        [Stored("coins")] public int money;
        public Tint shade;
        public Wallet[] pockets = [];
    }

    /// <summary>
    /// Must keep the underlying type and the order of Keeper.Shade, since stored values are matched
    /// by number.
    /// </summary>
    enum Tint : byte { Pale, Deep }
}
