/*
 * Tests the daily photo stories and the albums into which they are saved, along with the pictures
 * behind them. Each test gets its own world and one main player, me; Act works in that world as
 * this player, while Photos and Album go through gRPC. Saving a story takes an upload first:
 * UploadAsync puts a real picture on the server and returns the request that Photos.Save needs.
 * Tests that need photos but no pictures add them directly with Fill or Albums.Add. PassAsync
 * moves the clock and signs me in anew.
 */
namespace Varnel.Ostrel.Server.Tests.Memories;

using System.Net;
using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Proto.Memories;
using Varnel.Ostrel.Proto.Upload.ImageUpload;
using Varnel.Ostrel.Server.Market;
using Varnel.Ostrel.Server.Memories;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.Player;
using Varnel.Ostrel.Server.Room;
using Varnel.Ostrel.Server.Tutorial;
using Varnel.Ostrel.Server.World;

public sealed class AlbumTests : IAsyncLifetime
{
    static readonly HttpClient http = new();

    /// <summary>
    /// Set by InitializeAsync, which xUnit awaits before each test, so the tests never see the
    /// null.
    /// </summary>
    TestWorld test = null!;
    TestPlayer me = null!;

    /// <summary>
    /// Made at each use, because PassAsync replaces me and with it the connection.
    /// </summary>
    Photo.PhotoClient Photos => new(me.Connection);
    Album.AlbumClient Album => new(me.Connection);

    public async Task InitializeAsync()
    {
        test = await TestWorld.StartAsync(TestWorld.Built);
        me = await JoinAsync();
    }

    public async Task DisposeAsync() => await test.DisposeAsync();

    [Theory]
    [InlineData(0, "mushroom")]
    [InlineData(3, "mushroom.rain-frog")]
    public void A_characters_photo_lists_the_clothes_on_it_whatever_they_wear_today(int photo, string look)
    {
        var worn = Act(call =>
        {
            var poster = call.As(Neighbours.Named(call, "kinoko"));
            return AlbumSeeds.Post(poster, photo, call.Now, new(1)).Outfits[0].WornIds().Order();
        });
        // Both sides are sorted, since the clothes have to match but not their order.
        Assert.Equal(Act(call => call.Content.Look(look).WornIds().Order()), worn);
    }

