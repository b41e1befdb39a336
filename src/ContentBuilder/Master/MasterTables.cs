using System.Text;
using ContentBuilder.Bundles;
using ContentBuilder.Checks;
using Google.Protobuf;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

namespace ContentBuilder.Master;

/// <summary>Writes the game's read-only tables, one file each, named like its message. With a fault in any of them all stay as they were.</summary>
public static class MasterTables
{
    static readonly string[] folders = ["items", "clips", "looks", "rooms", "skins", "stories", "themes", "world"];

    public static IReadOnlyList<Exception> Write(string content, string build)
    {
        var target = Path.Combine(build, "master");
        var stamp = Path.Combine(target, "stamp");
        var sources = folders.SelectMany(folder => Files(Path.Combine(content, folder), "*")).Where(file => Path.GetExtension(file) is ".json" or ".xml");
        var hash = Stamps.Hash(content, sources);
        if (File.Exists(stamp) && File.ReadAllText(stamp) == hash) return [];

        var faults = new List<Exception>();
        var tables = Read(content, faults);
        if (faults.Count > 0) return faults;

        foreach (var table in tables) ContentBuild.Write(Path.Combine(target, table.GetType().Name + ".pb"), table.ToByteArray());
        ContentBuild.Write(stamp, Encoding.UTF8.GetBytes(hash));
        return [];
    }

    static List<IMessage> Read(string content, List<Exception> faults)
    {
        string Folder(string name) => Path.Combine(content, name);
        var items = new ItemTable(Folder("items"), faults.Add);
        var personalities = new PersonalityTable(Folder("items"), Folder("clips"), faults.Add);
        var trees = new TreeTable(Folder("items"), faults.Add);
        faults.AddRange([.. items.Faults(), .. personalities.Faults(items), .. trees.Faults(items)]);

        faults.AddRange(Each<Coordinate>(Folder("looks"), "*.json", faults).SelectMany(look => OutfitCheck.Faults(look, items)));
        faults.AddRange(Each<PotEquipItemInfo>(Folder("rooms"), "*.json", faults).SelectMany(room => RoomCheck.Faults(room, items)));

        var skins = new EventSkinMasterReply();
        foreach (var skin in Each<EventSkinSetting>(Folder("skins"), "skin.json", faults))
        {
            faults.AddRange(SkinCheck.Faults(skin, content));
            skins.EventSkinSettings.Add(skin.Message);
        }
        var stories = new StoryMasterReply();
        foreach (var story in Each<StoryMasterData>(Folder("stories"), "story.json", faults))
        {
            story.Message.Id = story.Owner;
            stories.StoryList.Add(story.Message);
        }
        return
        [
            items.Table, personalities.Table, trees.Table, skins, stories, ThemeTable.Read(Folder("themes"), items, faults.Add),
            Whole<QuestMstReply>("quests"), Whole<TipsMasterList>("tips"), Whole<MemoriesPhotoMaster>("poses"),
        ];

        T Whole<T>(string name) where T : IMessage<T>, new() => Each<T>(Folder("world"), name + ".json", faults) is [var file] ? file.Message : new();
    }

    static List<MessageFile<T>> Each<T>(string folder, string name, List<Exception> faults) where T : IMessage<T>, new()
    {
        var all = new List<MessageFile<T>>();
        foreach (var file in Files(folder, name)) Try(faults.Add, () => all.Add(new(file)));
        return all;
    }

    internal static IEnumerable<string> Files(string folder, string name) =>
        Directory.Exists(folder) ? Directory.GetFiles(folder, name, SearchOption.AllDirectories).Order(StringComparer.Ordinal) : [];

    internal static void Try(Action<Exception> fault, Action read)
    {
        try
        {
            read();
        }
        catch (ContentException e)
        {
            fault(e);
        }
    }
}
