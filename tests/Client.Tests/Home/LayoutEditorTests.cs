/*
 * Checks the room layout editor both in its running scene and through its bare model. The scene
 * tests go through OpenEditor, raise the layer's events in place of taps, and compare the marked
 * cells with the objects in the room or with the saved layout. The history and group tests build a
 * PotLayoutSceneModel with NewModel and need no scene. Where a test needs data on the server, it
 * writes it through World.Act first and then makes the client load it.
 */
namespace Client.Tests.Home;

using Client.Tests.Framework;
using Engine;
using Varnel.Ostrel;
using Varnel.Ostrel.Dressup;
using Varnel.Ostrel.Home;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Room;
using Varnel.Ostrel.Server.Player;
using Varnel.Ostrel.Server.Room;
using Varnel.Ostrel.Server.World;
using static Varnel.Ostrel.Dressup.CoordGroupCategory;

public sealed class LayoutEditorTests
{
    const string Bed = "1044-1-007-P", Rug = "1043-1-014-P", OtherRug = "1044-1-014-P", Pet = "1043-1-015-P", Frame = "1043-1-017-P";

    [Fact]
    public async Task After_hasty_taps_the_marks_show_the_room_and_undoing_all_brings_the_first_one_back()
    {
        using var game = await Play.InRoomAsync();
        string[] items = [Bed, Rug, OtherRug, Pet, Frame];
        var editor = OpenEditor(game, tryOut: items);
        // The fixed seed repeats the same taps and pauses, so a failure can be reproduced.
        var random = new Random(3);

        for (var tap = 0; tap < 20; tap++)
        {
            // Taps 0 to 4 all select; from tap 5 on, the odd ones undo. That makes 12 selections
            // against 8 undos.
            if (tap % 2 == 1 && tap > 4) editor.OnActionEvent.Raise(LayoutAction.Undo);
            else editor.ItemSelected.Raise(items[random.Next(items.Length)]);
            // Pauses of 0, 0.03 or 0.06 seconds let taps come in before the previous one has
            // settled.
            game.Phone.Run(random.Next(3) * 0.03);
        }
        var marked = MarkedAtRest(game, editor, items);

        Assert.NotEmpty(marked);
        // Both sides keep the order of items, so the sequences can be compared directly.
        Assert.Equal(marked, items.Where(StandsInRoom));

        // Ten undos cover a full history, which holds ten layouts. Those beyond its end must
        // change nothing.
        for (var undo = 0; undo < 10; undo++)
        {
            editor.OnActionEvent.Raise(LayoutAction.Undo);
            marked = MarkedAtRest(game, editor, items);
        }
        Assert.Empty(marked);
        Assert.DoesNotContain(items, StandsInRoom);
    }

    [Fact]
    public async Task An_item_that_fails_to_load_stays_in_the_saved_room_until_its_slot_is_changed()
    {
        using var game = await Play.InRoomAsync();
        var lost = RoomSlots.EquipItem(ItemType.Rug, "9999-1-001-P");
        var world = game.Server.World;
        // The inner Act finds the player by Mycode, and the outer one acts as that player. It puts
        // the unloadable rug into the saved layout and gives the two items that are placed later.
        world.Act(world.Act(0, call => Players.Find(call, game.App.UserModel.Account.Mycode)), call =>
        {
            call.Edit<RoomLayout>(call.Me).Items.Add(lost);
            return call.Give(call.Me, new[] { Bed, Rug }.Select(id => new Reward { ItemId = id, Qty = 1 }), Source.Other);
        });
        var pot = game.App.UserModel.Pot;
        // The client read its layout and items before the server was changed, so both are loaded
        // again before the editor opens.
        game.Phone.Finish(Task.WhenAll(((UserPotModel)pot).LoadAsync(), game.App.UserModel.OwnItem.ForceLoadAsync()));
        var editor = OpenEditor(game);

        // A bed does not take the rug's slot, so saving it must keep the lost rug. Saving another
        // rug replaces it.
        PlaceAndSave(Bed);
        Assert.Contains(lost, pot.GetLayouts());

        PlaceAndSave(Rug);
        Assert.DoesNotContain(lost, pot.GetLayouts());

        void PlaceAndSave(string id)
        {
            editor.ItemSelected.Raise(id);
            editor.OnActionEvent.Raise(LayoutAction.Apply);
            game.Phone.Until(() => pot.IsEquip(id), seconds: 20);
            // The same call is dropped if it follows within a fifth of a second.
            game.Phone.Run(0.3);
        }
    }

