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
        var gone = listed.Except(stored).ToList();
        var added = stored.Except(listed).ToList();
        if (order == "drop" || order == "add" && gone.Count == 0)
        {
            File.WriteAllLines(list, stored);
            return;
        }

        var ofMessages = gone.Where(IsOfMessage).ToList();
        Assert.True(ofMessages.Count == 0, $"""
            Players' saves hold these values of .proto files, and the code doesn't know them any more:
              {string.Join("\n  ", ofMessages)}
            Have you renamed one? Give it its old name back, since [Stored] can't stand in a .proto file.
            Have you deleted it, and may players lose it? Then run: scripts/stored-names drop
            """);
        Assert.True(gone.Count == 0, $"""
            Players' saves hold these names, and the code doesn't know them any more:
              {string.Join("\n  ", gone)}
            Have you renamed a type, a member or a value? Put its old name above it, and all saves open as before:
              [Stored("{gone.FirstOrDefault()?.Split('.', ' ')[^1]}")]
            Have you deleted it, and may players lose what it held? Then run: scripts/stored-names drop
            """);
        Assert.True(added.Count == 0, $"""
            These names are stored for the first time. Run scripts/stored-names, and commit the list with your change:
              {string.Join("\n  ", added)}
            """);
    }

    /// <summary>Whether its enumeration comes from a .proto file.</summary>
    static bool IsOfMessage(string name) => Array.Exists(typeof(StoredAttribute).Assembly.GetTypes(), type =>
        type.IsEnum && type.Name == name.Split('.')[0] && type.GetFields().Any(value => value.IsDefined(typeof(OriginalNameAttribute), inherit: false)));
}
