/*
 * Tests the whole player model against the test server: the first load, later reloads, a reset,
 * care and purchases. InitializeLoadAsync fetches everything in a fixed order, and ReloadAsync
 * then asks only for what is missing, outdated or marked dirty. Online.Calls gives the names of
 * the requests since it was last read, so the comparisons depend on reading it after each step.
 * Where client and server both count, a reload shows whether they agree.
 */
namespace Client.Tests.User;

using System.Reflection;
using Client.Tests.Items;
using R3;
using Varnel.Ostrel;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Server.World;

public sealed class UserModelTests : PlayerTests
{
    /// <summary>
    /// The requests of a first load in their order. The last four may be refused without failing
    /// the login.
    /// </summary>
    const string FirstLoad =
        "GetMyInfo GetUserInfo GetPotEquipItemAndFashionCoordinate UserItemList GetUserBillingAmount GetUserGachaTicketInfo"
            + " InfoV2 GetEquipLockOnItemInfo GetPushSetting GetMemoriesPhotoSetting";

    [Fact]
    public void A_new_player_has_everything_after_the_first_load_and_then_only_what_changed_is_asked()
    {
        Online.Await(User.InitializeLoadAsync());

        Assert.Equal(FirstLoad, Online.Calls);
        Assert.Equal((1, 100, 200), (User.Account.Level, User.Account.Energy.Value, User.Account.MaxCount.Friend.CurrentValue));
        Assert.All(User.Account.PelorinThumb, address => Assert.StartsWith("http://", address));
        // One perfume and one bed are in use in a new player's room, and a currency is never
        // equipped.
        Assert.Equal([1, 1, 0], ((string[])[Perfume, Bed, ItemTable.Vozi]).Select(id => User.CalcEquipedCount(Master(id))));
        Assert.Equal(1, User.OwnItem.HavingCount(Bed));
        Assert.Equal(new(0, 300, 300, 0), User.Wallet.ChangedVoziInfo.CurrentValue);
        Assert.Equal(CareType.CareToilet, User.Care.CurrentStatus);
        Assert.Equal(21, User.NotificationSetting.PushTypeSetting.Count);

        Online.Await(User.ReloadAsync());
        Assert.Equal("AllList", Online.Calls);
        // With nothing changed since the last reload no request goes out at all.
        Online.Await(User.ReloadAsync());
        Assert.Equal("", Online.Calls);
        // The scene decides what is refreshed: in the shop the draw tickets are asked for again.
        Online.Scene = SceneType.Shop;
        Online.Await(User.ReloadAsync());
        Assert.Equal("GetUserGachaTicketInfo", Online.Calls);

        // What each product asks for is only what was refused, whatever the player has gained.
        User.WalletEntity.AddGachaTicket(1);
        Online.Await(User.Wallet.RetryTicketsAsync());
        Assert.Equal("", Online.Calls);

        static ClientItemMst Master(string id) => Items().ItemList.Single(item => item.Id == id);
    }

    [Fact]
    public void Nothing_is_left_of_a_player_after_a_reset()
    {
        Online.Await(User.InitializeLoadAsync());
        Online.Await(User.ReloadAsync());
        // Sets a value by hand, so that Reset has more to undo than the results of the two loads.
        User.Care.IsEnabledRecoveryEnergy = true;
        // A fresh model that was reset once is the yardstick. It gets the same network, stores and
        // tables, so references to them print alike in both.
        var untouched = new UserModel(Online.Network, Online.Master, () => Online.Scene, Online.Prefs, Online.TemporaryData);
        untouched.Reset();
        // Without a difference at this point the comparison after the reset would prove nothing.
        Assert.NotEqual(Facts(untouched), Facts(User));

        User.Reset();

        // Whatever is left names the part and the member that Reset forgot.
        Assert.Empty(Facts(User).Except(Facts(untouched)));

        // Collects public properties and non-public instance fields of the model's properties
        // whose names end in Entity. A new part with such a name is covered without a change here.
        static List<string> Facts(UserModel user) =>
        [
            .. from part in typeof(UserModel).GetProperties().Where(part => part.Name.EndsWith("Entity"))
               from fact in part.PropertyType.GetProperties()
               select $"{part.Name}.{fact.Name} = {Text(fact.GetValue(part.GetValue(user)))}",
            .. from part in typeof(UserModel).GetProperties().Where(part => part.Name.EndsWith("Entity"))
               from fact in part.PropertyType.GetFields(BindingFlags.Instance | BindingFlags.NonPublic)
               select $"{part.Name}.{fact.Name} = {Text(fact.GetValue(part.GetValue(user)))}",
        ];

        // Lists are joined item by item, with strings excepted because they are enumerable too.
        // Reactive values are unwrapped through CurrentValue, or only their type would be
        // compared.
        static string Text(object? value) => value switch
        {
            System.Collections.IEnumerable list and not string => string.Join(", ", list.Cast<object?>().Select(Text)),
            _ when value?.GetType().GetProperty("CurrentValue") is { } current => Text(current.GetValue(value)),
            _ => $"{value}",
        };
    }

