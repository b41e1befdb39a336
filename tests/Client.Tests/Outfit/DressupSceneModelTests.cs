/*
 * Asks a DressupSceneModel for its item lists, free counts, flick order and outfit groups. The
 * constructor gives the player goods on the server, loads them, sets their times by hand, and then
 * builds the model and one avatar per outfit. Tests change what the avatars wear, or the player's
 * cloak and wishlist, and look at what the model then says. Repeated saves go through Answer,
 * which keeps a pause between them.
 */
namespace Client.Tests.Outfit;

using Client.Tests.User;
using Engine;
using R3;
using Varnel.Ostrel;
using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Dressup;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Outfit;
using Varnel.Ostrel.Proto;
using static Client.Tests.Items.ItemTable;
using static Varnel.Ostrel.Dressup.MainCategory;

/// <summary>A player who got a hat and a hair set since the last visit, and had a shirt before.</summary>
public sealed class DressupSceneModelTests : PlayerTests
{
    readonly DressupSceneModel model;
    readonly Dictionary<int, DressupAvorin> avatars = [];

    public DressupSceneModelTests()
    {
        Happen(call => call.Give(call.Me,
            [new() { ItemId = Hat, Qty = 3 }, new() { ItemId = HairSet, Qty = 1 }, new() { ItemId = Shirt, Qty = 1 }],
            Varnel.Ostrel.Server.World.Source.Other));
        Online.Await(User.InitializeLoadAsync());
        // The model is told that the last visit was at 100. A time of 200 makes the hat and the
        // hair set new, and 50 makes the rest old.
        foreach (var item in User.OwnItem.AllItems) item.UpdateTime = item.Id is Hat or HairSet ? 200 : 50;

        var sorting = new ItemSortingService(null!, Online.Master.Item, Online.Master.ItemObtainRoute, User.Wishlist, Online.Prefs);
        model = new(User, Online.Master, sorting, lastOpenTime: 100, debug: false);
        // Avatars are numbered from 1, while Index counts from 0.
        foreach (var (index, outfit) in model.GetCoordinates().Index())
            avatars[index + 1] = new(new Node("avatar").Add<Avorin>(), outfit, new(1, 1, 1));
    }

    string[] Listed(MainCategory tab, DetailCategory list = DetailCategory.None) =>
        [.. model.GetDisplayItems(tab, list).Select(item => item.Id)];

    /// <summary>
    /// Saves the same outfit count times and gives the ids in the order in which the model lists
    /// them, which a caller shouldn't take for the order of saving.
    /// </summary>
    string[] SaveOutfits(int count)
    {
        for (var i = 0; i < count; i++) Answer(model.SaveCoordinateAsync(avatars[1].Coordinate, "", fully: true));
        return [.. model.GetCoordItem(CoordGroupCategory.CoordGroup_All).Select(item => item.coordId)];
    }

    /// <summary>Waits until the same call no longer counts as a second tap.</summary>
    T Answer<T>(Task<T> call)
    {
        var answer = Online.Await(call);
        Online.Phone.Run(0.3);
        return answer;
    }

    /// <summary>
    /// The back hair was not given by itself: it is listed because its set is owned, and it is new
    /// because the set is.
    /// </summary>
    [Theory]
    [InlineData(ACCESSORY, DetailCategory.None, Hat)]
    [InlineData(CLOTHES, DetailCategory.Tops, Shirt)]
    [InlineData(HAIR, DetailCategory.Hair, HairSet)]
    [InlineData(HAIR, DetailCategory.BackHair, BackHair)]
    public void A_list_shows_the_owned_items_of_its_kind(MainCategory tab, DetailCategory list, string id)
    {
        var cell = Assert.Single(model.GetDisplayItems(tab, list));

        Assert.Equal(id, cell.Id);
        Assert.True(cell.isGet);
        Assert.Equal(id != Shirt, cell.isNew);
    }

    /// <summary>
    /// The set alone is marked, and its two parts follow it into the favourites.
    /// </summary>
    [Fact]
    public void A_favourite_hair_set_is_followed_by_its_parts()
    {
        User.Wishlist.ToggleFavorite(HairSet);

        Assert.Equal([HairSet, FrontHair, BackHair], Listed(FAVORITES));
        Assert.Contains(Hat, Listed(ALL));
    }

    /// <summary>
    /// Dress isn't owned and Hat lies in the cloak, so both become samples, though isGet is false
    /// for the dress. The hat's time would make it new, but no cell is marked so while something is
    /// tried on.
    /// </summary>
    [Fact]
    public void Trying_on_lists_what_isnt_owned_or_lies_in_the_cloak_and_nothing_is_new()
    {
        Online.Await(User.OwnItem.UpdateItemCloak([Hat, Shirt], isInsideCloak: true));
        Assert.DoesNotContain(Hat, Listed(ALL));

        model.SetTryOnData(new() { TryOnItemIds = [Dress, Hat] });

        var cells = model.GetDisplayItems(ALL, DetailCategory.None);
        Assert.Equal([Dress, Hat], cells.Where(cell => cell.isSample).Select(cell => cell.Id));
        Assert.False(cells[0].isGet);
        Assert.DoesNotContain(cells, cell => cell.isNew || cell.Id == Shirt);
        // With try-on data set, the new types are those of the tried items, in the same order.
        Assert.Equal([DetailCategory.Onepiece, DetailCategory.AccessoryHead], model.GetNewTypes());
    }

