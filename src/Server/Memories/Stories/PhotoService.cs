/*
 * Shows the acting player's current stories, picks one a day to greet them with, and turns a story
 * into an album photo. Stories and Pickup first let CatchUp take the photos that are due, then
 * read the StoryBook; Save and Remove work on the stories that are already there. A story
 * remembers its album photo by PhotoId, and whether it counts as uploaded is looked up each time,
 * so deleting the photo makes the story savable again.
 */
namespace Varnel.Ostrel.Server.Memories;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Memories;
using Varnel.Ostrel.Server.Player;
using Varnel.Ostrel.Server.World;

/// <summary>The day's stories, and their way into the album.</summary>
public sealed class PhotoService(World world) : Photo.PhotoBase
{
    public override Task<StoriesInfo> Stories(Empty request, ServerCallContext context) => world.Run(context, call =>
    {
        Memories.Stories.CatchUp(call);
        var summary = Summary(call);
        var reply = new StoriesInfo
        {
            List = { Memories.Stories.Current(call).Select(story => Describe(call, story)) },
            PhotoCount = summary.PhotoCount,
            LockCount = summary.LockCount,
        };

        // Cleared only after the reply is built from clones, so the player still sees this once
        // which stories were new.
        foreach (var story in call.Edit<StoryBook>(call.Me).List) story.Info.IsNew = false;
        call.Withdraw(call.Me, NoticeKey.StoriesNew);
        return reply;
    });

    /// <summary>
    /// Once a day: the latest story that the player hasn't seen. Whoever comes at the same hour each week would always be greeted by the
    /// neighbour who has just watered, so poses take turns.
    /// </summary>
    public override Task<PickupInfo> Pickup(Empty request, ServerCallContext context) => world.Run(context, call =>
    {
        if (!call.Options.PickupPhotos || call.Get<StoryBook>(call.Me).PickedUpOn == call.Today) return new PickupInfo();

        Memories.Stories.CatchUp(call);
        var unseen = Memories.Stories.Current(call).Where(story => story.Info.IsNew).ToList();
        // The day isn't marked as used here, so a story that turns up later today can still be
        // picked up.
        if (unseen.Count == 0) return new PickupInfo();

        var book = call.Edit<StoryBook>(call.Me);
        // PickedUpPoses runs from the longest ago to the latest, and a pose that isn't in it gives
        // -1 and so wins. MinBy keeps the first of equals, hence the reversal, which favours the
        // latest story. With poses [7, 3] in the book and unseen stories of 3, 7 and 7, the last
        // one is picked.
        var picked = unseen.AsEnumerable().Reverse().MinBy(story => book.PickedUpPoses.IndexOf(story.Info.PauseId))!;
        // Taking the pose out and adding it again moves it to the end, so its turn comes last.
        book.PickedUpPoses.Remove(picked.Info.PauseId);
        book.PickedUpPoses.Add(picked.Info.PauseId);
        book.PickedUpOn = call.Today;
        return new PickupInfo { PickupPhoto = Describe(call, picked) };
    });

    /// <summary>A story that is saved already isn't saved twice: the first reply may have been lost. Its words may have changed since.</summary>
    public override Task<Empty> Save(StorySaveParam request, ServerCallContext context) => world.Do(context, call =>
    {
        // Opened for editing before Current reads the book, because the story found there is
        // changed below.
        call.Edit<StoryBook>(call.Me);
        var story = Memories.Stories.Current(call).FirstOrDefault(story => story.Info.MemoriesStoryId == request.MemoriesStoryId)
            ?? throw new Refusal("このフォトはもう保存できません。");
        if (call.Find<AlbumPhoto>(0, story.PhotoId) is { } saved)
        {
            // Only the words change: no room is made, no quest counted and no neighbour asked a
            // second time.
            Caption(call, story, call.Edit(saved), request);
            return;
        }
        if (call.OwnPicture(request.ImageUrl) is not { Length: > 0 } picture) throw new Refusal("フォトが見つかりませんでした。");

        // Room is made before the photo is added, or the new one would count too: with a limit of
        // 10 and nine photos, an old one would already go.
        MakeRoom(call);
        var photo = Albums.Add(call, call.Now, picture, story.Info.DisplayInfo.CoordinateList, story.Companion);
        // Add has set this to the time of saving; the album should tell when the story was taken.
        photo.TakenAt = story.Info.CreateDate;
        Caption(call, story, photo, request);
        story.PhotoId = photo.Id;

        call.Count(QuestTask.SpPhotoAlbum, details: Tags.IsOfficial(call, photo.Tag) ? [photo.Tag] : null);
        NeighbourReacts.Answer(call, photo);
    });

    public override Task<Empty> Remove(StoryRemoveParam request, ServerCallContext context) => world.Do(context, call =>
    {
        // The story is only marked and stays in the list, so OfDeed still finds it there and
        // doesn't take the same deed again while it is fresh. An unknown id changes nothing.
        call.Edit<StoryBook>(call.Me).List.Find(story => story.Info.MemoriesStoryId == request.MemoriesStoryId)?.IsRemoved = true;
    });

    public override Task<PhotoSummaryInfo> GetSummary(Empty request, ServerCallContext context) => world.Run(context, Summary);

    static PhotoSummaryInfo Summary(Call call)
    {
        var photos = Albums.Of(call, call.Me);
        return new() { PhotoCount = photos.Count, LockCount = photos.Count(photo => photo.IsLocked) };
    }

    static void Caption(Call call, StoryBook.Story story, AlbumPhoto photo, StorySaveParam request)
    {
        Albums.Caption(call, photo, request.Comment, request.TagInfo?.Name ?? "");
        // Copied back so that the story shows the same words as its album photo.
        story.Info.Comment = photo.Comment;
    }

    /// <summary>A full album loses its oldest photo that isn't locked.</summary>
    static void MakeRoom(Call call)
    {
        var photos = Albums.Of(call, call.Me);
        if (photos.Count < Limits.Of(call, call.Me).AlbumPhotoMax) return;

        // Locked photos are never given up, so an album full of them refuses the new one.
        var oldest = Albums.Oldest(photos.Where(photo => !photo.IsLocked)) ?? throw new Refusal("アルバムがロックしたフォトでいっぱいです。");
        Albums.Delete(call, oldest);
    }

    static StoryInfo Describe(Call call, StoryBook.Story story)
    {
        // What is filled in below belongs to this reply alone and must not get into the stored
        // story.
        var info = story.Info.Clone();
        info.IsUploaded = call.Find<AlbumPhoto>(0, story.PhotoId) is not null;
        if (story.Companion != 0) info.CompanionUserInfo = call.Describe(story.Companion);
        if (story.ShowsStall) info.FleaMarketInfo = call.Gather(call.Me, new FleaMarketStoryInfo());
        return info;
    }
}
