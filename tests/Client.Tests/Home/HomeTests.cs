/*
 * Exercises the home room of a running game: the energy check, header badges and buttons, links,
 * banners and event tabs. Each test starts its own game with Play.InRoomAsync, and most then look
 * up a live layer in it. They change a notice, a model or a banner list and read back what the
 * header or the screen shows. Time passes only when a test asks for it: Run spans a set number of
 * seconds, while Until ends as soon as its condition holds. An animated or loaded result must
 * therefore be waited for before it is asserted.
 */
namespace Client.Tests.Home;

using Engine;
using Varnel.Ostrel;
using Varnel.Ostrel.Events;
using Varnel.Ostrel.Home;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.ActiveMenu;
using Varnel.Ostrel.Settings;
using Varnel.Ostrel.Visit;

public sealed class HomeTests
{
    [Fact]
    public async Task The_energy_must_be_enough_for_what_the_tree_offers()
    {
        using var game = await Play.InRoomAsync();
        var app = game.App;
        // Needs worked out: this tree, empty of 5 water, costs its owner 10 energy. At 4 of 5 it
        // costs the owner 20 but a visitor still 10, picking a friend's fruit costs 10, and a tree
        // that offers nothing costs 0.
        TreeInfo dry = new() { MaxWater = 5, Waterable = true };
        TreeInfo nearlyFull = new(dry) { CurrentWater = 4 };
        TreeInfo ripe = new() { FruitsInfo = new() { Harvestable = true } };
        (TreeInfo Tree, bool IsOwn, int Need)[] cases =
            [(dry, true, 10), (nearlyFull, true, 20), (nearlyFull, false, 10), (ripe, false, 10), (new() { MaxWater = 5 }, true, 0)];

        foreach (var (tree, isOwn, need) in cases)
        {
            var model = isOwn
                ? new PotSceneModel(app.Network, app.Master, app.UserModel, app.LocalData, app.TemporaryData, ActionFrom.Mypot)
                : new PotSceneModel("OTHER", tree, app.Network, app.Master, app.UserModel, app.LocalData, VisitType.Friend);
            // The constructor for the own room takes no tree, so this reply is what brings the
            // case's tree into the model.
            model.ApplyAction(new TreeActionReply { TreeInfo = tree });

            app.UserModel.Account.Energy.Value = need;
            Assert.True(model.CheckEnergy());
            // One point short must fail. Where the need is 0, Max keeps the energy at 0 instead of
            // -1 and the check must still pass, hence the expected value need == 0.
            app.UserModel.Account.Energy.Value = Math.Max(need - 1, 0);
            Assert.Equal(need == 0, model.CheckEnergy());
        }
    }

    [Fact]
    public async Task A_header_badge_stays_while_any_of_its_notices_does_and_is_off_during_a_tip()
    {
        using var game = await Play.InRoomAsync();
        var header = game.App.LayerHandler.Find<PotHeader>()!;
        var notices = game.App.UserModel.Notice;

        // Both yell notices light the same button, so taking one away must leave it on for the
        // other. MaxValue keeps them from running out during the test.
        notices.Add(NoticeType.VoziYellSend, DateTime.MaxValue);
        notices.Add(NoticeType.VoziYellReceive, DateTime.MaxValue);
        notices.RemoveAsync(NoticeType.VoziYellReceive).Forget();
        Assert.True(header.IsShowButton(NoticeType.VoziYellSend));

        header.SetTutorial();
        // The notice arrives during the tip, when its button must stay off. It is not added again
        // afterwards, so the header has to recall it when the tip ends.
        notices.Add(NoticeType.Giftbox, DateTime.MaxValue);
        Assert.False(header.IsShowButton(NoticeType.Giftbox));
        header.EndTutorial();
        Assert.True(header.IsShowButton(NoticeType.Giftbox));
    }

    [Fact]
    public async Task A_header_button_that_appears_pushes_none_away_and_the_fourth_stands_beside_the_first()
    {
        using var game = await Play.InRoomAsync();
        var header = game.App.LayerHandler.Find<PotHeader>()!;
        var notices = game.App.UserModel.Notice;
        game.Phone.Run(1);  // in which the header slides in

        notices.Add(NoticeType.InviteReceive, DateTime.MaxValue);
        game.Phone.Run(0.1);
        // The place of the first button is the yardstick. It is read only after a short run, once
        // the button has been laid out.
        var place = header.GetButton(NoticeType.InviteReceive)!.Node.WorldPosition;
        // The places are compared after each addition, so a shift is caught at the very button
        // that causes it.
        foreach (var notice in new[] { NoticeType.MemoriesStories, NoticeType.PeloraTreeTicket, NoticeType.VipMonth })
        {
            notices.Add(notice, DateTime.MaxValue);
            game.Phone.Run(0.1);
            Assert.True(header.IsShowButton(notice));
            Assert.Equal(place, header.GetButton(NoticeType.InviteReceive)!.Node.WorldPosition);
            Assert.NotEqual(place, header.GetButton(notice)!.Node.WorldPosition);
        }
        // VipMonth is the fourth button added. The loop has shown that its place differs from the
        // first one's, so an equal height means that it stands beside it and not below.
        Assert.Equal(place.Y, header.GetButton(NoticeType.VipMonth)!.Node.WorldPosition.Y);
    }

