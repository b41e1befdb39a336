/*
 * Feeds the quest list and the login bonus scene with hand-made data inside a running game and
 * checks the texts and controls that appear. The list is opened as a layer and given its rows or
 * its setup directly; the broken login board is put into the user model before its scene is
 * loaded.
 */
namespace Client.Tests.Events;

using Client.Tests.Framework;
using Engine;
using R3;
using Varnel.Ostrel;
using Varnel.Ostrel.Events;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Loginbonus;
using Varnel.Ostrel.Proto.Master;

/// <summary>What the screens make of data that the game's own server never sends.</summary>
public sealed class QuestScreenTests
{
    [Fact]
    public async Task A_list_without_quests_says_so_unless_it_has_the_banner()
    {
        const string None = "いまはクエストがありません", NoSpecial = "つぎのスペシャルクエストをおたのしみに";
        using var game = await Play.InRoomAsync();
        var list = game.Phone.Result(game.App.LayerHandler.OpenAsync<QuestListLayer>());
        // Borrows the picture of a quest in the master, so that the banner has an image that can
        // be loaded.
        var picture = game.App.Master.Quest.GetOrDefault("special:ORCHARD_WATER")!.BgImgUrl;

        Assert.Contains(NoSpecial, Show(QuestCategory.Special, new()));
        Assert.Contains(None, Show(QuestCategory.Mission, new()));
        // The same list is filled again and again, so the message of the former category has to be
        // gone.
        Assert.DoesNotContain(NoSpecial, game.Phone.Texts());

        // The banner alone counts as content: the list has no quest but mustn't say that it is
        // empty.
        Assert.Contains("毎日00:00に更新", Show(QuestCategory.Daily, new() { VeskOn = true, VeskBannerUrl = picture }));
        Assert.DoesNotContain(None, game.Phone.Texts());
        Assert.NotNull(Sight.Of("veskButton").Single().TouchPoint());

        // Without a picture address the banner gets no button, even though VeskOn is set.
        Show(QuestCategory.Daily, new() { VeskOn = true });
        Assert.Empty(Sight.Of("veskButton"));

        IEnumerable<string> Show(QuestCategory category, QuestProgressList reply)
        {
            list.UpdateList(category, QuestData.CreateSource(reply, game.App.Master.Quest, allowsBanner: true));
            game.Phone.Run(1);
            return game.Phone.Texts();
        }
    }

    [Fact]
    public async Task Before_missions_begin_the_list_has_only_the_daily_quests_and_no_tabs()
    {
        using var game = await Play.InRoomAsync();
        var list = game.Phone.Result(game.App.LayerHandler.OpenAsync<QuestListLayer>());
        // Subscribed before the setups below, so that the choice made by each of them is recorded.
        List<QuestCategory> asked = [];
        using var tabs = list.TabSelected.Subscribe(asked.Add);
        var view = list.Node.Below<QuestListLayout>()[0].Box;
        var height = view.Rect.Height;

        // A second link opens the same screen again.
        list.Setup(QuestCategory.Special, useMission: false, isExistSpecial: false);
        // Neither of the two categories asked for is available without missions, so both calls
        // must select Daily.
        list.Setup(QuestCategory.Mission, useMission: false, isExistSpecial: false);
        game.Phone.Run(1);

        Assert.Equal([QuestCategory.Daily, QuestCategory.Daily], asked);
        // Without tabs the view gains their 80 units. It must do so once: a second setup that
        // added them again would give 160.
        Assert.Equal(height + 80, view.Rect.Height, tolerance: 0.01);
        Assert.DoesNotContain("やりこみ", game.Phone.Texts());
        Assert.NotNull(Sight.Of("とじる").Single().TouchPoint());
    }

    /// <summary>
    /// One case names a bundle that doesn't exist, the other names none; both must end in the same
    /// way.
    /// </summary>
    [Theory]
    [InlineData("boards/missing")]
    [InlineData("")]
    public async Task A_board_without_a_template_gives_its_items_once_and_leads_to_the_room(string bundle)
    {
        const string Hat = "3001-1-081-F";
        using var game = await Play.InRoomAsync();
        var user = game.App.UserModel;
        // CellItemId lists what today's cell still has to give. The test waits for it to become
        // empty as the sign that the items were received.
        var board = new LogboInfoV2 { MstLogboId = "broken", LogboUi = bundle, CurrentCellNo = 1, CellItemId = { Hat } };
        board.CellInfos.Add(new CellInfo { CellNo = 1, CelItems = { new CellItem { CellItemId = Hat, CellItemCount = 2 } } });
        ((IDictionary<string, LogboInfoV2>)user.LoginBonus.LoginBonuses).Add(board.MstLogboId, board);

        game.App.SceneHandler.LoadScene(SceneType.LoginBonus);
        game.Phone.Until(() => board.CellItemId.Count == 0, seconds: 20);
        game.Phone.Until(() => Play.IsAtRestIn(SceneType.Pot) && game.Phone.Texts().Contains("クエスト"), seconds: 20);

        // The cell gives 2, so a count of 4 would mean that it was received twice.
        Assert.Equal(2, user.OwnItem.HavingCount(Hat));
    }
}
