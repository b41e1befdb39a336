namespace Desktop;

using Varnel.Ostrel.Home;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Proto.Memories;
using Varnel.Ostrel.Server.Memories;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.Player;
using Varnel.Ostrel.Server.Room;
using Varnel.Ostrel.Server.Web;
using Varnel.Ostrel.Server.World;

/// <summary>Words for stories and albums.</summary>
static class PhotoWords
{
    /// <summary>As wide as the screen.</summary>
    const int AlbumSide = 750;

    /// <summary>"stories POSE...": these are the player's only stories. Poses for four have こむぎ as their companion.</summary>
    [Word("stories")]
    static void StoriesOf(Drive drive, string rest) => drive.AsPlayer(call =>
    {
        var book = call.Edit<StoryBook>(call.Me);
        book.List.Clear();
        book.TakenUntil = call.Now;
        foreach (var pose in rest.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(id => PoseOf(call, id)))
            new StoryWriter(call, call.Now).Write(pose, call.Me, IsForFour(pose) ? Neighbours.Named(call, "komugi") : 0, TargetIn(call));
    });

    /// <summary>"photos N [locked]": the player's album has so many more.</summary>
    [Word("photos")]
    static void Photos(Drive drive, string rest) => drive.AsPlayer(call =>
    {
        var outfits = call.Get<Outfits>(call.Me);
        var names = call.Content.Names<NeighbourAlbum>();
        for (var index = int.Parse(rest.Split(' ')[0]) - 1; index >= 0; index--)
        {
            var picture = AlbumSeeds.PictureOf(names[index % names.Count], 0);
            var photo = Albums.Add(call, call.Now - index * Time.Hour, picture, [outfits.First, outfits.Second], companion: 0);
            photo.Comment = $"フォト{index + 1}";
            photo.IsLocked = rest.EndsWith("locked", StringComparison.Ordinal);
        }
    });

    /// <summary>"fans N": so many new players like the player's newest photo, and the first of them all the others too.</summary>
    [Word("fans")]
    static void Fans(Drive drive, string rest) => drive.AsPlayer(call =>
    {
        var photos = Albums.Of(call, call.Me);
        for (var index = 0; index < int.Parse(rest); index++)
        {
            var fan = call.As(Players.Create(call).Owner);
            fan.Edit<ProfileState>(fan.Me).Nickname = $"ファン{index + 1}";
            foreach (var photo in index == 0 ? photos : photos[..1]) Albums.React(fan, photo, ReactionType.Love2);
        }
    });

    /// <summary>
    /// "albums FOLDER [season|NAME/N ...]": shoots the characters' photos that are shown all year round, those of this month's season, or
    /// these, in the clothes of the day.
    /// </summary>
    [Word("albums")]
    static void AlbumPictures(Drive drive, string rest)
    {
        var words = rest.Split(' ');
        var month = 0;
        drive.AsPlayer(call => month = call.Today.Month);
        foreach (var name in drive.World.Content.Names<NeighbourAlbum>())
        {
            foreach (var (index, photo) in drive.World.Content.Get<NeighbourAlbum>(name).Photos.Index())
            {
                var isChosen = words.Length == 1 ? photo.Months.Count == 0
                    : words[1] == "season" ? photo.Months.Contains(month)
                    : words.Contains($"{name}/{index + 1}");
                if (isChosen) Shoot(drive, name, photo.Pose, photo.With, Path.Combine(words[0], name, $"{index + 1}.jpg"));
            }
        }
    }

    /// <summary>"poses FOLDER NAME [POSE ...]": shoots a character in all poses, or in these.</summary>
    [Word("poses")]
    static void Poses(Drive drive, string rest)
    {
        if (rest.Split(' ') is not [var folder, var name, .. var ids])
            throw new InvalidOperationException("It takes a folder and a character");

        foreach (var pose in drive.World.Content.All<PoseBook>()[0].Poses.Where(pose => ids.Length == 0 || ids.Contains(pose.Info.Id)))
            Shoot(drive, name, pose.Info.Id, CompanionIn(pose), Path.Combine(folder, $"{name}-{pose.Info.Id}.jpg"));
    }

    /// <summary>A story of a character that has never been shot.</summary>
    public static StoryInfo NewStory(Drive drive, string name, string poseId, string companion)
    {
        StoryInfo story = null!;
        drive.AsPlayer(call =>
        {
            var poster = call.As(Neighbours.Named(call, name));
            var guest = companion == "" ? 0 : Neighbours.Named(call, companion);
            story = StoryWriter.Describe(poster, PoseOf(call, poseId), poster.Me, guest, TargetIn(poster));
            story.FleaMarketInfo = call.Gather(poster.Me, new FleaMarketStoryInfo());
        });
        story.MemoriesStoryId = $"{Guid.NewGuid()}";
        return story;
    }

    /// <summary>The photo belongs to the caller.</summary>
    public static Engine.Texture Shoot(Drive drive, StoryInfo story)
    {
        var hub = drive.Provider.SceneHandler.FindAdditiveScene<PotMainOperationScene>()!;
        return drive.Finish(hub.Features.Stories.CreatePhoto(story))!;
    }

    public static string CompanionIn(Pose pose) => IsForFour(pose) ? "marin" : "";

    static void Shoot(Drive drive, string name, string poseId, string companion, string file)
    {
        var photo = Shoot(drive, NewStory(drive, name, poseId, companion));
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllBytes(file, Thumbnails.Scale(photo.ToJpeg(100), AlbumSide)!);
        photo.Destroy();
    }

    static Pose PoseOf(Call call, string id) => Stories.PoseBook(call).Poses.First(pose => pose.Info.Id == id);

    static bool IsForFour(Pose pose) => pose.Occasion == PoseOccasion.WithCompanion || pose.Info.PauseType
        is MemoriesPauseType.GiveWaterOther or MemoriesPauseType.GivenWater or MemoriesPauseType.HarvestOther
            or MemoriesPauseType.Harvested;

    /// <summary>The room's contact item, else what stands in its middle.</summary>
    static string TargetIn(Call call)
    {
        var room = call.Get<RoomLayout>(call.Me);
        return room.Items.Find(item => call.Item(item.ItemId).Attributes.Contains(ItemAttribute.Fureai))?.ItemId
            ?? room.ItemIn(ItemType.DecoCenter);
    }
}
