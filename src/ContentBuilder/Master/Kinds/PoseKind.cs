/*
 * Checks the poses for photos and publishes how to shoot them. Faults compares the type, occasion
 * and clips of a pose, which must agree on the number of avatars. Publish passes on only each
 * pose's Info, so comments and occasion stay out of the table.
 */
namespace ContentBuilder.Master.Kinds;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Proto.Master;

/// <summary>The avatars' poses in photos. Clients get how to shoot them; when they come and what they say stays with the server.</summary>
sealed class PoseKind() : ContentKind<PoseBook>("world/poses.json")
{
    protected override IEnumerable<ContentException> Faults(MessageFile<PoseBook> file, Sources sources)
    {
        foreach (var pose in file.Message.Poses)
        {
            var info = pose.Info;
            // The two types ending in 4 have four avatars, and all others count as two.
            var cast = info.PauseType is MemoriesPauseType.Unique4 or MemoriesPauseType.Random4 ? 4 : 2;
            if (pose.Comments.Count == 0) yield return file.Fault(info.Id, $"{info.Id} has no comment");
            if (file.Message.Poses.Count(other => other.Info.Id == info.Id) > 1) yield return file.Fault(info.Id, $"{info.Id} comes twice");
            // Four avatars go with a companion, and two without. Assets may be empty; otherwise
            // there is one per avatar, so a Random4 with 2 assets fails.
            if ((cast == 4) != (pose.Occasion == PoseOccasion.WithCompanion) || (info.Assets.Count > 0 && info.Assets.Count != cast))
                yield return file.Fault(info.Id, $"the type, occasion and clips of {info.Id} don't agree on how many avatars it has");
            if (info.UniqueAsset is not "" and var name && !sources.Has($"animation/pause/{name}/{name}.xml"))
                yield return file.Fault(info.Id, $"there is no template animation/pause/{name}/{name}.xml");
        }
    }

    protected override void Publish(IReadOnlyList<PoseBook> entries, Sources sources) =>
        sources.Table<MemoriesPhotoMaster>().PhotoInfoList.Add(entries.SelectMany(book => book.Poses).Select(pose => pose.Info));
}
