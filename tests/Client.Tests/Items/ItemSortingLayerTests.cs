/*
 * Checks the sorting popup as the player uses it: what it offers for a list, what it reports and
 * when it goes away. NewService builds the service, an Open method shows the popup, Popup waits
 * for it, and Tap works its buttons by their label or name. Confirmed choices arrive in heard,
 * whereas Read copies the popup's present state into a parameter without confirming.
 */
namespace Client.Tests.Items;

using Client.Tests.Master;
using Client.Tests.Shell;
using Engine;
using Varnel.Ostrel;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Master;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

public sealed class ItemSortingLayerTests : IDisposable
{
    readonly List<ItemSortingParameter> heard = [];

    /// <summary>
    /// NewService sets the shared clock of TimeUtility, so it is put back before other tests run.
    /// </summary>
    public void Dispose() => TimeUtility.Reset();

    static ItemSortingService NewService(Screens screens)
    {
        TimeUtility.UpdateServerTime(OnlinePhone.Start.ToUnixTimeMilliseconds());
        var routes = new ItemObtainRouteRouteMasterRepository();
        routes.UpdateMaster(
            new() { List = { new ObtainRoute { Route = "shop", Name = "ショップ" }, new ObtainRoute { Route = "gacha", Name = "ガチャ" } } }, 0);
        // The item master and the wishlist are null, since these tests open popups and never sort
        // a list. The two routes are real because their names appear as choices.
        return new(screens.Layers, null!, routes, null!, new UserPrefs("key"));
    }

    static ItemSortingLayer Popup(Screens screens)
    {
        // Opening takes a while, so this waits for the layer to exist and then half a second more,
        // until it can be tapped.
        screens.Phone.Until(() => screens.Layers.Exists(LayerType.Middle, SubLayerType.ItemSorting));
        screens.Phone.Run(0.5);
        return screens.Layers.GetFirst<ItemSortingLayer>(LayerType.Middle, SubLayerType.ItemSorting)!;
    }

    static void Tap(Headless phone, params string[] what)
    {
        foreach (var one in what)
        {
            phone.Tap(one);
            phone.Run(0.5);
        }
    }

    [Theory]
    [InlineData("1002", "", "1002")]
    [InlineData("1002", "リセット", "")]
    public void The_developers_list_of_ids_keeps_its_choice_until_a_reset(string before, string tapped, string after)
    {
        using var screens = new Screens();
        var param = new ItemSortingParameter { IdFilter = before };
        NewService(screens)
            .OpenSorting(param, heard.Add, new(ItemFilterType.Name, ItemSortType.Release, DebugKeys: ["", "1001", "1002", ""]));
        var popup = Popup(screens);

        if (tapped != "") Tap(screens.Phone, tapped);
        // No confirmation is needed here, as Read writes the present choice straight into param.
        popup.Read(param);

        Assert.Equal(after, param.IdFilter);
    }

    [Fact]
    public void Choices_count_once_they_are_confirmed()
    {
        using var screens = new Screens();
        var phone = screens.Phone;
        var sorting = NewService(screens);
        var before = new ItemSortingParameter([ItemCategory.Fashion])
        {
            ColorTypeFilter = [ColorType.RED],
            ReleaseMonthFilter = [12],
            ObtainRouteFilter = ["shop"],
        };

        sorting.OpenSortingWithLockStatus(before, heard.Add);
        Popup(screens);
        // Closing throws the choices away: nothing may be reported, and GOLD must not have found
        // its way into before.
        Tap(phone, "GOLD", "少ない順", "closeButton");
        Assert.False(screens.Layers.HasAnySublayer(LayerType.Middle));

        // Opened twice in a row and confirmed without a change, the popup must still report
        // nothing.
        sorting.OpenSortingWithLockStatus(before, heard.Add);
        sorting.OpenSortingWithLockStatus(before, heard.Add);
        var popup = Popup(screens);
        Tap(phone, "yes");
        Assert.Empty(heard);

        sorting.OpenSortingWithLockStatus(before, heard.Add);
        popup = Popup(screens);
        Tap(phone, "GOLD", "少ない順", "input");
        phone.Type("くつ");
        // The emoji must not get into the name filter, which is expected to hold just the text
        // typed before it.
        phone.Type("👟");
        phone.Run(0.1);
        // The list is scrolled so that the choices further along can be tapped.
        popup.Node.Below<ScrollView>()[0].Normalized = new(0, 0);
        phone.Run(0.1);
        Tap(phone, "Locked", "ショップ", "ガチャ", "yes", "yes");

        var changed = Assert.Single(heard);
        // Starting from a copy of before means that what was not touched has to survive, such as
        // the month 12 and the Fashion category. The route "shop" was chosen already and must stay
        // beside "gacha".
        Assert.True(changed.Equals(new(before)
        {
            SortType = ItemSortType.Stock,
            Ascending = true,
            ColorTypeFilter = [ColorType.RED, ColorType.GOLD],
            LockStatusFilter = [LockStatus.Locked],
            ObtainRouteFilter = ["shop", "gacha"],
            NameFilter = "くつ",
        }));
        Assert.False(screens.Layers.HasAnySublayer(LayerType.Middle));
        Assert.Empty(screens.Failures);
    }

