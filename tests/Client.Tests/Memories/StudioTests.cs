/*
 * Has the photo studio shoot stories in a running game and checks the picture, the room around it
 * and the stores that keep or forget photos. Story builds the order and Handler finds the running
 * scene's story handler. Shoot joins the two and steps the phone until the picture is there,
 * because CreatePhoto only advances with the game's frames. Room writes the visible scene down as
 * sorted text, so that the states before and after a shot can be compared.
 */
namespace Client.Tests.Memories;

using System.Numerics;
using Engine;
using Varnel.Ostrel;
using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Home;
using Varnel.Ostrel.Memories;
using Varnel.Ostrel.Proto.Memories;
using Varnel.Ostrel.Room;
using Varnel.Ostrel.Server.Room;

public sealed class StudioTests
{
    /// <summary>
    /// Two looks are shared out among the avatars, so the rows with four show each look twice. The
    /// pose "unknown" must end in a picture as well, not in an error.
    /// </summary>
    [Theory]
    [InlineData("heart", 2)]
    [InlineData("moon", 2)]
    [InlineData("play", 2)]
    [InlineData("play", 4)]
    [InlineData("bath", 4)]
    [InlineData("heart", 4)]
    [InlineData("unknown", 2)]
    public async Task Any_story_gives_a_photo_and_leaves_the_room_as_it_was(string pose, int avatars)
    {
        using var game = await Play.InRoomAsync();
        var before = Room();

        var photo = Shoot(game, Story(game, pose, avatars));

        Assert.Equal(PhotoStudio.PhotoWidth, photo.Width);
        // A blank or single-coloured picture would have the right width, too. More than 1000
        // different pixel values show that something was drawn.
        Assert.True(photo.Pixels.ToArray().Distinct().Count() > 1000);
        Assert.Equal(before, Room());
    }

    [Fact]
    public async Task Photos_show_everybody_from_hat_to_feet()
    {
        using var game = await Play.InRoomAsync();
        foreach (var look in new[] { "observatory-wizard", "parade-soldier", "snow-rabbit", "honey-sunflower", "jellyfish-bell", "cherry" })
        {
            var story = Story(game, "water", avatars: 2);
            // Without an id of its own every look would be the story water-2, and a photo that
            // already exists for an id is not shot again.
            story.MemoriesStoryId = look;
            story.DisplayInfo.CoordinateList[0] = game.Server.World.Content.Look(look);

            var shot = Handler(game).CreatePhoto(story);
            // The camera exists only while a photo is being made, so the phone is stepped just
            // until it appears and the avatars are measured in the middle of the shot.
            Assert.True(game.Phone.Until(() => PhotoCamera() != null, 20));
            var camera = PhotoCamera()!;
            foreach (var avatar in Scenes.All.Select(root => root.Get<Avorin>()).OfType<Avorin>())
            {
                // The position is at the feet. The top of the head lies above it by the height
                // times the scale, so a small avatar gets a lower point.
                var (feet, head) = (avatar.GetPosition(), avatar.GetPosition() + Vector3.UnitY * avatar.Height * avatar.GetScale());
                Assert.InRange(camera.ToScreen(feet).Y, 0, Screen.Height);
                Assert.InRange(camera.ToScreen(head).Y, 0, Screen.Height);
            }
            // The shot has to end before the next round, which would otherwise find this round's
            // camera and measure with it.
            Assert.True(game.Phone.Until(() => shot.IsCompleted, 20));
        }

        static Camera? PhotoCamera() => Scenes.All.Find(root => root.Name == "MemoriesCamera")?.Get<Camera>();
    }

    [Fact]
    public async Task A_photo_is_shot_once_and_again_only_if_its_file_is_damaged()
    {
        using var game = await Play.InRoomAsync();
        var story = Story(game, "heart", avatars: 2);
        var stories = Handler(game);
        // Both are asked before the phone makes a step, so the second request meets a shot that is
        // still under way and must share its texture.
        Task<Texture?>[] both = [stories.CreatePhoto(story), stories.CreatePhoto(story)];
        Assert.True(game.Phone.Until(() => both.All(shot => shot.IsCompleted), 20));
        Assert.Same(await both[0], await both[1]);

        var cache = game.App.Asset.PhotoImage;
        var day = TimeExtention.Local(story.CreateDate);
        // Four bytes are no complete picture: the file exists under the story's id and day, but
        // can't be loaded.
        cache.SaveTexture("torn", day, [0xFF, 0xD8, 0xFF, 0]);
        story.MemoriesStoryId = "torn";
        Shoot(game, story);
        game.Phone.Step();

        // The width can only come from a whole photo, so the damaged file has been replaced on
        // disk.
        Assert.Equal(PhotoStudio.PhotoWidth, cache.LoadTexture("torn", day)?.Width);
    }

