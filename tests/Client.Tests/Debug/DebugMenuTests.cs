/*
 * Drives the debug menu as a user would, with three-finger holds, drags and taps on visible
 * labels, inside a running game. DebugHandler.Create adds the menu to the game, a long hold opens
 * DebugDialog, and its pages send requests through a DebugNetwork, which one test swaps for a
 * recording one. The checkers and the log view are tested through the same dialog or handler.
 */
namespace Client.Tests.Debug;

using System.Numerics;
using Client.Tests.Framework;
using Corvel.Develop;
using Engine;
using Google.Protobuf;
using Varnel.Ostrel;
using Varnel.Ostrel.Develop;
using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Proto;

public sealed class DebugMenuTests
{
    static readonly Vector2 Finger = new(375, 1100);

    [Fact]
    public void Only_a_game_with_the_handler_opens_the_menu_and_only_after_a_long_hold()
    {
        using var game = new Play();
        game.Phone.HoldThree(Finger, seconds: 1);
        Assert.Null(game.Phone.Find("System >"));

        // The one-second hold above did nothing because no handler existed yet. From here holds
        // count: 0.3 seconds is too short, 0.7 is enough.
        DebugHandler.Create((ApplicationOperator)game.App);
        game.Phone.HoldThree(Finger, seconds: 0.3);
        game.Phone.HoldThree(Finger, seconds: 0.3);
        Assert.Null(game.Phone.Find("System >"));

        game.Phone.HoldThree(Finger, seconds: 0.7);
        // A second long hold elsewhere must not move the open dialog, so its height is still that
        // of the first finger.
        game.Phone.HoldThree(Finger / 2, seconds: 0.7);
        var dialog = game.App.LayerHandler.Find<DebugDialog>()!;
        Assert.Equal(Finger.Y, dialog.Node.WorldPosition.Y, tolerance: 0.1);

        game.Phone.Drag(Finger - new Vector2(0, 30), new(300, 700));
        Assert.Equal(700, dialog.Node.WorldPosition.Y, tolerance: 1);
        Assert.NotNull(game.Phone.Find("System >"));

        Tap(game, "debug");
        Assert.Null(game.Phone.Find("System >"));
    }

    [Fact]
    public async Task The_pages_replace_each_other_and_send_only_what_is_valid()
    {
        using var game = await Play.InRoomAsync();
        var network = new Recorder();
        // The recorder goes in before the menu is opened, so that it sees the first request too.
        DebugHandler.Create((ApplicationOperator)game.App).DebugNetwork = network;
        game.Phone.HoldThree(Finger, seconds: 0.7);
        var dialog = game.App.LayerHandler.Find<DebugDialog>()!;

        Tap(game, "ユーザーデータ>", "アイテム付与 >");
        // Three clicks lead to two requests, with counts 1 and 9999: one entry is refused, and
        // 100000 is cut to the upper limit.
        foreach (var count in (string[])["0", "many", "100000"])
        {
            dialog.Contents[^1].GetContent<TextInput>("item_count")!.Text = count;
            dialog.Contents[^1].GetContent<Button>("provide_item_add")!.Click();
        }
        // Just item requests have been sent up to here. Cast would throw on the tutorial request
        // that follows.
        var grants = network.Sent.Cast<ProvideItemRequest>().ToList();
        Assert.Equal([1, 9999], grants.Select(grant => grant.Count));
        Assert.NotEmpty(grants[0].ItemIdList);
        Assert.All(grants[0].ItemIdList, id => Assert.True(game.App.UserModel.OwnItem.HavingCount(id) < 1));

        // The tutorial page is opened from the user data page and takes the place of the item
        // page, so the depth stays at three titles.
        Tap(game, "チュートリアル >", "all", "スキップ");
        Assert.Equal(["debug", "user_data", "チュートリアル"], dialog.Contents.Select(page => page.Title));
        var tips = Enum.GetValues<TutorialFlag>().Where(flag => (int)flag < 10009);
        Assert.Equal(tips, ((TutorialSkipRequest)network.Sent[^1]).TutorialFlagList);

        dialog.Main.AddButton("own", "a scene's row", onClick: null);
        // Clear drops the row a scene has added but leaves the menu's own rows in place.
        dialog.Clear();
        game.Phone.Step();
        Assert.Null(game.Phone.Find("a scene's row"));
        Assert.NotNull(game.Phone.Find("System >"));
    }

