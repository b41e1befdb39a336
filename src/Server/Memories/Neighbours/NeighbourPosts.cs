namespace Varnel.Ostrel.Server.Memories;

using Varnel.Ostrel.Server.World;

/// <summary>A character saves a new photo.</summary>
sealed class NeighbourPosts : AgendaEntry
{
    public int Index { get; set; }

    protected internal override void Run(Call call) => AlbumSeeds.Post(call, Index, call.Now, call.Random);
}