    [Fact]
    public void A_lost_connection_ends_the_first_load_and_the_next_one_succeeds()
    {
        // Cuts the connection in the middle of the load, as soon as a line names UserItemList.
        Online.Answering = line =>
        {
            if (line.Contains("UserItemList")) Online.Cable.Cut();
        };
        var load = User.InitializeLoadAsync();

        Assert.Throws<GrpcClientException>(() => Online.Await(load));
        Online.Phone.Run(1);
        // Nothing after UserItemList is requested; the only further call is the error report.
        Assert.Equal("GetMyInfo GetUserInfo GetPotEquipItemAndFashionCoordinate UserItemList ClientErrorReport", Online.Calls);
        Assert.True(Assert.Single(Online.Popups).ReturnTitle);

        // Takes the hook away, or the second load would be cut at the same place.
        Online.Answering = _ => { };
        Online.Await(User.InitializeLoadAsync());
        Assert.Equal(1, User.OwnItem.HavingCount(Bed));
    }

    [Theory]
    [InlineData("InfoV2")]
    [InlineData("GetEquipLockOnItemInfo")]
    [InlineData("GetPushSetting")]
    [InlineData("GetMemoriesPhotoSetting")]
    public void What_a_login_can_do_without_is_asked_for_again(string call)
    {
        Online.Server.World.Mishaps.Plan(call, Mishap.Refused);
        Online.Await(User.InitializeLoadAsync());
        // The refusal doesn't stop the load: the remaining requests follow as usual.
        Assert.Equal(FirstLoad, Online.Calls);
        Online.Phone.Run(0.3);

        Online.Await(User.ReloadAsync());
        // The refused call is repeated ahead of AllList, and the other three aren't.
        Assert.Equal($"{call} AllList", Online.Calls);
    }

    [Fact]
    public void Care_brings_levels_and_money_as_the_server_counts_them()
    {
        Online.Await(User.InitializeLoadAsync());
        List<(int, int)> levels = [];
        List<long> zorido = [];
        List<CareType> needs = [];
        User.Account.LevelInfo.Subscribe(info => levels.Add((info.LevelInfo.Level, info.ExpInfo.TotalExp)));
        User.Wallet.TotalZorido.Subscribe(zorido.Add);
        User.Care.UpdateObservable.Subscribe(needs.Add);

        // The first need is CareToilet, so care with the bed gives null and leaves no entry in the
        // lists below.
        Assert.Null(Online.Await(User.Care.CareAsync(Bed)));
        Online.Phone.Run(0.3);
        Assert.Empty(Online.Await(User.Care.CareAsync(Toilet))!.List);
        Assert.Equal(0, User.Care.GetCurrentStatus().Progress, 0.01);
        // One second more than half an hour brings the next need, CareBath, once the clock is
        // updated.
        Online.PassTime(TimeSpan.FromSeconds(30 * 60 + 1));
        TimeUtility.Update();
        Assert.Single(Online.Await(User.Care.CareAsync(Bath))!.List);

        // The first entry is the state on subscribing. The first care brings 10 points at level 1,
        // and the second raises the level to 2, where the total reads 10 again.
        Assert.Equal([(1, 0), (1, 10), (2, 10)], levels);
        Assert.Equal([CareType.CareToilet, CareType.CareNone, CareType.CareBath, CareType.CareNone], needs);
        var (vozi, total) = (User.Wallet.ChangedVoziInfo.CurrentValue.TotalVozi, User.Wallet.TotalZorido.CurrentValue);
        // Both cares together bring 90 zorido and no vozi.
        Assert.Equal((300, zorido[0] + 90), (vozi, total));

        // The client added the money up by itself; a reload with unchanged sums shows that the
        // server counted the same.
        Online.Await(User.ReloadAsync());
        Assert.Equal((vozi, total), (User.Wallet.ChangedVoziInfo.CurrentValue.TotalVozi, User.Wallet.TotalZorido.CurrentValue));
        Assert.False(User.Wallet.CurrencyDirty);
    }

    [Fact]
    public void What_is_counted_elsewhere_goes_there_once_even_after_a_reset()
    {
        var uid = User.Account.Uid;
        User.Reset();
        // Reset also cleared the account, so the id kept above has to be put back before loading.
        User.AccountEntity.UpdateUserId(uid, 0, "", "");
        Online.Await(User.InitializeLoadAsync());
        // Taken before the purchase, so the property handed out earlier must itself show the new
        // count.
        var tickets = User.Wallet.EventTicket.GetCountProperty(ItemTable.EventTicket);

        User.OwnItem.UpsertVozi(ItemTable.Vozi, 100, 20);
        // Each reward goes to its own counter: event tickets, exclusive tickets, draw tickets, and
        // five more cloak spaces on top of 100.
        User.ApplyPurchaseReward(
            [new(ItemTable.EventTicket, 3), new(ItemTable.Exclusive, 2), new(ItemTable.GachaTicket, 1), new(ItemTable.CloakSpace, 5)]);

        // 300 + 100 + 20 makes 420, and the 20 also appear separately as the last value.
        Assert.Equal(new(0, 300, 420, 20), User.Wallet.ChangedVoziInfo.CurrentValue);
        Assert.Equal(
            (3, 2, 1),
            (tickets.CurrentValue, User.Wallet.ExclusiveTicket.GetCountProperty(ItemTable.Exclusive).CurrentValue,
                User.Wallet.LootTicket.Total.CurrentValue));
        Assert.Equal(105, User.Account.MaxCount.CloakItem.CurrentValue);

        Online.Phone.Run(0.3);
        Online.Log.Clear();
        Online.Await(User.ReloadAsync());
        Assert.Equal("GetUserBillingAmount GetUserMaxCountInfo AllList", Online.Calls);
        // The server never heard of this purchase, so the reload puts its own numbers back: 100
        // spaces and 300 vozi.
        Assert.Equal((100, 300), (User.Account.MaxCount.CloakItem.CurrentValue, User.Wallet.ChangedVoziInfo.CurrentValue.TotalVozi));
    }
}
