/*
 * Checks the play scripts against themselves and the sources. A "miss" step also passes when its
 * text is misspelt, so each of its words has to turn up in a step that finds something or in a
 * source file.
 */
namespace Client.Tests.Assets;

public sealed class ScriptNamesTests
{
    static readonly string[] Finding = ["see", "wait", "gone", "tap", "hold", "scroll", "type"];
    static readonly string[] SourceFolders = ["src/Client", "src/Server", "content"];
    static readonly string[] SourceTypes = [".cs", ".xml", ".json", ".txt"];

    /// <summary>What is misspelt, or has been renamed, is missing from every screen.</summary>
    [Fact]
    public void What_a_script_must_miss_is_found_by_some_script_or_stands_in_the_sources()
    {
        // "see ~Shop#2" becomes Word "see" and What "Shop"; a line of one word has that word as
        // both.
        var steps = (
            from file in FilesIn("tests/Play").Concat(FilesIn("tests/Wander"))
            from line in File.ReadLines(file)
            let parts = line.Trim().Split(' ', 2)
            select (File: Path.GetFileName(file), Word: parts[0], What: parts[^1].TrimStart('~').Split('#')[0])).ToList();
        var sources = SourceFolders.SelectMany(FilesIn).Where(file => SourceTypes.Any(file.EndsWith))
            .Select(file => file + File.ReadAllText(file));
        // The sources carry their path in front, so a file's name counts as well.
        var known = steps.Where(step => Finding.Contains(step.Word)).Select(step => step.What).Concat(sources).ToList();

        var missed = steps.FindAll(step => step.Word == "miss");

        Assert.NotEmpty(missed);
        Assert.All(missed, step => Assert.All(step.What.Split(' '), part => Assert.True(known.Exists(text => text.Contains(part)))));
    }

    static string[] FilesIn(string folder) =>
        Directory.GetFiles(Path.Combine(RequiredNamesTests.Root, folder), "*", SearchOption.AllDirectories);
}
