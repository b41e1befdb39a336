namespace Varnel.Ostrel.Server.Memories;

using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.World;

/// <summary>
/// Each day another character shows a photo: a new one of the season, or one again that was shown long ago. That takes the place of its
/// earlier copy, and keeps the players' reactions.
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

        var count = Math.Min(AlbumSeeds.FirstPhotos, call.Content.Find<NeighbourAlbum>(neighbour.Character.Name)?.Photos.Count ?? 0);
        for (var index = 0; index < count; index++) AlbumSeeds.Post(call, index, call.Now - (count - index) * Time.Day, call.Random);
    }

    protected internal override void Run(Call call)
    {
        var names = call.Content.Names<NeighbourAlbum>();
        var name = names[call.Today.DayNumber % names.Count];
        var poster = call.As(Neighbours.Named(call, name));
        var shown = Albums.Of(poster, poster.Me).ToLookup(photo => photo.Picture);
        var month = call.Get<Neighbour>(poster.Me).Month;
        var next = call.Content.Get<NeighbourAlbum>(name).Photos.Index()
            .Where(photo => photo.Item.Months.Count == 0 || photo.Item.Months.Contains(month))
            .Select(photo => (photo.Index, Earlier: shown[AlbumSeeds.PictureOf(name, photo.Index)].FirstOrDefault()))
            .MinBy(photo => photo.Earlier?.SavedAt ?? 0);
        if (next.Earlier is null || call.Now >= call.EndOf(next.Earlier.SavedAt, DaysShown * Time.Day))
            Show(poster, next.Index, next.Earlier);
        call.Later(call.Now + Time.Day, new AlbumDay());
    }

    static void Show(Call call, int index, AlbumPhoto? earlier)
    {
        if (earlier is not null) call.Delete(earlier);
        var photo = AlbumSeeds.Post(call, index, call.Now, call.Random);
        if (earlier is not null)
            photo.Reactions = [.. earlier.Reactions.Where(given => !Neighbours.IsOne(call, given.By)), .. photo.Reactions];
    }
}
