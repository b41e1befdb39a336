namespace Varnel.Ostrel.Server.Memories;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.Room;
using Varnel.Ostrel.Server.World;

/// <summary>
/// The characters' albums. They are made when an album is first read, so that they are only days old whenever the player comes.
/// Most of their photos are still to come then, over the year.
/// </summary>
public static class AlbumSeeds
{
    public const int FirstPhotos = 2;

    const int DaysBack = 9, MostFans = 22, PhotosInCrowd = 400;

    /// <summary>Most give a heart, as the album's own button does.</summary>
    public static readonly ReactionType[] Reactions =
        [ReactionType.Love2, ReactionType.Love2, ReactionType.Love2, ReactionType.Love2, ReactionType.Star, ReactionType.Good];

    public static void Plant(Call call)
    {
        if (call.Find<AlbumsPlanted>(0) is not null) return;

        call.Edit<AlbumsPlanted>(0);
        var random = new Random(call.Today.DayNumber);
        foreach (var (number, name) in call.Content.Names<NeighbourAlbum>().Index())
        {
            var poster = call.As(Neighbours.Named(call, name));
            var count = Math.Min(FirstPhotos, call.Content.Get<NeighbourAlbum>(name).Photos.Count);
            var inCrowd = call.Options.Population == Population.Crowd && number == 0 ? PhotosInCrowd : 0;
            for (var index = 0; index < Math.Max(count, inCrowd); index++)
                Post(poster, index % count, call.Now - random.NextInt64(Time.Hour, DaysBack * Time.Day), random);
        }
    }

    public static string PictureOf(string character, int index) => $"albums/{character}/{index + 1}.jpg";

    /// <summary>Saves a photo of the acting character's album, with the reactions that it has got by now.</summary>
    public static AlbumPhoto Post(Call call, int index, long savedAt, Random random)
    {
        var character = Neighbours.CharacterOf(call, call.Me)!;
        var script = call.Content.Get<NeighbourAlbum>(character.Name).Photos[index];
        var companion = script.With == "" ? 0 : Neighbours.Named(call, script.With);
        Character[] shown = companion == 0 ? [character] : [character, Neighbours.CharacterOf(call, companion)!];
        var outfits = shown.SelectMany(who => Seasons.LooksOf(who, script.Months.FirstOrDefault())).Select(call.Content.Look);
        var photo = Albums.Add(call, savedAt, PictureOf(character.Name, index), outfits, companion);
        Albums.Caption(call, photo, script.Comment, script.Tag);

        var neighbours = Neighbours.All(call).ToList();
        var fans = Enumerable.Range(0, random.Next(2, MostFans)).Select(_ => random.Pick(neighbours).Owner).Distinct()
            .Where(fan => fan != call.Me);
        photo.Reactions = [.. fans.Select(fan => new AlbumPhoto.Reaction(fan, random.Pick(Reactions), savedAt))];
        return photo;
    }
}
