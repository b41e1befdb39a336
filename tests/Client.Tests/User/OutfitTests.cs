/*
 * Tests what the two avatars wear and the book of saved outfits. Outfits are changed on clones of
 * User.Fashion.Coordinates and sent as a request; the server checks them against what the player
 * owns, and the client takes over the result or stays as it was. Happen hands out items on the
 * server beforehand where a test needs them.
 */
namespace Client.Tests.User;

using Client.Tests.Items;
using Google.Protobuf.Collections;
using R3;
using Varnel.Ostrel;
using Varnel.Ostrel.Outfit;
using Varnel.Ostrel.Proto;

public sealed class OutfitTests : PlayerTests
{
    public OutfitTests() => Online.Await(User.InitializeLoadAsync());

    static WearingItem Worn(string id) => new() { Id = id };

    static string Ids(RepeatedField<WearingItem> items) => string.Join(' ', items.Select(item => item.Id));

    [Fact]
    public void Saved_outfits_have_their_items_in_the_right_places()
    {
        Happen(call => call.Give(call.Me, [new() { ItemId = ItemTable.Hat, Qty = 1 }], Varnel.Ostrel.Server.World.Source.Other));
        // Clones keep the edits below out of the client's own state, so what is read afterwards
        // can only come from the save.
        var request = new CoordinateParameter
        {
            Coordinate1 = User.Fashion.Coordinates[0].Clone(),
            Coordinate2 = User.Fashion.Coordinates[1].Clone(),
        };
        request.Coordinate1.PerfumeId = "";
        // The hat is put in two wrong places on purpose. The save moves it to Accessories, where
        // it appears once, and the empty perfume becomes the default one.
        request.Coordinate1.Wearing.HairAccessories.Add(Worn(ItemTable.Hat));
        request.Coordinate1.Wearing.Inners.Add(Worn(ItemTable.Hat));

        Online.Await(User.Fashion.UpdateCoordinateRequestAsync(request, false).LastAsync());

        var worn = User.Fashion.Coordinates[0];
        Assert.Equal((ItemTable.Hat, "", "", UserFashionModel.DefaultPerfumeId1),
            (Ids(worn.Wearing.Accessories), Ids(worn.Wearing.HairAccessories), Ids(worn.Wearing.Inners), worn.PerfumeId));
        Assert.Equal("", Ids(User.Fashion.GetCoordinatesExcludeType(ItemType.AccessoryHead)[0].Wearing.Accessories));
        // Resetting and loading again shows that the server holds the same outfit, not just the
        // client.
        User.FashionEntity.Reset();
        Online.Phone.Run(0.3);
        Online.Await(User.FashionEntity.LoadAsync());
        Assert.Equal(worn, User.Fashion.Coordinates[0]);
    }

    [Fact]
    public void A_hair_set_counts_by_the_part_that_most_avatars_wear()
    {
        var set = Items().ItemList.Single(item => item.Id == ItemTable.HairSet);
        var (first, second) = (User.Fashion.Coordinates[0].Wearing, User.Fashion.Coordinates[1].Wearing);
        first.FrontHair.Id = ItemTable.FrontHair;
        second.BackHair.Id = ItemTable.BackHair;
        // Front hair is worn once and back hair once, which counts as 1. With front hair on both
        // avatars the parts stand at 2 and 1, and the larger counts, not their sum.
        Assert.Equal(1, User.CalcEquipedCount(set));
        second.FrontHair.Id = ItemTable.FrontHair;
        Assert.Equal(2, User.CalcEquipedCount(set));
    }

    [Theory]
    [InlineData(1, false)]
    [InlineData(2, true)]
    public void Both_avatars_wear_an_item_only_with_a_copy_each(int copies, bool isWorn)
    {
        Happen(call => call.Give(call.Me, [new() { ItemId = ItemTable.Shirt, Qty = copies }], Varnel.Ostrel.Server.World.Source.Other));
        var (first, second) = (User.Fashion.Coordinates[0].Clone(), User.Fashion.Coordinates[1].Clone());
        // Both avatars get the same shirt in one request, so a single copy isn't enough and the
        // whole save is refused.
        first.Wearing.Tops.Id = second.Wearing.Tops.Id = ItemTable.Shirt;

        var saving = User.Fashion.UpdateCoordinateRequestAsync(new() { Coordinate1 = first, Coordinate2 = second }, debug: false);
        // The failure is recorded, not thrown, so that one comparison covers both cases: no
        // failure must go with the shirt being worn.
        var failure = Record.Exception(() => Online.Await(saving.LastAsync()));

        Assert.Equal((isWorn, isWorn), (failure is null, User.Fashion.Coordinates[1].Wearing.Tops.Id == ItemTable.Shirt));
    }

    [Fact]
    public void What_the_player_doesnt_have_isnt_worn()
    {
        var request = new CoordinateParameter
        {
            Coordinate1 = User.Fashion.Coordinates[0].Clone(),
            Coordinate2 = User.Fashion.Coordinates[1].Clone(),
        };
        request.Coordinate1.Wearing.Tops.Id = ItemTable.Shirt;

        var refused =
            Assert.Throws<GrpcClientException>(() => Online.Await(User.Fashion.UpdateCoordinateRequestAsync(request, false).LastAsync()));

        // The refusal reaches the player as exactly one popup with the same message, and the
        // avatar's top stays empty.
        Assert.Equal(refused.Message, Assert.Single(Online.Popups).Message);
        Assert.Equal("", User.Fashion.Coordinates[0].Wearing.Tops.Id);
    }

    [Fact]
    public void Both_avatars_outfits_are_saved_in_the_book_even_if_equal()
    {
        var book = User.Fashion;
        Online.Await(book.LoadCoordListAsync(false));
        var outfit = book.Coordinates[0];
        // Both entries are the same outfit, and still two slots are taken.
        Assert.Equal(2, Online.Await(book.SaveBivarCoordinateAsync([(outfit, ""), (outfit, "")], true))?.CurrCoordSlotCount);
        string[] ids = [.. book.CoordSaveList.Select(saved => saved.CoordId)];
        Assert.True(Online.Await(book.SaveCoordinateGroupAsync(1, ids)));
        Assert.True(Online.Await(book.SaveCoordinateGroupNameAsync(1, "春")));
        // Group 1 now has its name and both outfits, and the list holds five groups in all.
        Assert.Equal(("春", 2, 5), (book.CoordGroupList[1].Name, book.CoordGroupList[1].CoordIdList.Count, book.CoordGroupList.Count));

        Assert.True(Online.Await(book.DeleteCoordinateAsync(ids[0])));
        // Deleting one outfit leaves the other in the list and brings the watched count down to 1.
        Assert.Equal((ids[1], 1), (Assert.Single(book.CoordSaveList).CoordId, book.CoordSaveCount.CurrentValue));
        // A group 7 is refused with false, not with an exception; the ids passed still include the
        // deleted outfit.
        Assert.False(Online.Await(book.SaveCoordinateGroupAsync(7, ids)));
    }
}
