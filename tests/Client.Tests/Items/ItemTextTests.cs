/*
 * Checks how an item's amount is put into words and how a selection reports its changes. The
 * theory looks its item up in the shared table by id and compares three texts made from the same
 * count. The fact drives one selection service through a fixed order of calls, so each assertion
 * depends on the calls before it.
 */
namespace Client.Tests.Items;

using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;
using static ItemTable;

public sealed class ItemTextTests
{
    [Theory]
    [InlineData(Shirt, 3, "x3", "3個", "あおシャツ 3個")]
    [InlineData(GachaTicket, 2, "2枚", "2枚", "ガチャ券 2枚")]
    [InlineData(EventTicket, 2, "2枚", "2枚", "2枚")]
    [InlineData(Zorido, 100, "100ziv", "100ziv", "100ziv")]
    [InlineData(CloakSpace, 5, "クロークわく +5", "クロークわく +5", "クロークわく +5")]
    [InlineData(CloakSpace, 0, "クロークわく", "クロークわく", "クロークわく")]
    [InlineData(TreeTicket, 3, "x3", "3枚", "3枚")]
    public void Amounts_are_written_with_their_units(string id, int count, string simple, string detail, string named)
    {
        var item = All.ItemList.Single(item => item.Id == id);

        Assert.Equal((simple, detail, named),
            (item.ToSimpleCountString(count, false), item.ToDetailCountString(count, false), item.ToDetailCountString(count, true)));
    }

    [Fact]
    public void A_selection_knows_what_came_and_went()
    {
        var selection = new ItemSelectionService(5, PeloraNoteExchangeItemType.Give, [new("a"), new("b", PeloraNoteExchangeItemType.Give)]);
        selection.RemoveSelectItem("b");
        selection.AddSelectItem("b");
        selection.AddSelectItem("a");
        Assert.False(selection.IsChangedSelection(true));

        // Now "a" comes back with the type Give, which it did not have when registered, so it
        // counts both as dropped and as added.
        selection.RemoveSelectItem("a");
        selection.AddSelectItem("a");
        Assert.Equal(["a"], selection.GetDeselectItemIds());
        Assert.Equal([new("a", PeloraNoteExchangeItemType.Give)], selection.GetAddedSelectItems());

        selection.SetSelectionList(["a", "b"]);
        selection.RemoveSelectItem("a");
        // Hands the service its own collection, which must survive the replacement and become the
        // new registered state.
        selection.SetSelectionList(selection.SelectItems);
        Assert.Equal("b", Assert.Single(selection.RegisteredItems).ItemId);
    }
}
