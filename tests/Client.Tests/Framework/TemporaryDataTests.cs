/*
 * Checks that TemporaryData copies on the way in and out, so later changes to either object don't
 * reach the store, and that Pop removes the value.
 */
namespace Client.Tests.Framework;

using Corvel;

public sealed class TemporaryDataTests
{
    [Fact]
    public void What_is_stored_and_what_is_read_are_copies()
    {
        var store = new TemporaryData<DayOfWeek>();
        var keeper = new Keeper { ids = ["a"] };
        store.Add(DayOfWeek.Monday, keeper);
        keeper.ids.Add("b");
        store.Get<Keeper>(DayOfWeek.Monday)!.ids.Add("c");

        Assert.Equal(["a"], store.Pop<Keeper>(DayOfWeek.Monday)!.ids);
        Assert.Null(store.Pop<Keeper>(DayOfWeek.Monday));
        Assert.Equal("none", store.Get(DayOfWeek.Monday, "none"));

        // A stored 0 must differ from nothing stored: Monday gives 0 and Friday null.
        store.Add(DayOfWeek.Monday, 0);
        Assert.Equal((0, null), (store.Get<int?>(DayOfWeek.Monday), store.Get<int?>(DayOfWeek.Friday)));
    }
}
