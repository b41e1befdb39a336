namespace Varnel.Ostrel.Server.Memories;

using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.World;

/// <summary>A character saves a new photo. Earlier versions planned it; now <see cref="AlbumDay"/> may have been first.</summary>
sealed class NeighbourPosts : AgendaEntry
{
    public int Index { get; set; }

    protected internal override void Run(Call call)
    {
        var picture = AlbumSeeds.PictureOf(Neighbours.CharacterOf(call, call.Me)!.Name, Index);
        if (!Albums.Of(call, call.Me).Exists(photo => photo.Picture == picture)) AlbumSeeds.Post(call, Index, call.Now, call.Random);
    }
}
