/*
 * Follows a client from the title into the first room, calling one service after another as it
 * would. The tests check that the replies hold what the client takes for granted, that pictures
 * can be fetched over plain HTTP, that master tables are sent only when they are missing, and that
 * an upload belongs to its owner. Each test starts a world of its own and joins it with a new
 * player. Protobuf shapes the checks: an unset message is null, while an unset string is empty.
 */
namespace Varnel.Ostrel.Server.Tests.Player;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.ActiveMenu;
using Varnel.Ostrel.Proto.Billing;
using Varnel.Ostrel.Proto.Gacha;
using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Proto.Tutorial;

public sealed class RoadTests
{
    /// <summary>What the client reads without asking whether it is there, on its way from the title into the room.</summary>
    [Fact]
    public async Task A_new_player_finds_everything_that_the_first_room_needs()
    {
        await using var world = await TestWorld.StartAsync(options => options with { NewPlayer = NewPlayer.Room });
        var player = await world.JoinAsync();
        var connection = player.Connection;

        var profile = await new Profile.ProfileClient(connection).GetMyInfoAsync(new Empty());
        Assert.Equal(2, profile.UserInfo.AvorinInfos.Count);
        // Thumbnails must be complete addresses on this server, because the client fetches them as
        // they stand.
        Assert.All(profile.UserInfo.AvorinInfos, avatar => Assert.StartsWith(world.Server.WebAddress, avatar.ThumbUrl));

        var user = await new User.UserClient(connection).GetUserInfoAsync(new Empty());
        Assert.True(user.LevelInfo.NeedExp > 0 && user.Energy > 0 && user.UserMaxCount.FriendMax > 0);

        var room = await new PotCoordination.PotCoordinationClient(connection).GetPotEquipItemAndFashionCoordinateAsync(new Empty());
        // Counts places rather than items, so two items in one position don't make up for an empty
        // one.
        Assert.Equal(13, room.Pot.EquipItems.Select(item => item.Position).Distinct().Count());
        // These parts are messages, which stay null unless the server sets them, even when there
        // is nothing to say in them.
        Assert.All([room.Fashion.Coordinate1, room.Fashion.Coordinate2], outfit =>
        {
            Assert.NotNull(outfit.Wearing.Shoes);
            Assert.NotNull(outfit.FaceAdjust.Cheek);
            Assert.NotNull(outfit.ExpandColor);
        });

        var categories = new[] { ItemCategory.Fashion, ItemCategory.Pot, ItemCategory.Badge };
        var items = await new UserItemEntity.UserItemEntityClient(connection).UserItemListAsync(
            new UserItemListRequest { SearchList = { categories.Select(category => new UserItemSearch { Category = category }) } });
        // The lists must come back in the order in which the categories were asked for, and a
        // category may not be left out.
        Assert.Equal(categories, items.List.Select(list => list.Category));

        var money = await new Billing.BillingClient(connection).GetUserBillingAmountAsync(new CoinSelectRequest());
        Assert.True(money.VoziAmount.FreeAmount > 0 && money.ZoridoAmount is not null);
        Assert.NotNull((await new Gacha.GachaClient(connection).GetUserGachaTicketInfoAsync(new Empty())).BreachTicketInfo);
        Assert.Equal(3, (await new Care.CareClient(connection).InfoV2Async(new Empty())).CareList.Count);
        Assert.True((await new Tutorial.TutorialClient(connection).GetTutorialFlagAsync(new Empty())).FlagMap["FirstTutorialMyPot"]);
        Assert.NotEqual("", (await new Tree.TreeClient(connection).GetTreeInfoV2Async(new Empty())).TreeInfo.ItemId);
        Assert.NotNull((await new Home.HomeClient(connection).GetMyHomeInfoAsync(new Empty())).Notice);
        Assert.NotEmpty((await new ActiveMenu.ActiveMenuClient(connection).ListAsync(new ClientVersionRequest())).ActiveMenuList);
    }

