/*
 * Checks when the client asks the server for quest progress and which toast it then shows. Two
 * tests use Service, which sets up the notice service with three quests of its own on a bare
 * connection; the third plays in the full game and changes the server's world directly.
 * UpdateProgress hands in progress and marks it as known, SetDirty makes the next CheckProgress
 * ask again, and CacheProgress fetches without showing until ShowCachedToast is called.
 */
namespace Client.Tests.Events;

using Client.Tests.Framework;
using Client.Tests.Net;
using Engine;
using Varnel.Ostrel;
using Varnel.Ostrel.Events;
using Varnel.Ostrel.Master;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Server.Quests;
using Varnel.Ostrel.Server.World;

public sealed class QuestNoticeTests
{
    /// <summary>
    /// Gives the service its own layers and header, so the texts on the phone come from its toasts
    /// alone. A task count of 5 supplies the "/5" in them.
    /// </summary>
    static QuestNoticeService Service(Online online)
    {
        var quests = new QuestMasterRepository();
        quests.UpdateMaster(new()
        {
            Items =
            {
                Quest("daily2", QuestCategory.Daily, 2),
                Quest("daily7", QuestCategory.Daily, 7),
                Quest("mission", QuestCategory.Mission, 5),
            },
        }, currentTime: 0);
        var layers = new LayerHandler(new() { Parent = new("layers"), DefaultResolution = new(Screen.Width, Screen.Height) });
        var header = new HeaderLayerService(layers, online.User.Account, online.User.Wallet, online.Master.Setting, online.Master.Item);
        return new(online.Network, quests, header.Toasts);

        static QuestMasterItem Quest(string id, QuestCategory category, int order) =>
            new() { Id = id, Title = id, Category = category, Order = order, TaskCount = 5 };
    }

    /// <summary>
    /// Progress 5 with a gain of 2 counts from 3/5 to 5/5. A mission goes before daily quests
    /// despite its higher order, the lower order wins between two dailies, and ids without a master
    /// are passed over.
    /// </summary>
    [Theory]
    [InlineData("mission daily2 daily7", "3/5 5/5 mission")]
    [InlineData("daily2 unknown daily7", "3/5 5/5 daily2")]
    [InlineData("unknown", "")]
    public void Of_one_batch_only_the_most_important_quest_shows_its_gain(string moved, string texts)
    {
        using var online = new Online();
        // Collects each text once over the whole run, sorted, so a toast for a second quest would
        // show up even if it came later.
        var seen = new SortedSet<string>();

        Service(online).UpdateProgress(moved.Split(' ').Select(id => new QuestProgress { QuestId = id, Progress = 5, Diff = 2 }));
        for (var i = 0; i < 40; i++)
        {
            online.Phone.Run(0.2);
            seen.UnionWith(online.Phone.Texts());
        }

        Assert.Equal(texts, string.Join(' ', seen));
        Assert.Empty(online.Phone.Texts());
    }

    [Fact]
    public async Task A_gain_that_a_header_reports_is_fetched_at_once_and_its_toast_waits_until_it_is_asked_for()
    {
        using var game = await Play.InRoomAsync();
        var notices = game.App.Service.QuestNotice;
        var account = game.App.UserModel.Account;
        // Changes the progress on the server only, so the client can't know of it before a reply
        // tells it.
        var title = game.Server.World.Act((long)account.Mid, call =>
        {
            call.Edit<Growth>(call.Me).Level = 3;
            call.Count(QuestTask.Care);
            return QuestBoard.Running(call).First(quest => quest.Master.Task == QuestTask.Care).Master.Title;
        });

        // The arrival may have left news of its own; since then no reply has brought the header.
        notices.UpdateProgress([]);
        notices.CheckProgress();
        game.Phone.Run(1);
        Assert.DoesNotContain(title, game.Phone.Texts());

        // The reply to this unrelated request carries the header with the news. CacheProgress must
        // then fetch the gain but keep it off the screen.
        game.Phone.Finish(account.LoadLevelUpDetailAsync());
        game.Phone.Finish(notices.CacheProgress());
        game.Phone.Run(1);
        Assert.DoesNotContain(title, game.Phone.Texts());

        notices.ShowCachedToast();
        game.Phone.Run(1);
        Assert.Contains(title, game.Phone.Texts());

        // Lets the first toast go away. The second call must then show nothing, since showing
        // empties the cache.
        game.Phone.Run(3);
        notices.ShowCachedToast();
        game.Phone.Run(1);
        Assert.DoesNotContain(title, game.Phone.Texts());
    }

    [Fact]
    public void The_server_is_asked_until_progress_has_been_shown_and_again_after_news()
    {
        using var online = new Online();
        online.Join();
        var notices = Service(online);

        // A reply alone doesn't end the asking, so the second check calls again. Even an empty
        // UpdateProgress does end it, until a forced check or SetDirty.
        Assert.Equal("Progress", Check());
        Assert.Equal("Progress", Check());
        notices.UpdateProgress([]);
        Assert.Equal("", Check());
        Assert.Equal("Progress", Check(force: true));
        notices.SetDirty();
        Assert.Equal("Progress", Check());

        string Check(bool force = false)
        {
            notices.CheckProgress(force);
            online.Phone.Run(1);
            return online.Calls;
        }
    }
}
