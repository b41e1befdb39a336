/*
 * Checks what players are told about themes and items: the lists of running and ended gachas, the
 * banner in the menu and the shops named for an item. Each test starts a world with the built
 * content, sets its clock where the date matters, and reads the replies over gRPC. Most of the
 * cases turn on the edge of a day or of a run, so the exact hours in them carry meaning. Days
 * follow the offset of nine hours, not UTC.
 */
namespace Varnel.Ostrel.Server.Tests.Shops;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.ActiveMenu;
using Varnel.Ostrel.Proto.Gacha;
using Varnel.Ostrel.Server.World;

public sealed class ThemeListTests
{
    /// <summary>
    /// Three o'clock in UTC is noon at an offset of nine hours, so half a day added to it lands on
    /// midnight.
    /// </summary>
    static readonly DateTimeOffset Noon = new(2027, 1, 13, 3, 0, 0, TimeSpan.Zero);

    [Fact]
    public async Task A_theme_moves_from_the_list_to_the_ended_ones_after_its_last_day()
    {
        await using var world = await TestWorld.StartAsync(TestWorld.Built);
        world.Time.Now = ShopWorld.Summer;
        var gacha = new Gacha.GachaClient((await world.JoinAsync()).Connection);

        var today = await gacha.ThemeListAsync(new ClientVersion());
        // Twelve hours after that noon is midnight, the first moment of the next day, and the
        // theme must have changed lists by then.
        world.Time.Now = ShopWorld.Summer.AddHours(12);
        gacha = new Gacha.GachaClient((await world.JoinAsync()).Connection);
        var tomorrow = await gacha.ThemeListAsync(new ClientVersion());
        var ended = await gacha.HistoricalGachaThemeListAsync(new StoreQueryRequest());

        var rain = Assert.Single(today.ThemeInfoList, theme => theme.ThemeId == 104);
        Assert.True(rain.IsLastDay);
        Assert.Equal(30, rain.FirstDiscountRate);
        Assert.NotNull(today.ThemeInfoList.Single(theme => theme.ThemeId == 105).PresentInfo);
        // Theme 106 has no present on this day, though the next test finds one for it at another
        // date.
        Assert.Null(today.ThemeInfoList.Single(theme => theme.ThemeId == 106).PresentInfo);
        // Themes paid in Zorido and those with ids below 100 are kept out of this list.
        Assert.DoesNotContain(today.ThemeInfoList, theme => theme.CurrencyType == "zorido" || theme.ThemeId < 100);
        Assert.DoesNotContain(tomorrow.ThemeInfoList, theme => theme.ThemeId == 104);
        Assert.Contains(ended.ThemeInfoList, theme => theme.ThemeId == 104);
    }

    [Fact]
    public async Task A_present_ends_on_its_last_day_since_lists_show_only_the_date()
    {
        await using var world = await TestWorld.StartAsync(TestWorld.Built);
        var lastNoon = world.Time.Now = Noon.AddDays(20);
        var gacha = new Gacha.GachaClient((await world.JoinAsync()).Connection);

        var present = (await gacha.ThemeListAsync(new())).ThemeInfoList.Single(theme => theme.ThemeId == 106).PresentInfo;
        // The end has to fall within the last day itself. An end at the following midnight would
        // be shown as a date on which the present is no longer given.
        Assert.Equal(Time.DayOf(lastNoon.ToUnixTimeMilliseconds()), Time.DayOf(present.EndAt));
    }

