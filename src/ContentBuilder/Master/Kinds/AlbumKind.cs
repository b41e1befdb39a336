/*
 * Checks that an album's folder name and the partners in its photos are looked up as characters,
 * and that each photo's pose is in one of the pose books.
 */
namespace ContentBuilder.Master.Kinds;

using Varnel.Ostrel.Proto.Content;

/// <summary>The characters' albums, each in a folder of its character's name.</summary>
sealed class AlbumKind() : ContentKind<NeighbourAlbum>("albums/*/album.json")
{
    protected override IEnumerable<ContentException> Faults(MessageFile<NeighbourAlbum> file, Sources sources)
    {
        var poses = sources.All<PoseBook>().SelectMany(book => book.Message.Poses).Select(pose => pose.Info.Id).ToList();
        sources.Named<Character>(file.Name, file);
        foreach (var photo in file.Message.Photos)
        {
            // An empty With skips only the look-up of a partner; the pose is checked for every
            // photo.
            if (photo.With != "") sources.Named<Character>(photo.With, file);
            if (!poses.Contains(photo.Pose)) yield return file.Fault(photo.Pose, $"there is no pose {photo.Pose}");
        }
    }
}