    [Fact]
    public async Task The_history_keeps_the_ten_newest_layouts()
    {
        using var game = await Play.InRoomAsync();
        var model = NewModel(game);

        // Eleven layouts, 0 to 10, go in, so the oldest is pushed out. Popping gives 10 down to 1,
        // and then null.
        for (var step = 0; step <= 10; step++) model.PushHistory([new() { ItemId = $"{step}" }]);

        Assert.Equal(10, model.UndoCountNotice.CurrentValue);
        for (var step = 10; step > 0; step--) Assert.Equal($"{step}", model.PopHistory()![0].ItemId);
        Assert.Null(model.PopHistory());
    }

    [Fact]
    public async Task Sets_added_to_a_group_come_first_and_the_editing_list_keeps_its_order()
    {
        using var game = await Play.InRoomAsync();
        var world = game.Server.World;
        world.Act(world.Act(0, call => Players.Find(call, game.App.UserModel.Account.Mycode)), call =>
        {
            var book = call.Edit<RoomBook>(call.Me);
            book.Saved.AddRange("abcd".Select(id => new PotCoordinateInfo { CoordId = $"{id}" }));
            // The id gone matches none of the saved sets a to d. It must neither be listed nor
            // count as a changed selection.
            return book.Groups.Members[0] = ["d", "gone", "b"];
        });
        var model = NewModel(game);
        game.Phone.Finish(model.LoadCoordListAsync());

        model.InitCoordSelectionData(CoordGroup_A);
        Assert.Equal("bdac", Ids(model.GetCoordItemForEdit()));
        Assert.False(model.IsChangeSelect());

        // The picks c and a do not move anything in the editing list. After saving, the later pick
        // leads: a, c, then the former members d and b.
        model.UpdateCoordGroupData("c");
        model.UpdateCoordGroupData("a");
        Assert.Equal("bdac", Ids(model.GetCoordItemForEdit()));

        game.Phone.Finish(model.SaveCoordGroupList());
        Assert.Equal("acdb", Ids(model.GetCoordItem(CoordGroup_A)));

        static string Ids(List<DisplayCoordItem> sets) => string.Concat(sets.Select(set => set.coordId));
    }

    static PotLayoutSceneModel NewModel(Play game) =>
        new(game.App.UserModel, game.App.Master, game.App.Service.Sorting, lastOpenTime: 0, isEquipped: _ => false);

    static PotLayoutItemSelectLayer OpenEditor(Play game, string[]? tryOut = null)
    {
        var app = game.App;
        // The try-on items must be in place before the scene loads.
        if (tryOut != null) app.TemporaryData.Add(TemporaryKey.TryOnData, new TryOnData { TryOnItemIds = [.. tryOut] });
        app.SceneHandler.LoadScene(SceneType.PotLayout);
        // The scene can be current while a curtain still covers it, so both conditions are awaited
        // before the layer is handed out.
        game.Phone.Until(() => app.SceneHandler.CurrentScene == SceneType.PotLayout && !app.LayerHandler.ExistsCurtain(), seconds: 20);
        return app.LayerHandler.Find<PotLayoutItemSelectLayer>()!;
    }

    static string[] MarkedAtRest(Play game, PotLayoutItemSelectLayer editor, string[] items)
    {
        // Two seconds let pending loads and marks settle; read earlier, the frames could lag
        // behind the taps.
        game.Phone.Run(2);
        return Array.FindAll(items, id => editor.Node.Search($"cell-{id}")!.Search("selectFrame")!.Active);
    }

    /// <summary>
    /// Searches all scene roots and accepts either the ItemId or the node's name as a match.
    /// </summary>
    static bool StandsInRoom(string id) =>
        Scenes.Roots.SelectMany(root => root.Below<PotObject>()).Any(placed => placed.ItemId == id || placed.Node.Name == id);
}
