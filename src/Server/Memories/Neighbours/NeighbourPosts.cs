namespace Varnel.Ostrel.Server.Memories;

using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.World;

/// <summary>
/// A character saves a photo, and some weeks later the next of their album, so that there is always something new to see. One that comes
/// again takes the place of the earlier copy, unless a player has reacted to that.
/// </summary>
sealed class NeighbourPosts : AgendaEntry
{
    const int DaysBetween = 28;

    public int Index { get; set; }

    protected internal override void Run(Call call)
    {
        var name = Neighbours.CharacterOf(call, call.Me)!.Name;
        var picture = AlbumSeeds.PictureOf(name, Index);
        var earlier = Albums.Of(call, call.Me).FindLast(photo =>
            photo.Picture == picture && photo.Reactions.TrueForAll(reaction => Neighbours.IsOne(call, reaction.By)));
        if (earlier is not null) call.Delete(earlier);

        AlbumSeeds.Post(call, Index, call.Now, call.Random);
        var next = (Index + 1) % call.Content.Get<NeighbourAlbum>(name).Photos.Count;
        call.Later(call.Now + DaysBetween * Time.Day, new NeighbourPosts { Index = next });
    }
}
