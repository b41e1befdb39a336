/*
 * Builds the master tables from a small content folder in a temporary directory, then checks the
 * written records and the faults that come back. The constructor lays down a content set that
 * builds without a fault: two items, a personality and a clip. Tests change it through Write and
 * run Build, which turns the list of faults into one string, so an empty string means a clean
 * build. Tests of faults build once before they break anything, which shows that the starting
 * content wasn't at fault or gives a table to compare with.
 */
using ContentBuilder.Master;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

namespace Engine.Tests.Builder;

public sealed class MasterTablesTests : IDisposable
{
    const string Perfume = "items/1-1-2-CP/item.json", Hat = "items/1-1-1-F/item.json";

    /// <summary>
    /// xUnit makes a new instance for each test case, so each has its own folder and no build sees
    /// what another left behind.
    /// </summary>
    readonly string root = Directory.CreateTempSubdirectory("tables-").FullName;

    public MasterTablesTests()
    {
        Write(Hat, """
            {
              "name": "ぼうし", "type": "ACCESSORY_HEAD", "rarity": "RARE",
              "start_at": "2026-04-01 12:00",
              "colors": ["RED"], "like": "1-1-9-F"
            }
            """);
        Write(Perfume, """{ "name": "かおり", "type": "PERFUME", "rarity": "NORMAL", "start_at": 1, "is_present": true }""");
        Write("items/1-1-2-CP/personality.json", """
            { "param": { "moveSpeed": 1.5 },
              "animations": { "IDLE": "0-0_idle", "WALK": "IDLE" } }
            """);
        Write("clips/0-0_idle.xml", "<Clip/>");
    }

    public void Dispose() => Directory.Delete(root, recursive: true);

    /// <summary>
    /// Takes a path below the content folder, makes missing folders and replaces the whole file if
    /// there is one.
    /// </summary>
    void Write(string file, string text)
    {
        var path = Path.Combine(root, "content", file);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
    }

    /// <summary>
    /// Cuts the temporary root out of the messages, so that expected texts can begin with the path
    /// below the content folder.
    /// </summary>
    string Build() =>
        string.Join('\n', MasterTables.Write(Path.Combine(root, "content"), Path.Combine(root, "build"))
            .Select(fault => fault.Message.Replace(root + "/content/", "")));

    [Fact]
    public void An_items_record_is_complete_by_its_folder_and_type()
    {
        Assert.Equal("", Build());

        var items =
            ClientItemMstReply.Parser.ParseFrom(File.ReadAllBytes(Path.Combine(root, "build/master/ClientItemMstReply.pb"))).ItemList;
        // The category is in neither file, and the hat doesn't say is_present or is_recycle, yet
        // the record has all three. Its start of 12:00 is read as nine hours ahead of UTC, hence
        // 03:00 here.
        Assert.Equal(new ClientItemMst
        {
            Id = "1-1-1-F",
            Name = "ぼうし",
            Category = ItemCategory.Fashion,
            Type = ItemType.AccessoryHead,
            Rarity = ItemRarity.Rare,
            StartAt = new DateTimeOffset(2026, 4, 1, 3, 0, 0, TimeSpan.Zero).ToUnixTimeMilliseconds(),
            IsPresent = true,
            IsRecycle = true,
            Colors = { "RED" },
        }, items[0]);
        Assert.Equal(("1-1-2-CP", ItemCategory.PelorinPerfume, true, false),
            (items[1].Id, items[1].Category, items[1].IsPresent, items[1].IsRecycle));
    }

    [Fact]
    public void What_was_discarded_after_a_broken_off_build_is_gone_after_the_next()
    {
        string table = Path.Combine(root, "build/master/ClientItemMstReply.pb"), rule = Path.Combine(root, "build/world/rules/a.json");
        Write("world/rules/a.json", "{}");
        Build();
        // The bytes and the text of the first, whole build, to return to at the end.
        var (kept, text) = (File.ReadAllBytes(table), File.ReadAllText(Path.Combine(root, "content", Hat)));

        Write(Hat, text.Replace("ぼうし", "かさ"));
        File.Delete(rule);
        Directory.CreateDirectory(rule);  // breaks it off once the tables are written
        Assert.ThrowsAny<Exception>(Build);
        // Shows that the broken-off build did replace the table; without this the last comparison
        // would prove nothing.
        Assert.NotEqual(kept, File.ReadAllBytes(table));
        Directory.Delete(rule);
        Write(Hat, text);

        // The hat reads again as it did at the first build. A build that took it for unchanged
        // since then would leave the table with the discarded name.
        Assert.Equal("", Build());
        Assert.Equal(kept, File.ReadAllBytes(table));
    }