    [Fact]
    public async Task New_avatars_are_dressed_and_have_their_pictures()
    {
        await using var world = await TestWorld.StartAsync(TestWorld.Built);
        var player = await world.JoinAsync();
        var profile = await new Profile.ProfileClient(player.Connection).GetMyInfoAsync(new Empty());
        var room = await new PotCoordination.PotCoordinationClient(player.Connection).GetPotEquipItemAndFashionCoordinateAsync(new Empty());
        var banners = await new ActiveMenu.ActiveMenuClient(player.Connection).ListAsync(new ClientVersionRequest());
        using var http = new HttpClient();

        Assert.All([room.Fashion.Coordinate1, room.Fashion.Coordinate2], outfit =>
        {
            var worn = outfit.Wearing;
            // An id that isn't set reads as an empty string, so a single one among these means
            // that an avatar lacks that part.
            Assert.DoesNotContain(
                "", new[]
                {
                    worn.Shape.Id,
                    worn.Eye.Id,
                    worn.Eyebrow.Id,
                    worn.Nose.Id,
                    worn.Mouth.Id,
                    worn.FrontHair.Id,
                    worn.BackHair.Id,
                    worn.Shoes.Id,
                    outfit.PerfumeId,
                });
            // A one-piece or a top is enough: the joined ids are empty only if both are missing.
            Assert.NotEqual("", worn.Onepiece.Id + worn.Tops.Id);
        });
        foreach (var address in profile.UserInfo.AvorinInfos.Select(avatar => avatar.ThumbUrl)
            .Concat(banners.ActiveMenuList.Select(banner => banner.ThumbUrl)))
            Assert.Equal("image/png", (await http.GetAsync(address)).Content.Headers.ContentType?.MediaType);
    }

    [Fact]
    public async Task Only_master_tables_that_the_client_lacks_are_sent()
    {
        await using var world = await TestWorld.StartAsync();
        var player = await world.JoinAsync();
        var master = new MasterBundle.MasterBundleClient(player.Connection);

        // The call is kept instead of awaited at once, because the headers can be read only from
        // the call and the tables only from its response.
        var first = master.GetMasterAsync(new MasterRequest());
        var checksum = (await first.ResponseHeadersAsync).GetValue("q7-master-checksum");
        var all = (await first).List;
        // Claims to know every table but the first, so exactly that one must be sent.
        var known = all.Skip(1).Select(table => new CheckSumData { Name = table.Name, Checksum = table.Checksum });
        var missing = Assert.Single((await master.GetMasterAsync(new MasterRequest { ChecksumList = { known } })).List);

        // A header reading "True" or "False" would be a flag and not a checksum, so it fails as an
        // empty one does.
        Assert.False(string.IsNullOrEmpty(checksum) || bool.TryParse(checksum, out _));
        Assert.Equal(11, all.Count);
        // Unpack throws if the message is of another type, so this also relies on the item table
        // being first in the list.
        Assert.Contains(missing.Data.Unpack<ClientItemMstReply>().ItemList, item => item.Id == TestContent.Hat);
        Assert.True(
            all.Single(table => table.Name == "ClientSettingMstReplyV2").Data.Unpack<ClientSettingMstReplyV2>().EnergySetting.Max > 0);
    }

    [Fact]
    public async Task An_uploaded_picture_is_served_and_only_its_owner_can_use_it()
    {
        await using var world = await TestWorld.StartAsync();
        var (player, other) = (await world.JoinAsync(), await world.JoinAsync());
        var upload = new Proto.Upload.ImageUpload.ImageUpload.ImageUploadClient(player.Connection);
        using var http = new HttpClient();
        byte[] picture = [0xFF, 0xD8, 0xFF, 0xE0, 1, 2, 3];

        var place = await upload.GetPresignedURLAsync(new());
        // Completing before the picture has arrived is refused, but the hash stays valid: the same
        // one succeeds after the PUT.
        await Assert.ThrowsAsync<RpcException>(async () => await upload.UploadCompleteAsync(new() { ValidateHash = place.ValidateHash }));
        await http.PutAsync(place.PresignedUrl, new ByteArrayContent(picture));
        var path = (await upload.UploadCompleteAsync(new() { ValidateHash = place.ValidateHash })).SavePath;

        Assert.Equal(picture, await http.GetByteArrayAsync(path));
        // OwnPicture takes the full address and returns the end of it, which no longer depends on
        // where the server is reached.
        Assert.EndsWith(world.Server.World.Act(player.Id, call => call.OwnPicture(path)), path);
        // Inside the world a refusal arrives as this exception; only callers over gRPC see an
        // RpcException.
        Assert.Throws<Varnel.Ostrel.Server.World.Refusal>(() => world.Server.World.Act(other.Id, call => call.OwnPicture(path)));
    }
}
