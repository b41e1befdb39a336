namespace Varnel.Ostrel.Server.Memories;

using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.World;

/// <summary>
/// Each day another character shows one of their photos again, so that the albums never stand still. It takes the place of the earlier
/// copy, once that is some weeks old, and keeps the players' reactions.
/// </summary>
sealed class AlbumDay : AgendaEntry, INeighbourTrait
{
    const int DaysShown = 28;

    protected internal override bool IsHabit => true;

    /// <summary>One neighbour keeps the day for all. Who moves in after the albums were made brings their own.</summary>
    public void Give(Call call, Neighbour neighbour)
    {
        if (neighbour.Number == 0) call.Later(call.Now + Time.Day, new AlbumDay());
        if (call.Find<AlbumsPlanted>(0) is null || Albums.Of(call, call.Me).Count > 0) return;

        var count = call.Content.Find<NeighbourAlbum>(neighbour.Character.Name)?.Photos.Count ?? 0;
        for (var index = 0; index < count; index++) AlbumSeeds.Post(call, index, call.Now - (count - index) * Time.Day, call.Random);
    }

    protected internal override void Run(Call call)
    {
        var names = call.Content.Names<NeighbourAlbum>();
        var (round, turn) = Math.DivRem(call.Today.DayNumber, names.Count);
        var index = round % call.Content.Get<NeighbourAlbum>(names[turn]).Photos.Count;
        var poster = call.As(Neighbours.Named(call, names[turn]));
        var earlier = Albums.Of(poster, poster.Me).Find(photo => photo.Picture == AlbumSeeds.PictureOf(names[turn], index));
        if (earlier is not null && call.Now >= call.EndOf(earlier.SavedAt, DaysShown * Time.Day))
        {
            call.Delete(earlier);
            var again = AlbumSeeds.Post(poster, index, call.Now, call.Random);
            again.Reactions = [.. earlier.Reactions.Where(given => !Neighbours.IsOne(call, given.By)), .. again.Reactions];
        }
        call.Later(call.Now + Time.Day, new AlbumDay());
    }
}