    [Theory]
    [InlineData(Hat, "\"RED\"", "\"RED\", \"TEAL\"", ":4: there is no colour 'TEAL'")]
    [InlineData(Hat, "2026-04-01", "2999-04-01", ":3: 1-1-1-F has no start in the past or within a year")]
    [InlineData(Hat, "\"like\"", "\"lik\"", ":4: ")]
    [InlineData(Hat, "\"like\"", "\"asset_item_id\": \"1-1-2-CP\", \"like\"", ":4: there is no item 1-1-2-CP of the same category")]
    [InlineData(Hat, "ACCESSORY_HEAD", "HAIR", ":1: 1-1-1-F needs one front and one back hair")]
    [InlineData(Hat, "RARE\",", "RARE\"", ":3: ")]
    [InlineData(Perfume, "PERFUME", "TOPS", ":1: the folder '1-1-2-CP' isn't named like others of its type")]
    [InlineData(Perfume, "PERFUME", "TREE", ":1: 1-1-2-CP has no tree.json beside it")]
    [InlineData("items/1-1-2-CP/personality.json", "param", "object_paths", ":1: ")]
    [InlineData("items/1-1-2-CP/personality.json", "0-0_idle", "0-0_run", ":2: there is no clip 0-0_run")]
    public void A_fault_is_told_with_its_place_and_changes_nothing(string file, string good, string bad, string fault)
    {
        Build();
        var table = Path.Combine(root, "build/master/ClientItemMstReply.pb");
        var before = File.ReadAllBytes(table);

        var text = File.ReadAllText(Path.Combine(root, "content", file));
        // If the text to swap were gone, Replace would change nothing and the failure further down
        // would be hard to read.
        Assert.Contains(good, text);
        Write(file, text.Replace(good, bad));

        Assert.Contains(file + fault, Build());
        // The table of the first build stays byte for byte, so a fault must be found before tables
        // are written.
        Assert.Equal(before, File.ReadAllBytes(table));
    }

    /// <summary>
    /// Cases again swap one piece of text, here in the gacha. With a start on 1 January and a
    /// repeat every 14 days the next round begins on the 15th: an end on the 8th fits, one on the
    /// 20th overlaps it.
    /// </summary>
    [Theory]
    [InlineData("\"hats\"", "\"caps\"", ":2: there is no ItemTheme 'caps'")]
    [InlineData("a.svg", "b.svg", ":3: thumbnail: there is no 'b.svg'")]
    [InlineData("100", "90", ":4: the odds of FASHION add up to 90, not 100")]
    [InlineData("RARE", "NORMAL", ":4: a rarity of the lineup has no chance")]
    [InlineData("\"price\": 5", "\"origin_price\": 500", ":7: a draw of FASHION costs 500")]
    [InlineData("2026-01-08", "2026-01-20", ":5: it begins again before it has ended")]
    [InlineData("2026-01-08", "2025-01-08", ":5: it ends before it begins")]
    [InlineData("\"price\"", "\"prize\"", ":7: Unknown field: prize")]
    [InlineData("FASHION\"", "FASHION_PAIR\", \"item_list\": [{}]", ":7: each prize of a pair gacha has two items")]
    [InlineData("\"price\": 5", "\"item_list\": [{ \"item_list\": [{ \"item_id\": \"9-9\" }] }]", ":7: item_id: there is no '9-9'")]
    public void A_fault_in_a_kinds_entry_is_told_with_its_place(string good, string bad, string fault)
    {
        const string Gacha = """
            {
              "theme": "hats", "looks": ["a"], "room": "a",
              "thumbnail": "a.svg",
              "odds": { "RARE": 100 },
              "schedule": { "start": "2026-01-01 00:00", "end": "2026-01-08 00:00", "every_days": 14 },
              "detail": { "detail_info_list": [
                { "type": "FASHION", "price": 5 } ] }
            }
            """;
        Write("themes/hats.json", """{ "group": "1", "name": "ぼうし" }""");
        foreach (var file in new[] { "looks/a.json", "rooms/a.json", "gachas/1/a.svg" }) Write(file, "{}");
        Write("gachas/1/gacha.json", Gacha);
        // Rules out only faults of the gacha itself; the bare look and room may have some of their
        // own without failing the test.
        Assert.DoesNotContain("gachas/", Build());

        Write("gachas/1/gacha.json", Gacha.Replace(good, bad));

        Assert.Contains("gachas/1/gacha.json" + fault, Build());
    }
}
