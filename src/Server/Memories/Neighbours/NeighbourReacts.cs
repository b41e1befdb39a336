namespace Varnel.Ostrel.Server.Memories;

using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.World;

/// <summary>A neighbour reacts to a player's photo. One who is in it also keeps it in their own album, if the player allows that.</summary>
sealed class NeighbourReacts : AgendaEntry
{
    const int FirstSeconds = 12, MostKept = 10;

    public string PhotoId { get; set; } = "";

    /// <summary>The companion comes first, then friends, then others.</summary>
    public static void Answer(Call call, AlbumPhoto photo)
    {
        var rules = call.Rules.Of<PhotoRules>();
        long[] asked =
        [
            photo.Companion,
            .. Neighbours.Pick(call, rules.MostFans / 2, one => Friendships.IsFriend(call, one.Owner)),
            .. Neighbours.Pick(call, call.Random.Next(2, rules.MostFans / 2 + 1), one => one.Character.Temper != Temper.Closed),
        ];
        foreach (var (index, fan) in asked.Distinct().Where(fan => Neighbours.IsOne(call, fan)).Index())
        {
            var delay = index == 0 ? FirstSeconds * Time.Second : call.Random.NextInt64(Time.Minute, rules.FanMinutes * Time.Minute);
            call.Later(call.Now + delay, new NeighbourReacts { PhotoId = photo.Id }, fan);
        }
    }

    protected internal override void Run(Call call)
    {
        if (call.Find<AlbumPhoto>(0, PhotoId) is not { } photo || Blocks.Between(call, photo.Poster)) return;

        Neighbours.DropIn(call);
        Albums.React(call, photo, call.Random.Pick(AlbumSeeds.Reactions));
        if (photo.Companion != call.Me || !PhotoSettings.MayShow(call, photo.Poster)) return;

        var copy = Albums.Add(call, call.Now, photo.Picture, [.. photo.Outfits[2..], .. photo.Outfits[..2]], companion: photo.Poster);
        copy.TakenAt = photo.TakenAt;
        copy.Comment = Praise(call, photo.Poster);

        // Each copy keeps the player's picture on the disk.
        foreach (var old in Albums.Of(call, call.Me).Where(kept => kept.Companion == photo.Poster).Skip(MostKept))
            Albums.Delete(call.As(photo.Poster), old);
    }

    /// <summary>If possible something that stands under no other photo of this player: townsfolk share their voices.</summary>
    static string Praise(Call call, long player)
    {
        var lines = Neighbours.CharacterOf(call, call.Me)!.Voice.Praise;
        var said = call.All<AlbumPhoto>(0).Where(photo => photo.Companion == player).Select(photo => photo.Comment);
        var unsaid = lines.Except(said).ToList();
        return Neighbours.Say(call, unsaid.Count > 0 ? unsaid : lines);
    }
}