    [Fact]
    public async Task The_gacha_banner_shows_the_rate_ups_that_run_for_its_player()
    {
        await using var world = await ShopWorld.StartAsync();
        var lucky = await world.JoinAsync();
        ShopWorld.Give(world, lucky, "1103-1-001-TK", 1);

        var banner = await GachaBannerAsync(lucky);
        // The ticket starts a rate-up for this player alone that lasts 24 hours from noon. The one
        // for everybody has its own term, and a player without a ticket sees only that.
        Assert.Equal(Noon.AddDays(1).ToUnixTimeMilliseconds(), banner.IndividualRatioChangeTerm.EndTime);
        Assert.True(banner.AllRatioChangeTerm.EndTime > Noon.ToUnixTimeMilliseconds());
        Assert.Null((await GachaBannerAsync(await world.JoinAsync())).IndividualRatioChangeTerm);

        world.Time.Now = Noon.AddDays(7);
        Assert.Null((await GachaBannerAsync(await world.JoinAsync())).AllRatioChangeTerm);

        // One that comes between two runs of its gacha waits for the next.
        world.Time.Now = Noon.AddDays(103);
        lucky = await world.JoinAsync();
        ShopWorld.Give(world, lucky, "1103-1-001-TK", 1);
        world.Time.Now = Noon.AddDays(106);
        banner = await GachaBannerAsync(await world.SignInAsync(lucky.SignIn.Uid));
        // The ticket came on day 103, so a day counted from then would be over by 104. The end at
        // 106.5 is a midnight, one day after the midnight at 105.5, from which the rate-up is
        // counted.
        Assert.Equal(Noon.AddDays(106.5).ToUnixTimeMilliseconds(), banner.IndividualRatioChangeTerm.EndTime);

        // The gacha's banner is picked out by where its button leads, and Single fails if there is
        // not exactly one.
        static async Task<ActiveMenuList> GachaBannerAsync(TestPlayer player) =>
            (await new ActiveMenu.ActiveMenuClient(player.Connection).ListAsync(new())).ActiveMenuList
            .Single(banner => banner.ButtonSchemeParam == "jump/Shop");
    }

    [Fact]
    public async Task Ended_themes_are_filtered_and_ordered_before_they_are_paged()
    {
        await using var world = await TestWorld.StartAsync(TestWorld.Built);
        var gacha = new Gacha.GachaClient((await world.JoinAsync()).Connection);
        // The name is searched for with a katakana letter while the names found contain the
        // hiragana one, so the search must treat the two as equal.
        var query = new StoreQueryRequest
        {
            ListParam = new() { Limit = 3 },
            Order = StoreSortOrderType.ReleaseDateAsc,
            ReleaseYears = { 2025 },
            ShopName = "ノ",
        };
        var found = new List<ThemeInfo>();

        // A negative NextOffset marks the last page. Any other is sent back as the start of the
        // next page of three.
        while (query.ListParam.Offset >= 0)
        {
            var page = await gacha.HistoricalGachaThemeListAsync(query);
            found.AddRange(page.ThemeInfoList);
            query.ListParam.Offset = page.NextOffset;
        }

        // The ids are out of numerical order because the release date decides. A filter or sort
        // applied to single pages would lose or misplace some of them.
        Assert.Equal([201, 208, 204, 202, 205, 203, 206, 207], found.Select(theme => theme.ThemeId).Where(id => id is > 200 and < 211));
        Assert.All(found, theme => Assert.Contains("の", theme.Name));
    }

    [Theory]
    [InlineData("2012-1-010-F", "112", true, false)] // a lucky bag has it too, and closes later
    [InlineData("2009-1-011-F", "109", false, true)] // a part of a hair set
    [InlineData("2006-1-010-F", "bakerystore", false, false)] // a gacha has it too
    public async Task An_item_names_the_surest_shop_first_and_its_marks(string itemId, string shopId, bool isLimited, bool isExclusive)
    {
        await using var world = await TestWorld.StartAsync(TestWorld.Built);
        world.Time.Now = Noon;

        var detail = await new Item.ItemClient((await world.JoinAsync()).Connection).GetDetailInfoAsync(new ItemId { Id = itemId });

        // MainId holds a gacha's theme id or a store's id, depending on the kind of shop. Only the
        // first entry is checked.
        Assert.Equal(shopId, detail.ShopList[0].MainId);
        Assert.Equal(isLimited, detail.IsLimited);
        Assert.Equal(isExclusive, detail.IsExclusiveGacha);
    }

    [Theory]
    [InlineData(8, true)]
    [InlineData(9, false)] // the gacha is still open, but a bag is the only way now
    public async Task A_gacha_counts_as_the_shop_of_its_present_only_while_it_gives_it(int day, bool isPresent)
    {
        await using var world = await TestWorld.StartAsync(TestWorld.Built);
        // Noon at the nine-hour offset, well away from the change of day, so the two rows differ
        // only in the date.
        world.Time.Now = new(2026, 12, day, 12, 0, 0, TimeSpan.FromHours(9));

        var items = new Item.ItemClient((await world.JoinAsync()).Connection);

        Assert.Equal(isPresent, (await items.GetDetailInfoAsync(new ItemId { Id = "2006-2-015-P" })).IsGachaPresent);
    }
}
