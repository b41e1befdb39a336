/*
 * Compares the names that the client's sources use with the lists in the JSON files below
 * content/required. Root is found by walking up from the test binary, and the lookup of required
 * names is read from there once for the class. String literals are picked out by regular
 * expressions and only have to be in the lists, while sounds and pages come from enums and must
 * match the lists exactly.
 */
namespace Client.Tests.Assets;

using System.Text.Json;
using System.Text.RegularExpressions;
using Corvel;
using Engine;
using Varnel.Ostrel;

/// <summary>The content builder makes sure that all of content/required is there; here it is compared with the code.</summary>
public sealed partial class RequiredNamesTests
{
    /// <summary>
    /// Must stay above the lookup, because static fields are set in the order of their text and the
    /// lookup reads Root.
    /// </summary>
    internal static readonly string Root = FindRoot();
    /// <summary>
    /// Lists of the same kind in several files are joined, and a kind that no file has gives an
    /// empty sequence, not an exception.
    /// </summary>
    static readonly ILookup<string, string> required = (
        from file in Directory.GetFiles(Path.Combine(Root, "content", "required"))
        from list in JsonSerializer.Deserialize<Dictionary<string, string[]>>(File.ReadAllBytes(file))!
        from name in list.Value
        select (Kind: list.Key, Name: name)).ToLookup(entry => entry.Kind, entry => entry.Name);

    [Fact]
    public void Items_assets_and_clips_that_the_code_names_are_required()
    {
        var code = string.Concat(
            Directory.GetFiles(Path.Combine(Root, "src", "Client"), "*.cs", SearchOption.AllDirectories).Select(File.ReadAllText));

        // The first argument is the superset, so a list may hold more than the code names, but not
        // less.
        Assert.Subset(required["items"].ToHashSet(), Named(ItemId()));
        Assert.Subset(required["assets"].ToHashSet(), Named(Asset()));
        Assert.Subset(required["clips"].ToHashSet(), Named(Clip()));

        HashSet<string> Named(Regex kind) => [.. kind.Matches(code).Select(match => match.Groups[1].Value)];
    }

    [Fact]
    public void Required_are_exactly_the_sounds_and_pages_of_the_code()
    {
        string[] sounds =
        [
            .. Keys<BgmType>(), .. Keys<EventBgmType>(), .. Keys<SeType>(), .. Keys<UISeType>(), .. Keys<VoiceType>(),
            .. Keys<JingleType>(),
        ];
        ExternalUrlPage[] unused = [ExternalUrlPage.Unknown, ExternalUrlPage.iOSStore, ExternalUrlPage.TutorialMovie];

        // Enum members may share a key, hence Distinct; the list itself is not thinned out, so a
        // name that it holds twice fails.
        Assert.Equal(sounds.Distinct().Order(), required["sounds"].Order());
        Assert.Equal(Enum.GetValues<ExternalUrlPage>().Except(unused).Select(page => page.ToString().ToLowerInvariant()).Order(),
            required["pages"].Order());

        static IEnumerable<string> Keys<T>() where T : struct, Enum
        {
            var keys = new AttributeCache<T, string>();
            return Enum.GetValues<T>().Where(type => type.ToString() != "None").Select(type => keys[type]);
        }
    }

    [Fact]
    public void Every_loading_tip_has_its_picture()
    {
        using var phone = Headless.Start();
        var loading = Bundle.Builtin.LoadAsync<LoadingTipsSpriteHolder>("UI/System/LoadingTips");
        phone.Until(() => loading.IsCompleted);

        Assert.All(Enumerable.Range(1, 26), tip => Assert.NotNull(loading.Result!.Get(tip)));
    }

    static string FindRoot()
    {
        // Climbs from the output folder to the first parent that holds content/required.
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder is not null; folder = folder.Parent)
            if (Directory.Exists(Path.Combine(folder.FullName, "content", "required"))) return folder.FullName;
        throw new DirectoryNotFoundException("The sources are missing");
    }

    /// <summary>
    /// Takes "1001-1-001-F" but not "1-2-F", which has one number too few; group 1 leaves out the
    /// quotes.
    /// </summary>
    [GeneratedRegex("\"([0-9]+-[0-9]+-[0-9]+-[A-Z]+)\"")]
    private static partial Regex ItemId();

    [GeneratedRegex("\"(COMM[0-9]+_[^\"]+)\"")]
    private static partial Regex Clip();

    [GeneratedRegex("\"((?:Tips|Effect|avorin_body|avorin_torso)/[^\"]+)\"")]
    private static partial Regex Asset();
}
