/*
 * Checks how long uploaded pictures stay, both as files in the server's picture folder and as
 * addresses that can be fetched. An upload takes three steps in order: ask for an address, put the
 * bytes there over HTTP, then complete it with the hash that came with the address. The tests move
 * the clock by hand, and a call to World.Act must follow before expired pictures are removed.
 */
namespace Varnel.Ostrel.Server.Tests.Room;

using System.Net;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Upload.ImageUpload;
using Varnel.Ostrel.Server.Player;
using Varnel.Ostrel.Server.Room;

public sealed class PictureTests
{
    static readonly byte[] jpeg = [0xFF, 0xD8, 0xFF, 0xE0, 1, 2, 3];

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task What_is_uploaded_and_not_completed_is_limited_and_goes_also_after_a_restart(bool restarts)
    {
        await using var world = await TestWorld.StartAsync();
        var player = await world.JoinAsync();
        var upload = new ImageUpload.ImageUploadClient(player.Connection);
        using var http = new HttpClient();
        var places = new List<PresignedURLReply>();
        for (var i = 0; i < 15; i++)
        {
            places.Add(upload.GetPresignedURL(new()));
            await http.PutAsync(places[^1].PresignedUrl, new ByteArrayContent(jpeg));
        }

        var kept = upload.UploadComplete(new() { ValidateHash = places[^1].ValidateHash }).SavePath;
        // Fifteen files were put and ten remain, the completed one among them, as the check after
        // 59 minutes confirms.
        Assert.Equal(10, Files().Length);
        upload.GetPresignedURL(new());
        if (restarts) await world.RestartAsync();

        world.Time.Now += TimeSpan.FromMinutes(59);
        // The value read is not used; the call is made so that whatever is due by now runs.
        world.Server.World.Act(player.Id, call => call.Get<ProfileState>(call.Me));
        Assert.Contains(Path.GetFileName(kept), Files());
        // A file under a name the server didn't hand out must survive the cleaning.
        var copy = $"{Path.GetFileNameWithoutExtension(kept)} (copy).jpg";
        File.WriteAllBytes(Path.Combine(world.Server.World.Pictures.Folder, copy), jpeg);
        // 59 + 2 = 61 minutes have passed, so even the completed picture is gone, as nothing shows
        // it.
        world.Time.Now += TimeSpan.FromMinutes(2);
        world.Server.World.Act(player.Id, call => call.Get<ProfileState>(call.Me));
        Assert.Equal([copy], Files());

        string[] Files() => [.. Directory.GetFiles(world.Server.World.Pictures.Folder).Select(file => Path.GetFileName(file))];
    }

    [Fact]
    public async Task A_picture_lasts_as_long_as_something_shows_it()
    {
        await using var world = await TestWorld.StartAsync();
        var player = await world.JoinAsync();
        var upload = new ImageUpload.ImageUploadClient(player.Connection);
        using var http = new HttpClient();
        var (portrait, next, saved) = (await UploadAsync(), await UploadAsync(), await UploadAsync());
        var book = new Coordination.CoordinationClient(player.Connection);

        Dress(portrait);
        // Cloned so that the request holds its own copy and not the stored outfit.
        var outfit = world.Server.World.Act(player.Id, call => call.Get<Outfits>(call.Me).First.Clone());
        book.SaveCoordination(new() { Coordinate = outfit, CoordThumbUrl = saved });
        Dress(next);
        Dress("");
        // A picture that was replaced is still served at first and goes only with time.
        Assert.Equal([true, true, true], await AreServedAsync());

        world.Time.Now += TimeSpan.FromHours(2);
        Assert.Equal([false, true, true], await AreServedAsync());

        // The sign-in returns a new player, so the client for the book is built again on its
        // connection.
        player = await world.SignInAsync(world.Server.World.Act(player.Id, call => call.Get<AccountState>(call.Me).Uid));
        book = new(player.Connection);
        book.DeleteCoordination(new() { CoordId = book.GetCoordinationList(new()).CoordInfos[0].CoordId });
        world.Time.Now += TimeSpan.FromHours(2);
        // Deleting the saved outfit releases only its own picture; the one still worn stays.
        Assert.Equal([false, true, false], await AreServedAsync());

        async Task<string> UploadAsync()
        {
            var place = upload.GetPresignedURL(new());
            await http.PutAsync(place.PresignedUrl, new ByteArrayContent(jpeg));
            return upload.UploadComplete(new() { ValidateHash = place.ValidateHash }).SavePath;
        }

        // Sends both outfits back as they are, so only the picture changes.
        void Dress(string picture) => world.Server.World.Act(player.Id, call =>
        {
            var worn = call.Get<Outfits>(call.Me);
            Equipment.Dress(call, new() { Coordinate1 = worn.First.Clone(), Coordinate2 = worn.Second.Clone(), PelorinThumbUrl1 = picture });
        });

        async Task<List<bool>> AreServedAsync()
        {
            // What is due runs with the next call.
            world.Server.World.Act(player.Id, _ => true);
            // The answers keep the order portrait, next, saved, and any status but OK counts as
            // gone.
            var served = new List<bool>();
            foreach (var address in new[] { portrait, next, saved }) served.Add((await http.GetAsync(address)).StatusCode == HttpStatusCode.OK);
            return served;
        }
    }
}
