/*
 * Checks the lookup rules of several master repositories: item bonuses, personalities, loading
 * tips, event skins and recycling prices. Each test fills a repository with a small table through
 * UpdateMaster and then asks it questions. The server time is set to Now before each test, so
 * starts and ends are written as distances from it in milliseconds. That clock is shared static
 * state and is reset afterwards, or it would leak into other tests.
 */
namespace Client.Tests.Master;

using Engine;
using Varnel.Ostrel;
using Varnel.Ostrel.Master;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

public sealed class RepositoryTests : IDisposable
{
    const long Now = 1_000_000;

    readonly Headless phone = Headless.Start();

    public RepositoryTests() => TimeUtility.UpdateServerTime(Now);

    public void Dispose()
    {
        TimeUtility.Reset();
        phone.Dispose();
    }

    [Fact]
    public void A_running_bonus_shows_on_copies_only_and_ends_on_time()
    {
        var items = new ItemMasterRepository();
        var table = new ClientItemMstReply
        {
            ItemList = { new ClientItemMst { Id = "set", Attributes = { ItemAttribute.Effect }, SetItemIds = { "part" } } },
        };
        items.UpdateMaster(table, Now);
        items.UpdateVoziBonusItem(new VoziBonusItemInfo { EndTime = Now + 1000, VoziBonusItemId = { "set" } });
        // The table is loaded again while the bonus runs; the bonus must outlast the reload and
        // still be there once, not twice.
        items.UpdateMaster(table, Now);

        // Asking for a part finds the set that contains it, with the bonus added to a copy. The
        // entry in Settings keeps its own attributes.
        Assert.Equal([ItemAttribute.Effect, ItemAttribute.VoziBonus], items.SetItemGetOrDefault("part")!.Attributes);
        Assert.Equal([ItemAttribute.Effect], items.Settings.Single().Attributes);
        // One second brings the clock to Now + 1000, the very end of the bonus, and at that moment
        // it is already over.
        phone.Run(1);
        Assert.Equal([ItemAttribute.Effect], items.GetAttributes("set"));
    }

    [Fact]
    public void Personalities_borrow_from_each_other_and_from_the_default()
    {
        var personalities = new PersonalityMasterRepository();
        personalities.UpdateMaster(new PersonalityMasterList
        {
            List =
            {
                new PersonalityMasterItem
                {
                    // The default entry holds real paths, a name that points to another name, and
                    // two names that point to each other. NEW_ONE is no known animation type and
                    // must not stop the load.
                    Id = PersonalityMasterRepository.DefaultId, Param = new() { MoveSpeed = 2 }, ObjectPathList = { "1@b@fan" },
                    Animations =
                    {
                        ["IDLE"] = "0-0_idle",
                        ["WALK"] = "IDLE",
                        ["TURN"] = "REACTION",
                        ["REACTION"] = "TURN",
                        ["NEW_ONE"] = "0-0_new",
                    },
                },
                new PersonalityMasterItem { Id = "own", Animations = { ["RUN"] = "WALK", ["IDLE"] = "", ["SITTING"] = "0-1_sit" } },
            },
        }, Now);

        var config = personalities.CreateConfig("own")!;

        // RUN leads to WALK, which "own" lacks, so the default's WALK leads on to IDLE; the empty
        // IDLE of "own" gives way to the default's path. TURN and REACTION go round in a circle,
        // which ends in an empty path, hence the space at the end.
        Assert.Equal("0-0_idle 0-0_idle 0-0_idle 0-1_sit ", string.Join(' ',
            new[] { AnimationType.Idle, AnimationType.Walk, AnimationType.Run, AnimationType.Sitting, AnimationType.Turn }
                .Select(config.GetAnimationPath)));
        // The type reported is the one at the end of the chain: Idle for Run, and Sitting itself
        // where a path is given directly.
        Assert.Equal((AnimationType.Idle, AnimationType.Sitting),
            (config.GetOverrideType(AnimationType.Run), config.GetOverrideType(AnimationType.Sitting)));
        // "own" has no parameters and borrows the speed 2. The object path of the default does not
        // show up among the perfume paths.
        Assert.Equal((2, 0), (config.MoveSpeed, config.PerfumeObjectPaths.Count));
        Assert.Null(personalities.CreateConfig("unknown"));
        // An unknown id gets no help from the default here: no config and an empty path.
        Assert.Equal("", personalities.GetAnimationPath("unknown", AnimationType.Idle));
    }