    /// <summary>
    /// The methods are given by name and called through reflection. A sort key that a list does not
    /// offer becomes None: the catalog turns Get into None, and a reset then gives Release.
    /// </summary>
    public static TheoryData<string, ItemSortType, ItemSortType, ItemSortType> Resets => new()
    {
        // What the list was sorted by, what the popup makes of it untouched, and after a reset.
        { nameof(ItemSortingService.OpenSortingLayer), ItemSortType.Favorite, ItemSortType.Favorite, ItemSortType.Get },
        { nameof(ItemSortingService.OpenSortingLayer), ItemSortType.ItemType, ItemSortType.None, ItemSortType.Get },
        { nameof(ItemSortingService.OpenSortingForItemTheme), ItemSortType.Rarity, ItemSortType.Rarity, ItemSortType.Release },
        { nameof(ItemSortingService.OpenSoritngForCatalog), ItemSortType.Get, ItemSortType.None, ItemSortType.Release },
        { nameof(ItemSortingService.OpenSortingLayerOnOtherUserInventory), ItemSortType.Stock, ItemSortType.Stock, ItemSortType.Recommend },
        { nameof(ItemSortingService.OpenSortingLayerOnGachaList), ItemSortType.Release, ItemSortType.Release, ItemSortType.Release },
    };

    [Theory]
    [MemberData(nameof(Resets))]
    public void Each_list_offers_its_own_choices(string open, ItemSortType before, ItemSortType untouched, ItemSortType reset)
    {
        using var screens = new Screens();
        var param = new ItemSortingParameter
        {
            SortType = before,
            Ascending = true,
            ColorTypeFilter = [ColorType.RED],
            NameFilter = "a",
            ObtainRouteFilter = ["shop"],
        };
        // GetMethod throws if the name is overloaded, and Invoke needs exactly these two
        // arguments, so a changed signature fails here at run time and not when compiling.
        typeof(ItemSortingService).GetMethod(open)!.Invoke(NewService(screens), [param, (Action<ItemSortingParameter>)heard.Add]);
        var popup = Popup(screens);

        var read = new ItemSortingParameter();
        popup.Read(read);
        // Ascending was set to true, but it holds only together with a sort key; where the key
        // falls back to None, false is expected.
        Assert.Equal((untouched, untouched != ItemSortType.None), (read.SortType, read.Ascending));
        // The gacha list drops the colour filter, hence 0 there and 1 elsewhere, while the route
        // filter is kept in all cases.
        Assert.Equal(
            (open == nameof(ItemSortingService.OpenSortingLayerOnGachaList) ? 0 : 1, 1),
            (read.ColorTypeFilter.Count, read.ObtainRouteFilter.Count));

        Tap(screens.Phone, "リセット", "yes");
        var changed = Assert.Single(heard);
        Assert.Equal((reset, false, false), (changed.SortType, changed.Ascending, changed.IsValidFilter));
    }

    [Fact]
    public void A_change_of_scene_takes_the_popup_away()
    {
        using var screens = new Screens();
        var sorting = NewService(screens);
        // The first Unload comes with no popup open and must not get in the way of opening one
        // later.
        sorting.Unload();
        sorting.OpenSoritngForCatalog(new(), heard.Add);
        Popup(screens);
        sorting.Unload();
        // So little time passes that the popup has to vanish almost at once.
        screens.Phone.Run(0.05);
        Assert.Null(screens.Phone.Find("yes"));
        Assert.Empty(heard);
    }
}
