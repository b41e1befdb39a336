/*
 * Round-trips avatar layouts through their JSON text and checks what comes back for empty or
 * malformed text.
 */
namespace Client.Tests.Avatar;

using Varnel.Ostrel.Avatar;

public sealed class AvatarLayoutTests
{
    static readonly string Text = """
        [{"Active":true,"Position":{"x":-1.5,"y":2},"Scale":0.5,"Direction":1,
        "Animation":{"Types":[1,2],"IsLoop":true,"IsRandom":false}}]
        """.ReplaceLineEndings("");

    [Fact]
    public void All_layouts_are_read_as_active_and_only_active_ones_are_written()
    {
        var read = AvatarLayoutList.FromJson(Text.Replace("\"Active\":true", "\"Active\":false"))!;

        // The text read says false but is written back as true, which shows that reading sets the
        // flag. The new layout put in front is inactive and must leave no trace.
        Assert.Equal(Text, AvatarLayoutList.ToJson([new AvatarLayout(), .. read]));
    }

    [Theory]
    [InlineData("", 0)]
    [InlineData("{}", null)]
    [InlineData("[null]", null)]
    [InlineData("[{", null)]
    public void No_text_gives_no_layouts_and_a_malformed_one_null(string text, int? count) =>
        Assert.Equal(count, AvatarLayoutList.FromJson(text)?.Length);
}
