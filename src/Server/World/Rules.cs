namespace Varnel.Ostrel.Server.World;

using System.Collections.Concurrent;
using System.Collections.Immutable;
using System.Text.Json;
using System.Text.Json.Nodes;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

/// <summary>The game's numbers. Each feature has a record and a file: <c>TreeRules</c> is <c>world/rules/tree.json</c>.</summary>
public sealed class Rules(string folder)
{
    static readonly JsonDocumentOptions lenient = new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };

    readonly ConcurrentDictionary<string, object> read = [];
    ImmutableDictionary<string, JsonNode> changed = ImmutableDictionary<string, JsonNode>.Empty;

    /// <summary>What clients know of the rules, as one of their master tables.</summary>
    public ClientSettingMstReplyV2 Settings => Read<ClientSettingMstReplyV2>("settings");

    /// <summary>The limits that items can raise.</summary>
    public UserMaxCountInfo Limits => Read<UserMaxCountInfo>("limits");

    public T Of<T>() where T : class => Read<T>(FileOf<T>.Name);

    /// <summary>The same rules but for one, which is named by its file and its place there: "client.minimumVersion".</summary>
    public Rules With(string place, string value)
    {
        var names = place.Split('.');
        var missing = new ArgumentException($"There is no rule '{place}'");
        if (names.Length < 2 || !File.Exists(PathOf(names[0]))) throw missing;

        var file = changed.GetValueOrDefault(names[0])?.DeepClone() ?? JsonNode.Parse(File.ReadAllBytes(PathOf(names[0])), null, lenient)!;
        var above = names[1..^1].Aggregate(file, (node, name) => node[name] ?? throw missing);
        var old = above[names[^1]] ?? throw missing;
        above[names[^1]] = old.GetValueKind() == JsonValueKind.String ? value : JsonNode.Parse(value);
        return new Rules(folder) { changed = changed.SetItem(names[0], file) };
    }

    T Read<T>(string name) where T : class => (T)(read.GetValueOrDefault(name) ?? read.GetOrAdd(name,
        changed.TryGetValue(name, out var file) ? DocumentJson.Read<T>(file) : DocumentJson.ReadFile<T>(PathOf(name))));

    string PathOf(string name) => Path.Combine(folder, name + ".json");

    static class FileOf<T>
    {
        public static readonly string Name = JsonNamingPolicy.CamelCase.ConvertName(typeof(T).Name[..^nameof(Rules).Length]);
    }
}