    [Fact]
    public async Task A_month_of_stories_fits_its_poses_and_never_reuses_an_id()
    {
        // Kept over the whole test, so that an id may not return even after the clock was set
        // back.
        var ids = new HashSet<string>();
        var comments = new Dictionary<string, string>();
        for (var day = 0; day < 30; day++)
        {
            var stories = Photos.Stories(new()).List;
            Assert.Equal(4, stories.Count);
            Assert.All(stories, story =>
            {
                var type = Act(call => Stories.PoseBook(call).Poses.Single(pose => pose.Info.Id == story.PauseId).Info.PauseType);
                var isForFour = type is MemoriesPauseType.Unique4 or MemoriesPauseType.Random4;
                Assert.Equal(isForFour ? 4 : 2, story.DisplayInfo.CoordinateList.Count);
                Assert.Equal(isForFour, story.CompanionUserInfo != null);
                Assert.True(story.IsNew);
                Assert.True(ids.Add(story.MemoriesStoryId));
                // A pose that returns must come with other words than the last time. On its first
                // appearance the lookup gives null, which no comment equals.
                Assert.NotEqual(story.Comment, comments.GetValueOrDefault(story.PauseId));
                comments[story.PauseId] = story.Comment;
            });
            // The first fetch of the day has marked the stories as seen.
            Assert.DoesNotContain(Photos.Stories(new()).List, story => story.IsNew);
            await PassAsync(TimeSpan.FromDays(1));
        }

        // The clock is set back again and again.
        for (var time = 0; time < 10; time++)
        {
            // Ten steps of two days lead back over dates that have already had their stories.
            await PassAsync(TimeSpan.FromDays(-2));
            // Add returns true only for an id not yet in the set, so a count of four means that
            // all are new.
            Assert.Equal(4, Photos.Stories(new()).List.Count(story => ids.Add(story.MemoriesStoryId)));
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task Watering_a_tree_photographs_its_owner_only_if_they_allow_it(bool allows)
    {
        var host = await JoinAsync();
        // The two players are not friends, so this is the setting that decides.
        Act(call => call.Edit<PhotoSettings>(host.Id).Info.SettingTypeMap[MemoriesPhotoSettingType.NotFriend.WireName()] = allows);

        Act(call => Trees.Water(call, host.Id, ActionFrom.RandomVisit));

        Assert.Equal(allows, Photos.Stories(new()).List.Any(story => story.PauseId == "water-guest"));
        // The host's own picture does not depend on the setting, which only governs the photo
        // taken by the guest.
        Assert.Contains(new Photo.PhotoClient(host.Connection).Stories(new()).List, story => story.PauseId == "watered");
    }

    [Fact]
    public async Task Another_pose_greets_the_player_each_week_though_a_neighbour_has_always_just_watered()
    {
        var neighbour = await JoinAsync();
        var greetings = new List<string>();
        for (var week = 0; week < 5; week++)
        {
            await PassAsync(TimeSpan.FromDays(7));
            // Puts a fresh watering story before each pickup, so that "watered" is on offer each
            // week and still may be chosen only once in the five.
            test.Server.World.Act(neighbour.Id, call => Stories.OfWatering(call, me.Id));
            greetings.Add(Photos.Pickup(new()).PickupPhoto.PauseId);
        }

        Assert.Equal("watered", greetings[0]);
        Assert.Distinct(greetings);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task The_stall_is_photographed_only_while_it_has_goods(bool isSold)
    {
        // The listing is written straight into the stall, so the market's own rules play no part.
        // A stall with nothing but a sold item counts as empty.
        test.Server.World.Act(me.Id, call => call.Edit<Stall>(me.Id).Listings.Add(new() { ItemId = "1004-1-001-F", Price = 40, IsSold = isSold }));
        var poses = new HashSet<string>();
        // The stall need not appear on a given day, so the poses of ten days are gathered before
        // judging.
        for (var day = 0; day < 10; day++)
        {
            await PassAsync(TimeSpan.FromDays(1));
            poses.UnionWith(Photos.Stories(new()).List.Select(story => story.PauseId));
        }

        Assert.Equal(!isSold, poses.Contains("stall"));
    }

    [Fact]
    public async Task A_story_is_saved_once_with_a_small_copy_again_if_that_was_deleted_and_not_after_its_day()
    {
        var stories = Photos.Stories(new()).List;
        var request = await UploadAsync(stories[0]);

        Photos.Save(request);
        request.Comment = "書きなおしたよ";
        // Saving the same story again changes the comment of the photo already there; it adds no
        // second photo and does not count for the quest again.
        Photos.Save(request);

        var saved = Assert.Single(Own());
        Assert.Equal(request.Comment, Album.GetPhoto(new() { PhotoId = saved.PhotoId }).Comment);
        Assert.Equal(1, Act(call => call.Get<TaskCounts>(call.Me).Ever(QuestTask.SpPhotoAlbum)));
        // The lower bound rules out an empty or broken thumbnail, the upper one a mere copy of the
        // full picture.
        Assert.InRange((await http.GetByteArrayAsync(saved.ThumbUrl)).Length, 1000,
            (await http.GetByteArrayAsync(request.ImageUrl)).Length / 2);

        Album.Delete(new() { PhotoIdList = { saved.PhotoId } });
        Assert.False(Photos.Stories(new()).List[0].IsUploaded);
        // Saved with a new upload, since the first picture belonged to the deleted photo.
        Photos.Save(await UploadAsync(stories[0]));
        Assert.True(Photos.Stories(new()).List[0].IsUploaded);
        Assert.Single(Own());

        // Uploaded in time, so that only the saving is late. The clock then stops exactly at
        // ExpireDate, which is already too late.
        var late = await UploadAsync(stories[1]);
        await PassAsync(DateTimeOffset.FromUnixTimeMilliseconds(stories[1].ExpireDate) - test.Time.Now);
        Assert.Contains("もう保存できません", Assert.Throws<RpcException>(() => Photos.Save(late)).Status.Detail);
    }

    /// <param name="days">So far ahead the clock was while the album filled.</param>
    [Theory]
    [InlineData(0)]
    [InlineData(400)]
    public async Task A_full_album_loses_its_oldest_unlocked_photo_and_never_a_locked_one(int days)
    {
        await PassAsync(TimeSpan.FromDays(days));
        // One short of the limit; the photo added after the clock is back fills the album.
        var ids = Fill(Act(call => call.Rules.Limits.AlbumPhotoMax - 1));
        await PassAsync(TimeSpan.FromDays(-days));
        // With 400 days this photo has an earlier date than the others and yet must count as the
        // newest, so the order follows the adding and not the date.
        ids.InsertRange(0, Fill(1));
        var stories = Photos.Stories(new()).List;
        Album.Lock(new() { PhotoId = ids[^1] });

        Photos.Save(await UploadAsync(stories[0]));

        // The oldest, ids[^1], is locked, so the one before it makes room.
        Assert.Equal([ids[^2]], ids.Except(Own().Select(photo => photo.PhotoId)));
        // The story just saved stands first and moves ids[0] to second place.
        Assert.Equal(ids[0], Own()[1].PhotoId);
        Assert.Equal(ids[2], Own(after: ids[1])[0].PhotoId);
        // One locked photo spoils the whole request: the count below shows that ids[0] was not
        // deleted either.
        Assert.Throws<RpcException>(() => Album.Delete(new() { PhotoIdList = { ids[0], ids[^1] } }));
        Assert.Equal(ids.Count, Own().Count);

        // This locks ids[^1] a second time, and it must stay locked, or the next photo could take
        // its place.
        foreach (var photo in Own()) Album.Lock(new() { PhotoId = photo.PhotoId });
        // Uploaded outside the assertion, so that a failing upload is not taken for the refusal.
        var request = await UploadAsync(stories[1]);
        Assert.Throws<RpcException>(() => Photos.Save(request));
    }

    [Theory]
    [InlineData(false, HttpStatusCode.NotFound)]
    [InlineData(true, HttpStatusCode.OK)]
    public async Task A_deleted_photo_takes_its_picture_along_unless_somebody_keeps_it(bool isKept, HttpStatusCode expected)
    {
        var request = await UploadAsync(Photos.Stories(new()).List[0]);
        Photos.Save(request);
        var keeper = await JoinAsync();
        // The keeper's photo points to the same picture, which must then outlive the first photo.
        if (isKept) Act(call => Albums.Add(call.As(keeper.Id), call.Now, call.OwnPicture(request.ImageUrl), outfits: [], companion: 0));

        Album.Delete(new() { PhotoIdList = { Own()[0].PhotoId } });
        // The picture is only looked for an hour later; the test leaves open whether it goes at
        // once.
        await PassAsync(TimeSpan.FromHours(1));

        Assert.Equal(expected, (await http.GetAsync(request.ImageUrl)).StatusCode);
    }

    [Fact]
    public void A_neighbour_keeps_only_the_latest_photos_with_a_player()
    {
        var saved = Act(call =>
        {
            var friend = call.As(Neighbours.Named(call, "komugi"));
            Coordinate[] outfits = [new(), new(), new(), new()];
            var photos = Enumerable.Range(0, 12).Select(_ => Albums.Add(call, call.Now, "pictures/a.jpg", outfits, friend.Me)).ToList();
            // Lets the friend react to each photo directly instead of waiting for it to happen.
            // The friend's album then keeps ten of the twelve, while the player's own keeps them
            // all.
            foreach (var photo in photos) new NeighbourReacts { PhotoId = photo.Id }.Run(friend);
            return (Own: Albums.Of(call, call.Me).Count, Theirs: Albums.Of(friend, friend.Me).Count(kept => kept.Companion == call.Me));
        });

        Assert.Equal((12, 10), saved);
    }

    [Fact]
    public async Task An_upload_stays_only_if_its_photo_was_saved()
    {
        var stories = Photos.Stories(new()).List;
        var saved = await UploadAsync(stories[0]);
        var refused = await UploadAsync(stories[1]);
        // An unknown story makes the saving fail after a good upload, which leaves a picture that
        // no photo uses.
        refused.MemoriesStoryId = "gone";
        Photos.Save(saved);
        Assert.Throws<RpcException>(() => Photos.Save(refused));

        await PassAsync(TimeSpan.FromHours(2));

        Assert.Equal(HttpStatusCode.OK, (await http.GetAsync(saved.ImageUrl)).StatusCode);
        Assert.Equal(HttpStatusCode.NotFound, (await http.GetAsync(refused.ImageUrl)).StatusCode);
    }

    [Fact]
    public async Task An_album_hides_its_photos_with_a_blocked_companion()
    {
        var (poster, companion) = (await JoinAsync(), await JoinAsync());
        Act(call => Albums.Add(call.As(poster.Id), call.Now, "pictures/a.jpg", outfits: [], companion.Id));
        var theirs = new AlbumParam { MycodeRequest = new() { Mycode = Act(call => call.Describe(poster.Id).Mycode) } };
        Assert.Single(Album.GetList(theirs).PhotoList);

        // Only the companion is blocked, not the poster, so the album itself stays open and just
        // this photo goes.
        new Proto.Block.Block.BlockClient(me.Connection).Block(new() { Mycode = Act(call => call.Describe(companion.Id).Mycode) });

        Assert.Empty(Album.GetList(theirs).PhotoList);
    }

    [Fact]
    public void The_cursor_of_a_deleted_photo_still_finds_its_place()
    {
        // Fill adds the oldest first, with ages of 4, 3, 2 and 1 milliseconds, and turns the
        // result round, so ids[0] is the newest.
        var ids = Fill(4);

        Album.Delete(new() { PhotoIdList = { ids[1] } });

        // The cursor no longer names a photo, but the list still goes on with the two that came
        // after it.
        Assert.Equal(ids[2..], Own(after: ids[1]).Select(photo => photo.PhotoId));
    }

    [Fact]
    public async Task Others_may_react_once_but_change_nothing_and_see_nothing_once_blocked()
    {
        var photo = new PhotoParam { PhotoId = Fill(1)[0] };
        // Joins through the world and not through JoinAsync here, so this guest lacks the finished
        // photo tutorial and may react all the same.
        var guest = await test.JoinAsync();
        var theirs = new Album.AlbumClient(guest.Connection);

        Assert.Throws<RpcException>(() => theirs.Lock(photo));
        Assert.Throws<RpcException>(() => theirs.Delete(new() { PhotoIdList = { photo.PhotoId } }));
        Assert.Throws<RpcException>(() => theirs.EditComment(new() { PhotoParam = photo, NewComment = "らくがき" }));
        theirs.ReactPhoto(new() { PhotoParam = photo, Reaction = ReactionType.Star });
        // Replaces the star, so the photo has one reaction and not two.
        theirs.ReactPhoto(new() { PhotoParam = photo, Reaction = ReactionType.Love2 });

        Assert.Equal(new() { Reaction = ReactionType.Love2, ReactionNum = 1 }, Assert.Single(Album.GetPhoto(photo).ReactionNumInfos));
        Assert.Equal(0, Assert.Single(Album.GetPhotoNotices(new()).Reactions).OtherUserCount);

        Act(call =>
        {
            Blocks.Block(call, guest.Id);
            // Act wants a result and blocking gives none, so this value only satisfies the
            // delegate.
            return 0;
        });
        Assert.Empty(Album.GetPhotoNotices(new()).Reactions);
        Assert.Throws<RpcException>(() => theirs.GetPhoto(photo));
        Assert.DoesNotContain(theirs.GetList(new() { TabType = MemoriesTabType.MemoriesTabAll }).PhotoList,
            one => one.PhotoId == photo.PhotoId);
    }

    [Fact]
    public async Task Photos_and_reactions_go_with_their_player()
    {
        var left = new PhotoParam { PhotoId = Fill(1)[0] };
        var other = await JoinAsync();
        var theirs = new Album.AlbumClient(other.Connection);
        var seen = theirs.GetList(new() { TabType = MemoriesTabType.MemoriesTabAll }).PhotoList[0];
        Assert.Equal(left.PhotoId, seen.PhotoId);
        // Fetched before the reaction, so its ReactionCount is the number that must be back once
        // the player has left.
        var admired = theirs.GetList(new() { TabType = MemoriesTabType.MemoriesTabAll }).PhotoList[1];
        Album.ReactPhoto(new() { PhotoParam = new() { PhotoId = admired.PhotoId }, Reaction = ReactionType.Star });

        new Account.AccountClient(me.Connection).Withdraw(new());

        var first = theirs.GetList(new() { TabType = MemoriesTabType.MemoriesTabAll }).PhotoList[0];
        // With the player's photo gone, the next one moves to the top, and the star given to it is
        // gone as well.
        Assert.Equal((admired.PhotoId, admired.ReactionCount), (first.PhotoId, first.ReactionCount));
    }

    [Fact]
    public async Task The_characters_photos_come_over_the_year_with_their_pictures_and_are_found_by_what_is_worn()
    {
        var everybody = new AlbumParam { TabType = MemoriesTabType.MemoriesTabAll };
        var characters = Act(call => call.Content.Names<NeighbourAlbum>().Count);
        Assert.Equal(2 * characters, Album.GetList(everybody).PhotoList.Count);
        // One day for each character, in which at least 15 further photos must appear and no more
        // than one for each of them.
        for (var day = 0; day < characters; day++) await PassAsync(TimeSpan.FromDays(1));

        var photos = Album.GetList(everybody).PhotoList;

        Assert.InRange(photos.Count, 2 * characters + 15, 3 * characters);
        foreach (var photo in photos) Assert.NotEmpty(await http.GetByteArrayAsync(photo.ThumbUrl));

        var hair = Album.GetPhoto(new() { PhotoId = photos[0].PhotoId }).CoordinateList[0].Wearing.FrontHair.Id;
        // The search takes the id of the set the hair belongs to, not of the hair itself.
        everybody.SearchParam = new() { ItemId = Act(call => call.Content.SetOf(call.Item(hair)).Id) };
        var found = Album.GetList(everybody).PhotoList;
        Assert.Contains(photos[0], found);
        // At most half may match, or the search would hardly be filtering.
        Assert.InRange(found.Count, 1, photos.Count / 2);
    }

    [Fact]
    public async Task The_albums_go_on_each_day_and_have_something_new_after_a_year()
    {
        var everybody = new AlbumParam { TabType = MemoriesTabType.MemoriesTabAll };
        foreach (var photo in Album.GetList(everybody).PhotoList)
            Album.ReactPhoto(new() { PhotoParam = new() { PhotoId = photo.PhotoId }, Reaction = ReactionType.Star });
        // Counted from a fresh list and compared at the end: old photos must keep their star, and
        // new ones must come without.
        var liked = Liked();
        // A whole year in one step brings only a few recent photos, while the seven single days
        // after it bring one each.
        await PassAsync(TimeSpan.FromDays(365));
        Assert.Equal(4, NewOnes());

        for (var day = 0; day < 7; day++) await PassAsync(TimeSpan.FromDays(1));
        Assert.Equal(7, NewOnes());
        Assert.Distinct(Album.GetList(everybody).PhotoList.Select(photo => photo.ThumbUrl));
        Assert.Equal(liked, Liked());

        int Liked() => Album.GetList(everybody).PhotoList.Count(photo => photo.Reaction == ReactionType.Star);
        // A photo saved exactly seven days ago no longer counts, since the comparison is strict.
        int NewOnes() => Album.GetList(everybody).PhotoList
            .Count(photo => photo.SaveDate > test.Time.Now.AddDays(-7).ToUnixTimeMilliseconds());
    }

    async Task<TestPlayer> JoinAsync()
    {
        var player = await test.JoinAsync();
        // Marks the photo tutorial as done, so that the tests begin with this feature released.
        test.Server.World.Act(player.Id, call => call.Edit<TutorialState>(call.Me).Done.Add(TutorialFlag.ReleaseMemoriesPhoto));
        return player;
    }

    /// <summary>
    /// The time may be zero or negative. Only me gets a new connection; other players keep the one
    /// they joined with.
    /// </summary>
    async Task PassAsync(TimeSpan time)
    {
        test.Time.Now += time;
        me = await test.SignInAsync(Act(call => call.Get<AccountState>(call.Me).Uid));
    }

    T Act<T>(Func<Call, T> body) => test.Server.World.Act(me.Id, body);

    /// <summary>The ids of so many new photos, newest first.</summary>
    List<string> Fill(int count) => Act(call =>
        Enumerable.Range(1, count).Reverse()
            .Select(age => Albums.Add(call, call.Now - age, "pictures/a.jpg", outfits: [], companion: 0).Id).Reverse().ToList());

    /// <summary>
    /// Asks for the list by the player's own code. With an id in after, it starts behind that
    /// photo.
    /// </summary>
    IList<ThumbnailPhotoInfo> Own(string after = "") => Album.GetList(new()
    {
        MycodeRequest = new() { Mycode = Act(call => call.Describe(call.Me).Mycode) },
        ListParam = new() { CurrentLastId = after },
    }).PhotoList;

    async Task<StorySaveParam> UploadAsync(StoryInfo story)
    {
        var upload = new ImageUpload.ImageUploadClient(me.Connection);
        var place = upload.GetPresignedURL(new() { UploadKind = UploadKind.MemoriesPhoto });
        // A real picture from the seeded albums, since the server has to make a thumbnail of it.
        var picture = await http.GetByteArrayAsync(Act(call => call.Address(AlbumSeeds.PictureOf("komugi", 0))));
        await http.PutAsync(place.PresignedUrl, new ByteArrayContent(picture));
        // Comes after the PUT, because it reports the upload as finished; the hash ties it to the
        // address handed out before.
        var path = upload.UploadComplete(new() { ValidateHash = place.ValidateHash }).SavePath;
        return new() { MemoriesStoryId = story.MemoriesStoryId, ImageUrl = path, Comment = story.Comment };
    }
}
