using Desktop;
using Xunit.Abstractions;

namespace Play;

/// <summary>The whole game, played by scripts: each file is a case. They use the words of <c>./drive</c>.</summary>
public class ScriptTests(ITestOutputHelper output)
{
    static readonly string folder = AppContext.BaseDirectory;

    public static TheoryData<string> Scripts => new(Directory.EnumerateFiles(folder, "*.drive").Select(file => Path.GetFileNameWithoutExtension(file)).Order());

    [Theory]
    [MemberData(nameof(Scripts))]
    public void Plays_to_its_end(string script)
    {
        using var steps = new StringWriter();
        var succeeded = Drive.Run(File.ReadAllLines(Path.Combine(folder, $"{script}.drive")), data: null, steps);
        output.WriteLine(steps.ToString());
        Assert.True(succeeded, steps.ToString().Split('\n', StringSplitOptions.RemoveEmptyEntries)[^1]);
    }
}