    [Fact]
    public void Worn_copies_arent_free_and_a_hair_part_counts_by_its_set()
    {
        avatars[1].Wearing.PutOn(ItemType.AccessoryHead, Hat);
        foreach (var avatar in avatars.Values) avatar.Wearing.PutOn(ItemType.FrontHair, FrontHair);

        // One of three hats is worn, which leaves 2.
        Assert.Equal((Free: 2, Stock: 3), model.CalcHaveCount(Hat, avatars));
        // There is one set, but two avatars wear its front part: the free count stops at 0 instead
        // of going to -1.
        Assert.Equal((Free: 0, Stock: 1), model.CalcHaveCount(FrontHair, avatars));
        // The worn front part doesn't use up the back part of the same set.
        Assert.Equal((Free: 1, Stock: 1), model.CalcHaveCount(BackHair, avatars));
        Assert.Equal((Free: 0, Stock: 0), model.CalcHaveCount(Dress, avatars));
    }

    [Fact]
    public void A_change_counts_until_the_server_has_it()
    {
        Assert.False(model.IsChanged(avatars));
        avatars[2].Wearing.PutOn(ItemType.AccessoryHead, Hat);
        Assert.True(model.IsChanged(avatars));

        Happen(call => call.Edit<Varnel.Ostrel.Server.World.Picture>(call.Me, "new.png"));
        Online.Await(model.ApplyFashion(avatars, "", "new.png").LastAsync());
        // The checks below look at what the server now holds, so the outfits and the profile are
        // loaded again.
        Online.Await(User.FashionEntity.LoadAsync());
        Online.Await(User.AccountEntity.LoadProfileAsync());

        Assert.False(model.IsChanged(avatars));
        Assert.Equal([false, true], User.Account.PelorinThumb.Select(address => address.EndsWith("/new.png")));
    }

    [Fact]
    public void Flicks_lead_through_every_list_once_and_back_the_same_way()
    {
        List<(MainCategory Main, DetailCategory Detail)> way = [(WEARING, DetailCategory.None)];
        // 37 flicks make a full circle, so the way has 38 entries with WEARING at both ends.
        // Another list in the model would change this number.
        for (var i = 0; i < 37; i++) way.Add(model.GetNextCategory(way[^1].Main, way[^1].Detail, direction: -1));

        Assert.Equal(way[0], way[^1]);
        // The way passes every tab but the first and last values of the enum, in the enum's order,
        // since Distinct keeps the first sight of each.
        Assert.Equal(Enum.GetValues<MainCategory>()[1..^1], way.Select(list => list.Main).Distinct());
        Assert.All(way.Zip(way.Skip(1)), step => Assert.Equal(step.First, model.GetNextCategory(step.Second.Main, step.Second.Detail, 1)));
        Assert.Equal(-1, model.DetailCategoryChangeDirection(FACE, FACE, DetailCategory.Mouth, DetailCategory.Face));
    }

    [Fact]
    public void Editing_a_group_keeps_the_cells_in_place_and_saves_the_newest_member_first()
    {
        const CoordGroupCategory Group = CoordGroupCategory.CoordGroup_B;
        // The names follow the listed order, and the pattern demands exactly four outfits.
        if (SaveOutfits(4) is not [var c, var a, var d, var b]) throw new InvalidOperationException();
        // Group number 1 is CoordGroup_B. Its members are a and b, although c stands before a in
        // the list of all outfits.
        Answer(User.Fashion.SaveCoordinateGroupAsync(1, [a, b]));
        model.InitCoordSelectionData(Group);
        Assert.False(model.IsChangeSelect());

        model.UpdateCoordGroupData(c);
        model.UpdateCoordGroupData(d);
        Assert.True(model.IsChangeSelect());
        var cells = model.GetCoordItemForEdit();
        // The members a and b come first, then c and d; choosing an outfit doesn't move its cell.
        Assert.Equal([a, b, c, d], cells.Where(item => item.isSelected).Select(item => item.coordId));
        Assert.True(Answer(model.SaveCoordGroupList()));
        // Once saved, the outfit chosen last leads: d, then c, then the former members in their
        // old order.
        Assert.Equal([d, c, a, b], model.GetCoordItem(Group).Select(item => item.coordId));

        // A deleted outfit leaves its group, and saving the selection unchanged keeps the order of
        // the rest.
        Answer(model.DeleteCoordinateAsync(a));
        model.InitCoordSelectionData(Group);
        Assert.True(Answer(model.SaveCoordGroupList()));
        Assert.Equal([d, c, b], model.GetCoordItem(Group).Select(item => item.coordId));
        Assert.Equal("グループB", model.GetGroupName(Group));
    }

    [Fact]
    public void A_saved_outfit_fetches_its_hair_set_out_of_the_cloak()
    {
        avatars[1].Wearing.PutOn(ItemType.FrontHair, FrontHair);
        var saved = model.FindCoordinate(SaveOutfits(1)[0])!;
        Online.Await(User.OwnItem.UpdateItemCloak([HairSet, Hat], isInsideCloak: true));
        // The same pause as in Answer, so that the next change of the cloak isn't taken for a
        // second tap.
        Online.Phone.Run(0.3);
        // The outfit wears just the front part, but what lies in the cloak is the set, so the part
        // has to be traced to its set.
        Assert.True(model.IsInCloak(saved));

        model.RemoveCloakItemInCoord(saved);

        // The removal isn't awaited, so the phone runs until its effect shows. The hat isn't part
        // of the outfit and stays in the cloak.
        Assert.True(Online.Phone.Until(() => !model.IsInCloak(saved)));
        Assert.Equal(Hat, Assert.Single(User.OwnItem.CloakItems).Id);
    }
}
