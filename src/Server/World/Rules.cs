namespace Varnel.Ostrel.Server.World;

using System.Text.Json;
using System.Text.Json.Nodes;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.ActiveMenu;
using Varnel.Ostrel.Proto.Master;

/// <summary>The game's numbers, from <c>rules.json</c>, and what a new player begins with.</summary>
/// <param name="Settings">What clients know of the rules, as one of their master tables.</param>
/// <param name="Limits">The limits that items can raise.</param>
public sealed record Rules(
    ClientRules Client,
    SignInRules SignIn,
    StartRules Start,
    LevelRules Levels,
    TreeRules Tree,
    CareRules Care,
    SharingRules Sharing,
    BookRules Books,
    IReadOnlyList<NeighbourRules> Neighbours,
    UserMaxCountInfo Limits,
    IReadOnlyList<ActiveMenuList> Banners,
    IReadOnlyDictionary<string, LinkRewardRules> LinkRewards,
    ClientSettingMstReplyV2 Settings)
{
    public static Rules Read(string path) => DocumentJson.ReadFile<Rules>(path);

    /// <summary>The rules of a file with some others in place of its own, each named by its place, such as "client.minimumVersion".</summary>
    public static Rules Read(string path, IReadOnlyDictionary<string, string> others)
    {
        var rules = JsonNode.Parse(File.ReadAllBytes(path), documentOptions: new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true })!;
        foreach (var (place, value) in others)
        {
            var names = place.Split('.');
            var above = names[..^1].Aggregate(rules, (node, name) => node[name] ?? throw new ArgumentException($"There is no rule '{place}'"));
            if (above[names[^1]] is not { } old) throw new ArgumentException($"There is no rule '{place}'");

            above[names[^1]] = old.GetValueKind() == JsonValueKind.String ? value : JsonNode.Parse(value);
        }
        return DocumentJson.Read<Rules>(rules);
    }
}
