/*
 * Reads one small INI text that holds the parser's edge cases.
 */
namespace Client.Tests.Framework;

using Corvel;

public sealed class IniFileTests
{
    [Fact]
    public void Lines_are_read_as_names_sections_or_comments()
    {
        // A semicolon starts a comment at the line's very beginning or after a value, but not
        // behind a leading space. A repeated section is continued, its later value wins, and word
        // is dropped.
        var file =
            new IniFile(
                ["a = 1 ; note", "", "; c=1", " ; d=b", "[one] rest", "a=1;2", "x =", "on= true", "[two]", "f=1.5", "[one]", "a=3",
                    "[k=v]", "word"]);

        Assert.Equal(["", "one", "two"], file.GetSections());
        Assert.Equal(["a", "; d"], file.GetKeys(""));
        Assert.Equal(["a", "x", "on", "[k"], file.GetKeys("one"));
        Assert.Equal(("1", "3", "", "v]"),
            (file.GetValue("", "a"), file.GetValue("one", "a"), file.GetValue("one", "x"), file.GetValue("one", "[k")));
        Assert.Equal((1, true, 1.5f, 0.0),
            (file.GetInt("", "a"), file.GetBoolean("one", "on"), file.GetFloat("two", "f"), file.GetDouble("three", "f")));
    }
}