    [Fact]
    public void Loading_tips_come_by_their_weight_and_never_twice_in_a_row()
    {
        var tips = new TipsMasterRepository();
        tips.UpdateMaster(new TipsMasterList
        {
            List =
            {
                new TipsMasterItem { Id = 3, Rate = 1 }, new TipsMasterItem { Id = 1, Rate = 1 },
                new TipsMasterItem { Id = 2, Rate = 2, StartAt = 1, EndAt = Now },
                new TipsMasterItem { Id = 4, Rate = 9, StartAt = 1, EndAt = Now - 1 }, new TipsMasterItem { Id = 27, Rate = 9 },
            },
        }, Now);

        // The argument is the id of the tip shown last, so 0 rules out none. Tips 1, 2 and 3 weigh
        // 1, 2 and 1, which makes about 1000, 2000 and 1000 of 4000 draws; a margin of 150 is over
        // four standard deviations. Tip 2 ends exactly at Now and still counts, while 4 is past
        // and 27 is left out despite its rate.
        var drawn = Enumerable.Range(0, 4000).CountBy(_ => tips.ChoiceTips(0)!.Id).ToDictionary();

        Assert.Equal([1, 2, 3], drawn.Keys.Order());
        Assert.All(drawn, tip => Assert.InRange(tip.Value, tip.Key == 2 ? 1850 : 850, tip.Key == 2 ? 2150 : 1150));
        Assert.DoesNotContain(Enumerable.Range(0, 100), _ => tips.ChoiceTips(2)!.Id == 2);
    }

    [Fact]
    public void Event_skins_hold_within_their_time_and_the_title_knows_the_next()
    {
        // Points the files at a new folder before the preferences are opened, so the test starts
        // with none saved.
        Files.Use(Directory.CreateTempSubdirectory("prefs-").FullName);
        using var prefs = new UserPrefs("key");
        var skins = new EventSkinMasterRepository();
        skins.UpdateMaster(new EventSkinMasterReply
        {
            EventSkinSettings =
            {
                new EventSkinSetting { StartTime = Now + 500, EndTime = Now + 900, TitleImage = "event/later/title", PotBgm = "BGM_Later" },
                new EventSkinSetting
                {
                    StartTime = Now,
                    EndTime = Now + 10,
                    TitleImage = "event/now/title",
                    FooterImage = "event/now/footer",
                },
            },
        }, Now);

        // Both ends are excluded: the skin is not yet valid at its start and no longer valid at
        // its end.
        Assert.Equal(
            [null, "event/now/title", null], new[] { Now, Now + 1, Now + 10 }.Select(time => skins.GetValidSkin(time)?.TitleImage));
        Assert.Equal(["event/now"], skins.GetAssetBundleNames(Now));
        // The bundle name is the image path without its last part, so title and footer give one
        // name; the music's name is put in lower case. A skin is listed from its start on, and
        // "event/now" stays listed although it ended at Now + 10.
        Assert.Equal(["event/later", "sound/bgm/bgm_later", "event/now"], skins.GetAssetBundleNames(Now + 500));
        skins.UpdateTitleSkinCache(Now + 1, prefs);
        var title = prefs.GetValue<EventSkinTitleCache>(LocalSaveKey.EventSkinTitle, null)!;
        // The saved title holds the skin that runs at Now + 1 with its end, and the one that
        // follows with its start.
        Assert.Equal(("event/now/title", Now + 10, "event/later/title", Now + 500),
            (title.CurrentPath, title.CurrentEndTime, title.NextPath, title.NextStartTime));
    }

    [Fact]
    public void An_items_own_price_goes_before_that_of_its_rarity()
    {
        var settings = new SettingMasterRepository();
        var item = new ClientItemMst { Id = "a", Rarity = ItemRarity.Rare };
        // Before any table has arrived the price is 0 and the call does not fail.
        Assert.Equal(0, settings.GetRecycleZorido(item));

        settings.UpdateMaster(new ClientSettingMstReplyV2
        {
            RecycleSetting = new()
            {
                ItemPriceList = { new RecycleSetting.Types.RecycleItemPrice { ItemId = "a" } },
                RarityPriceList = { new RecycleSetting.Types.RecycleRarityPrice { Rarity = ItemRarity.Rare, Zorido = 7 } },
            },
        }, Now);

        // Item "a" has an entry of its own without an amount, so its price is 0. The presence of
        // the entry decides, not its amount, and the 7 for its rarity applies to "b" alone.
        Assert.Equal(
            (0, 7), (settings.GetRecycleZorido(item), settings.GetRecycleZorido(new ClientItemMst { Id = "b", Rarity = ItemRarity.Rare })));
        // The reply carried no store setting, yet Store can be read.
        Assert.Equal("", settings.Store!.DefaultZoridoStoreId);
    }
}
