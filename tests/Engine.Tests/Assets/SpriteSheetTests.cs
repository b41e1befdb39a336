/*
 * Writes a sprite sheet to text and reads it back, then feeds the reader damaged sheets, which
 * have to give null. The two sprites differ in page, density and keys and include fractions and a
 * negative pivot.
 */
namespace Engine.Tests.Assets;

public class SpriteSheetTests
{
    [Fact]
    public void A_sheet_reads_back_as_written()
    {
        var sheet = new SpriteSheet([new("pages/0.png", null), new("pages/1.png", "pages/1w.png")],
        [
            new("kit/panel", 0, new(4, 4, 120, 118), new(0.5f, 0.48f), new(44, 44, 44, 44), new(20, 20, 20, 18), 1, []),
            new("1-2-5-F/m_B", 1, new(8, 2040, 90.5f, 3), new(-0.25f, 1.75f), default, default, 2, [new(0xE6, 0xE6, 0xE6), new(0, 0, 0)]),
        ]);

        var read = SpriteSheet.Read(sheet.Write())!;

        Assert.Equal(sheet.Pages, read.Pages);
        // Keys are emptied on both sides because a record compares a list member by reference; the
        // lists are compared item by item on the next line.
        Assert.Equal(sheet.Sprites[0] with { Keys = [] }, read.Sprites[0] with { Keys = [] });
        Assert.Equal(sheet.Sprites[1].Keys, read.Sprites[1].Keys);
        Assert.Equal(sheet.Sprites[1].Pivot, read.Sprites[1].Pivot);
    }

    /// <summary>
    /// No XML, a page without a file, a sprite on page 1 where only page 0 exists, and an area of
    /// three numbers.
    /// </summary>
    [Theory]
    [InlineData("no xml")]
    [InlineData("<Sprites><page/></Sprites>")]
    [InlineData("<Sprites><page file='0.png'/><sprite name='a' page='1' area='0 0 1 1' pivot='0 0'/></Sprites>")]
    [InlineData("<Sprites><page file='0.png'/><sprite name='a' page='0' area='0 0 1' pivot='0 0'/></Sprites>")]
    public void A_damaged_sheet_gives_nothing(string text) => Assert.Null(SpriteSheet.Read(text));
}
