/*
 * Gives each story its entry's name as its id and faults one without a picture; VipGiftKind looks
 * up the story of each gift among these.
 */
using Varnel.Ostrel.Proto.Master;

namespace ContentBuilder.Master.Kinds;

/// <summary>The stories of the shops' themes.</summary>
sealed class StoryKind() : ContentKind<StoryMasterData>("stories/*/story.json")
{
    protected override void Complete(MessageFile<StoryMasterData> file, Sources sources) => file.Message.Id = file.Name;

    protected override IEnumerable<ContentException> Faults(MessageFile<StoryMasterData> file, Sources sources)
    {
        if (file.Message.ImageUrl == "") yield return file.Fault("image_url", "the story has no picture");
    }
}
