/*
 * Checks that Json writes objects in a fixed form, reads them back, keeps defaults for absent keys
 * and gives null for text it can't read. Purchase mixes fields, properties, an enum, a vector and
 * a list of its own type, and its starting values differ from those of an empty object, so a lost
 * default shows.
 */
using System.Numerics;

namespace Engine.Tests.Assets;

public class JsonTests
{
    enum Currency { None, Coin = 7 }

    class Purchase
    {
        public string name = "none";
        public Currency Currency = Currency.Coin;
        public List<Purchase> Items = [];
        public Vector2 Place;
        public long When { get; set; } = 5;
        /// <summary>
        /// Has no setter, so it must not appear in the text.
        /// </summary>
        public int Count => Items.Count;
    }

    record struct Answer(bool Shared, float Share);

    [Fact]
    public void Fields_are_written_as_declared_and_read_back()
    {
        var purchase = new Purchase { name = "ねこ", Place = new(1, 2.5f), Items = [new() { Currency = Currency.None }] };

        string text = Json.Write(purchase);
        var copy = Json.Read<Purchase>(text)!;

        // The property When comes before the fields although it is declared after them; the enum
        // is written as its number, and Japanese letters stay unescaped.
        Assert.StartsWith("{\"When\":5,\"name\":\"ねこ\",\"Currency\":7,", text);
        Assert.Contains("\"Place\":{\"x\":1,\"y\":2.5}", text);
        Assert.DoesNotContain("Count", text);
        Assert.Equal(purchase.Place, copy.Place);
        Assert.Equal(Currency.None, copy.Items.Single().Currency);
        Assert.Equal(new Answer(true, 0.5f), Json.Read<Answer>(Json.Write(new Answer(true, 0.5f))));
    }

    [Fact]
    public void Missing_keys_keep_their_defaults()
    {
        // The unknown key holds a nested value, which has to be skipped whole.
        var purchase = Json.Read<Purchase>("""{"When":1,"unknown":[{}]}""")!;

        Assert.Equal(("none", Currency.Coin, 1L), (purchase.name, purchase.Currency, purchase.When));
        Assert.Empty(purchase.Items);
    }

    /// <summary>
    /// Empty, null, cut off within a string, a list in place of an object, and a word in place of a
    /// number.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData(null)]
    [InlineData("{\"name\":\"ne")]
    [InlineData("[1]")]
    [InlineData("{\"When\":\"soon\"}")]
    public void Text_that_cannot_be_read_gives_null(string? text) => Assert.Null(Json.Read<Purchase>(text));
}
