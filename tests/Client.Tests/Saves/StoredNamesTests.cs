/*
 * Compares the names that StoredNames collects with the committed list in names.txt, and fails if
 * one has gone or a new one isn't listed. With STORED_NAMES set, the same test can rewrite the
 * list instead. For lost names the message proposes a remedy, which RemedyOf picks by whether the
 * name comes from a .proto file.
 */
namespace Client.Tests.Saves;

using Client.Tests.Assets;
using Google.Protobuf.Reflection;
using Varnel.Ostrel;

public sealed class StoredNamesTests
{
    /// <summary>How <c>scripts/stored-names</c> asks for a new list: "add", or "drop" if it may also lose names.</summary>
    static readonly string? order = Environment.GetEnvironmentVariable("STORED_NAMES");

    [Fact]
    public void What_players_have_stored_keeps_its_names()
    {
        var list = Path.Combine(RequiredNamesTests.Root, "tests", "Saves", "names.txt");
        var listed = File.ReadAllLines(list);
        var stored = StoredNames.Collect();
        // A renamed member appears in both differences: its old name is gone and its new one is
        // added.
        var gone = listed.Except(stored).ToList();
        var added = stored.Except(listed).ToList();
        // "drop" writes in any case, "add" only if nothing is gone. An "add" that would lose names
        // falls through to the failure below and leaves the list untouched.
        if (order == "drop" || order == "add" && gone.Count == 0)
        {
            File.WriteAllLines(list, stored);
            return;
        }

        // Checked before the added names, so a rename is reported as a loss with its remedy and
        // not as a harmless new name.
        Assert.True(gone.Count == 0, $"""
            Players' saves hold these names, and the code doesn't know them any more.
            Have you renamed or renumbered them? Then all saves open as before with:
              {string.Join("\n  ", gone.Select(name => $"{name}: {RemedyOf(name)}"))}
            Have you deleted all of them, and may players lose what they held? Then run: scripts/stored-names drop
            """);
        Assert.True(added.Count == 0, $"""
            These names are stored for the first time. Run scripts/stored-names, and commit the list with your change:
              {string.Join("\n  ", added)}
            """);
    }

    /// <summary>
    /// For "Kind.Big = 2" the number is cut off first and then the part after the last dot is
    /// taken, which gives [Stored("Big")].
    /// </summary>
    static string RemedyOf(string name) => IsOfMessage(name)
        ? "its old name and number, since [Stored] can't stand in a .proto file"
        : $"[Stored(\"{name.Split(" = ")[0].Split('.')[^1]}\")] above it";

    /// <summary>Whether it is a message's field, which is named with its package, or its enumeration comes from a .proto file.</summary>
    static bool IsOfMessage(string name) => name.Split('.').Length > 2 || Array.Exists(typeof(StoredAttribute).Assembly.GetTypes(), type =>
        type.IsEnum && type.Name == name.Split('.')[0] && type.GetFields().Any(value => value.IsDefined(typeof(OriginalNameAttribute), inherit: false)));
}