    [Fact]
    public async Task The_cache_drops_photos_after_a_week_and_writes_nothing_outside_its_folder()
    {
        using var game = await Play.InRoomAsync();
        var root = Path.Combine(Files.Cache, "photos");
        var today = TimeUtility.CurrentUtc.ToLocal();
        var before = new LocalPhotoImageLoader(root, cacheDay: 7);
        // With seven days to keep, a photo of seven days ago is just too old and one of six days
        // ago just young enough.
        before.SaveTexture("old", today.AddDays(-7), [1]);
        before.SaveTexture("young", today.AddDays(-6), [1]);
        // Seen from a folder one level below the root, this name would climb to the cache folder
        // itself, which is where the test looks for it.
        before.SaveTexture("../../outside", today, [1]);

        // The clean-up is seen through a second loader on the same folder, as after a new start of
        // the game.
        var cache = new LocalPhotoImageLoader(root, cacheDay: 7);

        Assert.False(cache.Exist("old", today.AddDays(-7)));
        Assert.True(cache.Exist("young", today.AddDays(-6)));
        Assert.False(File.Exists(Path.Combine(Files.Cache, "outside")));

        cache.DeleteCahce();
        Assert.False(cache.Exist("young", today.AddDays(-6)));
    }

    [Fact]
    public void A_removed_photo_is_remembered_from_its_first_time_to_the_end_of_the_span()
    {
        var (removed, taken, day) = (new RemovedMemoriesPhoto(), DateTime.UnixEpoch, TimeSpan.FromDays(1));
        removed.AddItem(taken, "a");
        // The same photo is added again a day later. If that renewed its time, it would survive
        // the second clean-up below.
        removed.AddItem(taken + day, "a");

        removed.RemoveOldItem(taken + day, day);
        Assert.True(removed.Exists("a"));

        // At an age of exactly one day the entry stays. One tick more and it goes, although the
        // second adding is then only a tick old.
        removed.RemoveOldItem((taken + day).AddTicks(1), day);
        Assert.False(removed.Exists("a"));
    }

    static MemoriesStoryHandler Handler(Play game) =>
        game.App.SceneHandler.FindAdditiveScene<PotMainOperationScene>()!.Features.Stories;

    /// <summary>
    /// The looks alternate by index % 2, so four avatars wear 0, 1, 0, 1 and the player needs at
    /// least two coordinates. Pose and number make up the id, which keeps the stories of different
    /// rows apart.
    /// </summary>
    static StoryInfo Story(Play game, string pose, int avatars) => new()
    {
        MemoriesStoryId = $"{pose}-{avatars}",
        PauseId = pose,
        CreateDate = TimeUtility.GetCurrentUnixTimestampMillis(),
        DisplayInfo = new()
        {
            CoordinateList = { Enumerable.Range(0, avatars).Select(index => game.App.UserModel.Fashion.Coordinates[index % 2]) },
            PotItemList = { game.Server.World.Content.Room("bakery").EquipItems },
            TargetItemId = "2006-2-001-P",
        },
    };

    /// <summary>
    /// Result is read only after the task has completed. Read earlier it would block the thread
    /// that has to step the phone, and the shot would never end.
    /// </summary>
    static Texture Shoot(Play game, StoryInfo story)
    {
        var shot = Handler(game).CreatePhoto(story);
        Assert.True(game.Phone.Until(() => shot.IsCompleted, 20));
        return shot.Result!;
    }

    /// <summary>What can be seen of furniture, avatars and cameras.</summary>
    static List<string> Room() =>
    [
        .. Scenes.All.SelectMany(root => root.Below<PotObject>().Select(item => $"{item.ItemId} at {item.Node.Position}")
            .Concat(root.Below<Avorin>().Select(avorin => $"an avatar of {Math.Abs(avorin.Node.WorldScale.X)}"))
            .Concat(root.Below<Camera>(sleeping: true).Select(camera => camera.Name))).Order(),
    ];
}
