namespace Varnel.Ostrel.Server.World;

using System.Collections.Concurrent;
using Google.Protobuf;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Proto.Master;

/// <summary>
/// The built content. All calls share these messages, so whoever changes one clones it first.
/// </summary>
public sealed class Content
{
    readonly string world;
    readonly Lazy<Dictionary<string, ClientItemMst>> items, sets;
    readonly Lazy<IReadOnlyList<TreeMasterItem>> trees;
    readonly Lazy<Dictionary<string, string>> pictures;
    readonly ConcurrentDictionary<Type, object> kinds = [];
    readonly ConcurrentDictionary<object, Schedule> schedules = new(ReferenceEqualityComparer.Instance);

    public Content(ServerOptions options)
    {
        world = options.World;
        WebAddress = $"http://127.0.0.1:{options.WebPort.Number}";
        var master = Path.Combine(options.Content, "master");
        var names = Path.Combine(options.Content, "art", "names");
        Tables = Directory.Exists(master)
            ? [.. Directory.GetFiles(master, "*.pb").Order(StringComparer.Ordinal).Select(MasterTable.Read)]
            : [];
        items = new(() => Table<ClientItemMstReply>().ItemList.ToDictionary(item => item.Id));
        trees = new(() => Table<TreeMasterList>().List);
        sets = new(() => Items.Values.SelectMany(set => set.SetItemIds, (set, part) => (part, set)).ToDictionary());
        pictures = new(() => File.Exists(names)
            ? File.ReadLines(names).Select(line => line.Split('\t')).ToDictionary(pair => pair[0], pair => "art/" + pair[1])
            : []);
    }

    /// <summary>The web address of this run.</summary>
    public string WebAddress { get; }

    /// <summary>The built tables that clients keep.</summary>
    public IReadOnlyList<MasterTable> Tables { get; }

    public IReadOnlyDictionary<string, ClientItemMst> Items => items.Value;

    /// <summary>Each tree with its fruit and its badge.</summary>
    public IReadOnlyList<TreeMasterItem> Trees => trees.Value;

    /// <summary>
    /// The entries of a kind of content, in the order of their names. Pictures and pages are full addresses of this run,
    /// which may go into replies but not into documents.
    /// </summary>
    public IReadOnlyList<T> All<T>() where T : IMessage<T>, new() => Kind<T>().Values;

    public IReadOnlyList<string> Names<T>() where T : IMessage<T>, new() => Kind<T>().Keys;

    /// <summary>The entry with the name of this file or folder; null without one.</summary>
    public T? Find<T>(string name) where T : class, IMessage<T>, new() => Kind<T>().GetValueOrDefault(name);

    /// <summary>For names that the code or other content give, never for those from a request.</summary>
    public T Get<T>(string name) where T : class, IMessage<T>, new() =>
        Find<T>(name) ?? throw new InvalidDataException($"The content has no {typeof(T).Name} '{name}'");

    /// <summary>The address of a picture or page that is known by folder and name, be it a player's or one of the content.</summary>
    public string Address(string name) => name == "" ? "" : $"{WebAddress}/{pictures.Value.GetValueOrDefault(name, name)}";

    /// <summary>The set that a hair part belongs to; any other item itself.</summary>
    public ClientItemMst SetOf(ClientItemMst item) => sets.Value.GetValueOrDefault(item.Id, item);

    /// <summary>One of the built tables that clients keep, read anew.</summary>
    public T Table<T>() where T : IMessage<T>, new()
    {
        var table = new T();
        if (Tables.FirstOrDefault(built => built.Name == typeof(T).Name) is { } found) table.MergeFrom(found.Data);
        return table;
    }

    internal Schedule? ScheduleOf(IMessage entry) => schedules.GetValueOrDefault(entry);

    OrderedDictionary<string, T> Kind<T>() where T : IMessage<T>, new() => (OrderedDictionary<string, T>)kinds.GetOrAdd(typeof(T), type =>
    {
        var file = Path.Combine(world, type.FullName + ".pb");
        var entries = new OrderedDictionary<string, T>();
        foreach (var entry in EntryList.Parser.ParseFrom(File.ReadAllBytes(file)).Entries)
        {
            var message = new T();
            message.MergeFrom(entry.Message);
            message.ReplaceTexts((_, text) => MessageTexts.IsPicture(text) || MessageTexts.IsPage(text) ? Address(text) : text);
            entries.Add(entry.Name, message);
            if (entry.Schedule is not null) schedules[message] = entry.Schedule;
        }
        return entries;
    });
}