    [Fact]
    public async Task The_checkers_show_the_first_chosen_presentation_and_the_files_that_match()
    {
        using var game = await Play.InRoomAsync();
        DebugHandler.Create((ApplicationOperator)game.App);
        game.Phone.HoldThree(Finger, seconds: 0.7);
        var dialog = game.App.LayerHandler.Find<DebugDialog>()!;
        var thumbnails = new DebugThumbnailChecker(game.App.LayerHandler, game.App.Service.ItemGetAnimation, game.App.Service.ItemDetail);
        var item = game.App.Master.Item.GetOrDefault("1003-1-002-F")!;
        thumbnails.RegistMenu(dialog);
        // Nothing has been chosen in the menu yet, so TryOpen declines and the caller would go on
        // as usual.
        Assert.False(thumbnails.TryOpen(item));

        Tap(game, "サムネマン >", "アイテム詳細", "ポップアップ");
        Assert.True(thumbnails.TryOpen(item));
        Assert.True(game.Phone.Until(() => game.App.LayerHandler.Find<ItemPopupLayer>(LayerType.Front) != null));

        List<string> played = [];
        var clips = new DebugAnimationChecker((file, loop) => played.Add($"{file} {loop}"));
        var page = dialog.CreateSubContent("clips");
        clips.RegistMenu(["walk", "sit_down"], page);
        // The filter ignores case: "SIT" keeps sit_down and hides walk. The loop switch is tapped
        // first, so the clip is reported with True.
        clips.Filter("SIT", page);
        Tap(game, "loop", "sit_down");
        Assert.Equal(["sit_down True"], played);
        Assert.Null(game.Phone.Find("walk"));
    }

    [Fact]
    public void The_log_keeps_the_newest_lines_cleaned_and_copies_the_oldest_first()
    {
        using var game = new Play();
        var handler = DebugHandler.Create((ApplicationOperator)game.App);
        // With the warning below, 301 lines come in and 299 are kept, so "0" and "1" fall out and
        // "2" is the oldest. Index 0 of the cache is the newest line, while the copied text starts
        // with the oldest.
        for (var i = 0; i < 300; i++) handler.LogMessageReceived($"{i}", LogLevel.Log);
        Log.Write(" \u3000a\r\nb ", LogLevel.Warning);
        game.Phone.Step();
        // After Dispose the handler takes no more lines, yet it can still show those it has.
        handler.Dispose();
        handler.LogMessageReceived("too late", LogLevel.Error);

        Assert.Equal(299, handler.LogCache.Count);
        Assert.EndsWith("[<color=yellow>Warning</color>] ab", handler.LogCache[0].ToLogString());

        handler.OpenLogView();
        game.Phone.Run(0.5);
        Tap(game, "Size", "Down", "Copy");
        Assert.EndsWith("[Log] 2", Clipboard.Text.Split('\n')[0]);
        Assert.EndsWith("[Warning] a\nb\n", Clipboard.Text);
        Assert.Equal(200, game.App.LayerHandler.Find<DebugLogLayer>()!.Box.Rect.Height);

        // Opening the view while it is open closes it.
        handler.OpenLogView();
        game.Phone.Run(0.2);
        Assert.Null(game.Phone.Find("Copy"));
    }

    /// <summary>
    /// Labels are tapped in order, each on the page the one before has opened. The pauses give a
    /// page time to appear and the last tap time to act.
    /// </summary>
    static void Tap(Play game, params string[] what)
    {
        foreach (var one in what)
        {
            game.Phone.Run(0.5);
            game.Phone.Tap(one);
        }
        game.Phone.Run(0.2);
    }

    sealed class Recorder : DebugNetwork
    {
        public List<IMessage> Sent { get; } = [];

        /// <summary>
        /// The request is noted before the base class handles it, so it is recorded whatever the
        /// sending returns.
        /// </summary>
        protected override Task<bool> SendAsync(IMessage request)
        {
            Sent.Add(request);
            return base.SendAsync(request);
        }
    }
}
