using Google.Protobuf;
using Varnel.Ostrel.Proto.Master;

namespace ContentBuilder.Master;

/// <summary>The content folder as its kinds see each other, and the game's tables that they fill together.</summary>
sealed class Sources
{
    readonly Dictionary<Type, IMessage> tables = [];

    public Sources(string folder)
    {
        Folder = folder;
        Items = new ItemTable(this);
        Faults.AddRange(Items.Faults());
        tables.Add(typeof(ClientItemMstReply), Items.Table);
    }

    public string Folder { get; }
    public ItemTable Items { get; }
    public List<ContentException> Faults { get; } = [];
    public IEnumerable<IMessage> Tables => tables.Values;

    public IReadOnlyList<ContentKind> Kinds { get; } =
    [
        .. typeof(ContentKind).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(ContentKind)) && !type.IsAbstract)
            .OrderBy(type => type.Name, StringComparer.Ordinal).Select(type => (ContentKind)Activator.CreateInstance(type)!),
    ];

    public IReadOnlyList<MessageFile<T>> All<T>() where T : IMessage<T>, new() => Kinds.OfType<ContentKind<T>>().Single().Read(this);

    /// <summary>The entry of another kind that a file names; a fault at that name without it.</summary>
    public T Named<T>(string name, IFaultPlace file) where T : IMessage<T>, new() =>
        (All<T>().FirstOrDefault(entry => entry.Name == name) ?? throw file.Fault(name, $"there is no {typeof(T).Name} '{name}'")).Message;

    /// <summary>A table that clients get. Several kinds may add to it.</summary>
    public T Table<T>() where T : IMessage<T>, new() => (T)(tables.GetValueOrDefault(typeof(T)) ?? (tables[typeof(T)] = new T()));

    /// <summary>Lists items under a way of getting them, by which players filter their lists.</summary>
    public void AddToRoute(string route, string name, IEnumerable<string> itemIds)
    {
        var routes = Table<ItemObtainRouteDataReply>().List;
        if (routes.All(known => known.Route != route)) routes.Add(new ObtainRoute { Route = route, Name = name });
        var listed = routes.First(known => known.Route == route).ItemIdList;
        listed.AddRange(itemIds.Except(listed).ToList());
    }

    /// <summary>The files that match a pattern with at most one star, each with what the star stands for.</summary>
    public IEnumerable<(string Name, string Path)> Find(string pattern)
    {
        if (pattern.Split('*') is not [var before, var after])
            return Has(pattern) ? [(Path.GetFileNameWithoutExtension(pattern), Path.Combine(Folder, pattern))] : [];

        var folder = Path.Combine(Folder, before);
        if (!Directory.Exists(folder)) return [];

        var names = after.StartsWith('/')
            ? Directory.GetDirectories(folder).Select(Path.GetFileName)
            : Directory.GetFiles(folder, "*" + after).Select(Path.GetFileNameWithoutExtension);
        return names.Order(StringComparer.Ordinal).Where(name => Has(before + name + after))
            .Select(name => (name!, Path.Combine(Folder, before + name + after)));
    }

    public bool Has(string file) => File.Exists(Path.Combine(Folder, file));

    /// <summary>Notes a fault and goes on with the next file.</summary>
    public void Try(Action read)
    {
        try
        {
            read();
        }
        catch (ContentException fault)
        {
            Faults.Add(fault);
        }
    }
}
