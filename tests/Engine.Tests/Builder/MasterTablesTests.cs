using ContentBuilder.Master;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

namespace Engine.Tests.Builder;

public sealed class MasterTablesTests : IDisposable
{
    const string Perfume = "items/1-1-2-CP/item.json", Hat = "items/1-1-1-F/item.json";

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

    void Write(string file, string text)
    {
        var path = Path.Combine(root, "content", file);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
    }

    string Build() => string.Join('\n', MasterTables.Write(Path.Combine(root, "content"), Path.Combine(root, "build")).Select(fault => fault.Message.Replace(root + "/content/", "")));

    [Fact]
    public void An_items_record_is_complete_by_its_folder_and_type()
    {
        Assert.Equal("", Build());

        var items = ClientItemMstReply.Parser.ParseFrom(File.ReadAllBytes(Path.Combine(root, "build/master/ClientItemMstReply.pb"))).ItemList;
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
        Assert.Equal(("1-1-2-CP", ItemCategory.PelorinPerfume, true, false), (items[1].Id, items[1].Category, items[1].IsPresent, items[1].IsRecycle));
    }

    [Theory]
    [InlineData(Hat, "\"RED\"", "\"RED\", \"TEAL\"", ":4: there is no colour 'TEAL'")]
    [InlineData(Hat, "2026-04-01", "2999-04-01", ":3: 1-1-1-F has no start in the past")]
    [InlineData(Hat, "\"like\"", "\"lik\"", ":4: ")]
    [InlineData(Hat, "\"like\"", "\"asset_item_id\": \"1-1-2-CP\", \"like\"", ":4: there is no item 1-1-2-CP of the same category")]
    [InlineData(Hat, "ACCESSORY_HEAD", "HAIR", ":1: 1-1-1-F needs one front and one back hair")]
    [InlineData(Hat, "RARE\",", "RARE\"", ":3: ")]
    [InlineData(Perfume, "PERFUME", "TREE", ":1: 1-1-2-CP has no tree.json beside it")]
    [InlineData("items/1-1-2-CP/personality.json", "param", "object_paths", ":1: ")]
    [InlineData("items/1-1-2-CP/personality.json", "0-0_idle", "0-0_run", ":2: there is no clip 0-0_run")]
    public void A_fault_is_told_with_its_place_and_changes_nothing(string file, string good, string bad, string fault)
    {
        Build();
        var table = Path.Combine(root, "build/master/ClientItemMstReply.pb");
        var before = File.ReadAllBytes(table);

        var text = File.ReadAllText(Path.Combine(root, "content", file));
        Assert.Contains(good, text);
        Write(file, text.Replace(good, bad));

        Assert.Contains(file + fault, Build());
        Assert.Equal(before, File.ReadAllBytes(table));
    }
}
