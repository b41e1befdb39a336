/*
 * Checks the texts of the watering event and the filters of the fruit book, with plain values and
 * without a running game. Both are rules of exact form: one odd character or one failed filter
 * changes the result.
 */
namespace Client.Tests.Visit;

using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Visit;

public sealed class VisitTextTests
{
    /// <summary>
    /// Numbers are split at 100,000,000 (億) and 10,000 (万), and empty groups are left out:
    /// 100,000,005 has no 万 part. The size tags are removed before comparing.
    /// </summary>
    [Theory]
    [InlineData(123_456_789, "1億2345万6789回")]
    [InlineData(100_000_005, "1億5回")]
    [InlineData(20_000, "2万回")]
    [InlineData(9_999, "9999回")]
    public void Goals_read_in_Japanese_units(long count, string expected) =>
        Assert.Equal(expected, WateringEventLayerItem.GetCountText(count).Replace("<size=20>", "").Replace("</size>", ""));

    [Fact]
    public void The_deadline_names_day_weekday_and_time() =>
        Assert.Equal("3月05日(火)14: 00まで", WateringEventLayer.GetDeadlineText(new(2024, 3, 5, 14, 0, 0)));

    /// <summary>
    /// A badge can be created with 10 fruits and none owned yet. The keyword may match inside a
    /// name, but hiragana doesn't find katakana. The month must fit the April date, and a null
    /// among the names is passed over.
    /// </summary>
    [Theory]
    [InlineData(FilterType.BadgeCreatable, 10, 0, "", 4, true)]
    [InlineData(FilterType.BadgeCreatable, 9, 0, "", 4, false)]
    [InlineData(FilterType.BadgeCreatable, 10, 1, "", 4, false)]
    [InlineData(FilterType.BadgeNotHave, 0, 1, "", 4, false)]
    [InlineData(FilterType.BadgePossession, 0, 1, "ート", 4, true)]
    [InlineData(FilterType.All, 0, 0, "はーと", 4, false)]
    [InlineData(FilterType.All, 0, 0, "", 5, false)]
    public void The_fruit_book_lists_what_passes_every_filter(
        FilterType type, int fruit, int badges, string keyword, int month, bool listed)
    {
        var filter = new FruitCollectionSortingParameter { FilterType = type, NameFilter = keyword, ReleaseMonthFilter = [month] };
        var row = new FruitItemData(new TreeMasterItem { NeedFruit = 10 }, fruit, badges, IsMyCollection: true);

        Assert.Equal(listed, filter.Accepts(row, new(2026, 4, 1), [null, "ハートの実"]));
    }
}
