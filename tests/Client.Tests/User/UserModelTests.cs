namespace Client.Tests.User;

using Client.Tests.Items;
using Client.Tests.Net;
using Engine;
using R3;
using Varnel.Ostrel;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

public sealed class UserModelTests : IDisposable
{
    const string Bed = "1043-1-007-P", Perfume = "1033-1-009-CP";

    const string FirstLoad = "GetMyInfo GetUserInfo GetPotEquipItemAndFashionCoordinate UserItemList GetUserBillingAmount GetUserGachaTicketInfo"
        + " InfoV2 GetEquipLockOnItemInfo GetPushSetting GetMemoriesPhotoSetting";

    readonly Online online = new(Items());

    public UserModelTests()
    {
        online.Join();
        online.Await(online.Master.LoadAllAsync(true));
        online.Log.Clear();
    }

    UserModel User => online.User;

    public void Dispose() => online.Dispose();

    static ClientItemMstReply Items()
    {
        var items = ItemTable.All;
        items.ItemList.Add(new ClientItemMst { Id = Bed, Category = ItemCategory.Pot, Type = ItemType.Bed });
        items.ItemList.Add(new ClientItemMst { Id = Perfume, Category = ItemCategory.PelorinPerfume, Type = ItemType.Perfume });
        return items;
    }

    [Fact]
    public void A_new_player_has_everything_after_the_first_load_and_then_only_what_changed_is_asked()
    {
        online.Await(User.InitializeLoadAsync());

        Assert.Equal(FirstLoad, online.Calls);
        Assert.Equal((1, 100, 200), (User.Account.Level, User.Account.Energy.Value, User.Account.MaxCount.Friend.CurrentValue));
        Assert.All(User.Account.PelorinThumb, address => Assert.StartsWith("http://", address));
        Assert.Equal([1, 1, 2, 0], ((string[])[Perfume, Bed, "0-0-02-F", ItemTable.Vozi]).Select(id => User.CalcEquipedCount(Master(id))));
        Assert.Equal(1, User.OwnItem.HavingCount(Bed));
        Assert.Equal(new(0, 300, 300, 0), User.Wallet.ChangedVoziInfo.CurrentValue);
        Assert.NotEqual(CareType.CareNone, User.Care.CurrentStatus);
        Assert.Equal(21, User.NotificationSetting.PushTypeSetting.Count);

        online.Await(User.ReloadAsync());
        Assert.Equal("AllList", online.Calls);
        online.Await(User.ReloadAsync());
        Assert.Equal("", online.Calls);
        online.Scene = SceneType.Shop;
        online.Await(User.ReloadAsync());
        Assert.Equal("GetUserGachaTicketInfo", online.Calls);

        static ClientItemMst Master(string id) => Items().ItemList.FirstOrDefault(item => item.Id == id)
            ?? new ClientItemMst { Id = id, Category = ItemCategory.Fashion, Type = ItemType.FrontHair };
    }

    [Fact]
    public void A_lost_connection_ends_the_first_load_and_the_next_one_succeeds()
    {
        online.Answering = line =>
        {
            if (line.Contains("UserItemList")) online.Cable.Cut();
        };
        var load = User.InitializeLoadAsync();

        Assert.Throws<GrpcClientException>(() => online.Await(load));
        online.Phone.Run(1);
        Assert.Equal("GetMyInfo GetUserInfo GetPotEquipItemAndFashionCoordinate UserItemList ClientErrorReport", online.Calls);
        Assert.True(Assert.Single(online.Popups).ReturnTitle);

        online.Answering = _ => { };
        online.Await(User.InitializeLoadAsync());
        Assert.Equal(1, User.OwnItem.HavingCount(Bed));
    }
}
