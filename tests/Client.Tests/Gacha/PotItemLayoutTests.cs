/*
 * Checks the lootbox item grid inside the running game, from its template to its cells: owned
 * items get a mark, the tried one a frame, and a shorter list resets the scroll position.
 */
namespace Client.Tests.Gacha;

using Client.Tests.Framework;
using Engine;
using Varnel.Ostrel;
using Varnel.Ostrel.Gacha;

public sealed class PotItemLayoutTests
{
    [Fact]
    public async Task The_grid_marks_what_is_owned_and_tried_and_returns_to_its_top_when_it_gets_short()
    {
        using var game = await Play.InRoomAsync();
        var phone = game.Phone;
        var template = phone.Result(Bundle.Builtin.LoadAsync<Node>("UI/Lootbox/LootboxPotItemLayout"))!;
        var grid = template.Clone(game.App.LayerHandler.GetLayerCanvasTransform(LayerType.System)).Get<LootboxPotItemLayout>()!;
        var bed = game.App.Master.Item.GetOrDefault("2001-2-007-P")!;
        // Sixty cells of the same item, of which just id 1 is owned, so "GET" must appear once.
        DisplayItems[] shelf = [.. Enumerable.Range(0, 60).Select(id => new DisplayItems(new DisplayParam(id, bed, id == 1 ? 1 : 0)))];
        var tried = -1;
        grid.Setup(shelf, (id, _) => tried = id, (id, _) => id == tried);
        phone.Run(0.5);
        Assert.Single(phone.Texts(), text => text == "GET");

        // Ids start at 0, so the cell named #3 has id 2. The frame follows after UpdateSelect asks
        // the predicate again.
        phone.Tap("cellItem#3");
        grid.UpdateSelect();
        Assert.Equal(2, tried);
        Assert.Single(grid.Node.Below<Image>(), image => image.Node.Name == "selectFrame");

        // Four items can't fill the scrolled distance, so keeping the shift of 400 would leave
        // them out of view.
        grid.ScrollRect.Content.Shift = new(0, 400);
        phone.Run(0.5);
        grid.UpdateSource(shelf[..4]);
        phone.Run(0.5);
        Assert.Equal(0, grid.ScrollRect.Content.Shift.Y);
        Assert.Equal(4, grid.Node.Below<LootboxItemCell>().Count);
    }
}
