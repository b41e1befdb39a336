/*
 * Exercises the player's room against the test server: its layout, the care needs that depend on
 * it and the book of saved rooms. The constructor runs the first load, so a test begins with the
 * 13 items of a new player's layout. Requests are built from the current layout by Room and
 * awaited through Online.Await, while Online.Phone.Run lets time pass.
 */
namespace Client.Tests.User;

using R3;
using Varnel.Ostrel;
using Varnel.Ostrel.Proto;

public sealed class RoomTests : PlayerTests
{
    public RoomTests() => Online.Await(User.InitializeLoadAsync());

    PotEquipItemInfo Room(Func<PotEquipItem, bool> stays) => new() { EquipItems = { User.Pot.GetLayouts().Where(stays) } };

    [Fact]
    public void A_saved_room_is_shown_and_its_needs_with_it()
    {
        var smaller = Room(item => item.ItemId != Bath);
        // With true only the shown layout shrinks to 12; the origin keeps 13 and Bath still counts
        // as equipped. The later save with false changes the origin too.
        Online.Await(User.Pot.UpdateLayoutObservable(smaller, true).LastAsync());
        Assert.Equal((12, 13, true), (User.Pot.GetLayouts().Count, User.Pot.GetOriginLayouts().Count, User.Pot.IsEquip(Bath)));

        List<CareType> needs = [];
        // Puts the need back to CareNone before subscribing, so that CareToilet in the list comes
        // from the save.
        User.CareEntity.Reset();
        User.Care.UpdateObservable.Subscribe(needs.Add);
        Online.Await(User.Pot.UpdateLayoutObservable(smaller, false).LastAsync());
        Assert.Equal((12, false), (User.Pot.GetOriginLayouts().Count, User.Pot.IsEquip(Bath)));
        Assert.Equal([CareType.CareNone, CareType.CareToilet], needs);

        Online.Phone.Run(0.3);
        // A room without its tree is refused, and the tree must still be equipped afterwards.
        Assert.Throws<GrpcClientException>(
            () => Online.Await(User.Pot.UpdateLayoutObservable(Room(item => item.ItemId != Tree), false).LastAsync()));
        Assert.True(User.Pot.IsEquip(Tree));
    }

    [Fact]
    public void A_need_comes_by_itself_even_if_the_clock_is_set_back_meanwhile()
    {
        var now = TimeUtility.GetCurrentUnixTimestampMillis();
        var need = CareType.CareNone;
        User.CareEntity.UpdateStatus(new([CareType.CareBath], nextStep: 0, nextTime: now + 5000, coolingTime: 5000));
        User.Care.UpdateObservable.Subscribe(due => need = due);

        // The need is due at now + 5000. Set back by 3000, the clock reads now + 4000 after 7
        // seconds and now + 7000 after 10.
        TimeUtility.UpdateServerTime(now - 3000);
        Online.Phone.Run(7);
        TimeUtility.Update();
        Assert.Equal(CareType.CareNone, need);

        Online.Phone.Run(3);
        TimeUtility.Update();
        Assert.Equal(CareType.CareBath, need);
    }

    [Fact]
    public void The_book_of_rooms_holds_as_many_as_allowed()
    {
        var room = User.Pot;
        GrpcClientException? refusal = null;
        Online.Await(room.LoadCoordListAsync(false));
        // Runs one round past the limit: the last save must return false and hand its error to the
        // callback, without a popup.
        for (var i = 0; i <= room.CoordSaveLimit; i++)
        {
            Online.Phone.Run(0.3);
            Assert.Equal(i < room.CoordSaveLimit, Online.Await(room.SaveCoordinateAsync(room.GetLayouts(), "", error => refusal = error)));
        }
        Assert.Equal(("PotCodeBookOverMax", room.CoordSaveLimit), (refusal?.StatusMessage, room.CoordSaveCount.CurrentValue));
        Assert.Empty(Online.Popups);

        var last = room.CoordSaveList[0].CoordId;
        Assert.True(Online.Await(room.DeleteCoordinateAsync(last)));
        Assert.Equal(room.CoordSaveLimit - 1, room.CoordSaveCount.CurrentValue);
        Assert.DoesNotContain(room.CoordSaveList, saved => saved.CoordId == last);
    }
}