    [Fact]
    public async Task A_tip_can_bring_out_the_header_button_that_it_points_at()
    {
        using var game = await Play.InRoomAsync();
        var header = game.App.LayerHandler.Find<PotHeader>()!;

        foreach (var notice in new[] { NoticeType.FruitCollection, NoticeType.MemoriesStories, NoticeType.InviteReceive })
        {
            // No notice is added in this test, so only SetActiveBadge can bring the button out.
            // Restarting the tip in each round makes sure of a hidden button first.
            header.SetTutorial();
            Assert.False(header.GetButton(notice)!.Node.Active);
            header.SetActiveBadge(notice);
            Assert.True(header.GetButton(notice)!.Node.Active);
        }
    }

    [Fact]
    public async Task Links_and_quest_hints_reach_the_hubs_routes()
    {
        using var game = await Play.InRoomAsync();
        game.Phone.Until(() => game.Phone.Find("あそびかた") != null, seconds: 20);
        var hub = Scenes.All.SelectMany(root => root.Below<PotMainOperationScene>()).First();
        bool IsListOpen() => game.App.LayerHandler.Find<AnnounceLayer>() != null;
        // The open list serves as a probe: whether it stays or closes shows what a link did.
        hub.Features.OnMenuButton(MainMenuType.Information);
        game.Phone.Until(IsListOpen, seconds: 20);

        // Nothing follows the double slash, so the link names no route and the list stays open.
        // The next link does name one, and although it is unknown the list closes.
        game.App.Service.DeepLinkAction("jump/Pot//");
        game.Phone.Run(1);
        Assert.True(IsListOpen());

        game.App.Service.DeepLinkAction("jump/Pot//unknown/");
        game.Phone.Run(1);
        Assert.False(IsListOpen());

        hub.Features.OnHintButton(QuestHintButtonType.Shop, "jump/PotLayout");
        game.Phone.Until(() => game.App.SceneHandler.CurrentScene == SceneType.PotLayout, seconds: 30);
        Assert.Equal(SceneType.PotLayout, game.App.SceneHandler.CurrentScene);
    }

    [Fact]
    public async Task Ended_banners_are_left_out_and_better_odds_show_only_during_their_term()
    {
        using var game = await Play.InRoomAsync();
        game.Phone.Until(() => game.Phone.Find("あそびかた") != null, seconds: 20);
        // Times are in milliseconds. The first banner ended one millisecond ago. The second sets
        // no EndDate, which must count as no end, and its better odds last 3000, or three seconds.
        var now = TimeUtility.GetCurrentUnixTimestampMillis();
        ActiveMenuList[] banners =
        [
            new() { ButtonLabel = "ended", EndDate = now - 1 },
            new() { ButtonLabel = "gacha", IndividualRatioChangeTerm = new() { StartTime = now, EndTime = now + 3000 } },
        ];

        game.App.LayerHandler.Find<PotMainActiveMenu>()!.Setup(banners, tutorial: false, notice: null, _ => { }, onClose: null);
        game.Phone.Run(1);
        Assert.Null(game.Phone.Find("ended"));
        Assert.NotNull(game.Phone.Find("確率UP"));

        // With the second already run this makes five, past the three-second term: the odds label
        // goes while its banner stays.
        game.Phone.Run(4);
        Assert.NotNull(game.Phone.Find("gacha"));
        Assert.Null(game.Phone.Find("確率UP"));
    }

    [Fact]
    public async Task An_event_tab_counts_a_gain_after_the_pause_and_only_once()
    {
        using var game = await Play.InRoomAsync();
        var header = game.App.LayerHandler.Find<GlobalHeader>()!;
        var room = Scenes.Roots.Select(root => root.Get<PotScene>()).OfType<PotScene>().Single();
        // The amounts and levels are chosen so that the new values, 74 and 42, can be looked for
        // on the screen as plain text.
        var item = new EventItemData("", BeforeAmount: 71, AfterAmount: 74);
        var exp = new EventExpItemData("", BeforeExp: 0, AfterExp: 30, BeforeLevel: 41, AfterLevel: 42, NeedExp: 100);

        // While this hold lasts the header must not count up, even though both tabs are given
        // their new values. Disposing it lets the gains play.
        var gains = header.Hold();
        header.EventTab.SetOptions(item, room, useEffector: true, enableTrail: true);
        header.EventExpTab.SetOptions(exp, room, useEffector: true, enableTrail: true, useExpItemAsIcon: false);
        header.EventTab.SetValue(item, isInstant: false);
        header.EventExpTab.SetValue(exp, isInstant: false);
        game.Phone.Run(2);
        Assert.Null(game.Phone.Find("74"));

        gains.Dispose();
        game.Phone.Run(3);
        Assert.NotNull(game.Phone.Find("74"));
        Assert.NotNull(game.Phone.Find("42"));

        game.Phone.Run(3);
        // The gains have been played by now, so a second hold and release must find nothing left
        // and leave both tabs off.
        header.Hold().Dispose();
        Assert.False(header.EventTab.Node.Active);
        Assert.False(header.EventExpTab.Node.Active);
    }
}
