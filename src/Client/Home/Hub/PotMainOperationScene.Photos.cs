/*
 * Makes the handler for photo stories on demand and joins its events to visits, the album and
 * profiles. OpenPhotoStories goes through CreateStoriesHandler, so whichever caller comes first
 * creates the handler and later ones share it.
 */
namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Memories;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Room;
using Varnel.Ostrel.Visit;

// The day's photos, which are shot in this room.
public sealed partial class PotMainOperationScene
{
    [FromTemplate] TimelineService fureaiPauseTemplate = null!;

    MemoriesStoryHandler? memoriesStory;

    /// <summary>Makes it at the first call.</summary>
    public MemoriesStoryHandler CreateStoriesHandler()
    {
        // Returning early also keeps the subscriptions below from being made twice, which would
        // open a visit or profile twice.
        if (memoriesStory != null) return memoriesStory;

        memoriesStory = new MemoriesStoryHandler(AppHandlers, AssetLoader, AwsUploader, potOperator, fureaiPauseTemplate)
            .AddTo(disposables);
        memoriesStory.RandomVisitObservable.Subscribe(_ => Visit(VisitType.Random)).AddTo(disposables);
        memoriesStory.OpenAlbumObservable.Subscribe(content.Album.OpenForEdit).AddTo(disposables);
        memoriesStory.OpenProfileObservable.Subscribe(asked => content.Profile.Open(asked.Mycode, onClose: asked.OnClose))
            .AddTo(disposables);
        return memoriesStory;
    }

    void OpenPhotoStories(bool newStory)
    {
        // Read before the stories open. Either of the two photo tips makes them open in tutorial
        // form.
        var isTutorial = CurrentTutorial is TutorialFlag.ReleaseMemoriesPhoto or TutorialFlag.OpenMemoriesAlbum;
        CreateStoriesHandler().OpenStories(newStory, isTutorial).Forget(Gone);
    }
}
