namespace Varnel.Ostrel.Server.Memories;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Memories;
using Varnel.Ostrel.Server.World;

/// <summary>
/// The tags in the albums that the acting player sees. The official ones stand in the content; any other word is a player's.
/// </summary>
sealed class Tags(Call call)
{
    readonly Dictionary<string, int> counts = Albums.Visible(call).Where(photo => photo.Tag != "").CountBy(photo => photo.Tag)
        .ToDictionary();

    public IEnumerable<TagInfo> Official => Stories.PoseBook(call).OfficialTags.Select(Describe);

    /// <summary>The most used first.</summary>
    public IEnumerable<TagInfo> OfPlayers =>
        counts.Keys.Where(name => !IsOfficial(call, name)).Select(Describe).OrderByDescending(tag => tag.Count);

    public static bool IsOfficial(Call call, string name) => Stories.PoseBook(call).OfficialTags.Contains(name);

    public static bool IsWellFormed(Call call, string name) =>
        name != "" && name.Length <= call.Rules.Of<PhotoRules>().LongestTag
            && !name.Any(sign => char.IsWhiteSpace(sign) || char.IsControl(sign));

    public TagInfo Describe(string name) => name == "" ? new() : new()
    {
        Name = name,
        Count = counts.GetValueOrDefault(name),
        Type = IsOfficial(call, name) ? MemoriesTagType.MemoriesTagOfficial : MemoriesTagType.MemoriesTagUser,
    };
}
