namespace Varnel.Ostrel.Server.Memories;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.Player;
using Varnel.Ostrel.Server.Room;
using Varnel.Ostrel.Server.World;

/// <summary>What the acting player sees of the albums, and does to them.</summary>
public static class Albums
{
    /// <summary>One player's photos, newest first.</summary>
    public static List<AlbumPhoto> Of(Call call, long player) => [.. Newest(call).Where(photo => photo.Poster == player)];

    /// <summary>Everybody's photos, newest first, but for those by or with a hidden or blocked player.</summary>
    public static IEnumerable<AlbumPhoto> Visible(Call call) =>
        Newest(call).Where(photo => photo.Poster == call.Me || (Blocks.Sees(call, photo.Poster) && SeesCompanion(call, photo)));

    /// <summary>One player's photos, but for those with a hidden or blocked companion. The own album shows all.</summary>
    public static IEnumerable<AlbumPhoto> VisibleOf(Call call, long player) =>
        Of(call, player).Where(photo => player == call.Me || SeesCompanion(call, photo));

    public static AlbumPhoto Find(Call call, string? id) =>
        call.Find<AlbumPhoto>(0, id ?? "") is { } photo && !Blocks.Between(call, photo.Poster)
            ? photo
            : throw new Refusal("フォトが見つかりませんでした。", "AlbumPhotoNotFound");

    public static AlbumPhoto EditOwn(Call call, string? id) =>
        Find(call, id) is var photo && photo.Poster == call.Me ? call.Edit(photo) : throw new Refusal("この操作はできません。");

    public static AlbumPhoto Add(Call call, long savedAt, string picture, IEnumerable<Coordinate> outfits, long companion)
    {
        var photo = call.Edit<AlbumPhoto>(0, $"{savedAt:x12}{call.NewId()}");
        photo.Poster = call.Me;
        photo.Companion = companion;
        photo.Picture = picture;
        photo.Outfits = [.. outfits.Select(outfit => outfit.Clone())];
        photo.TakenAt = photo.SavedAt = savedAt;
        if (companion != 0) call.Notify(companion, NoticeKey.PhotoMypelorin);
        return photo;
    }

    /// <summary>The one that was saved first, whatever the clock showed.</summary>
    public static AlbumPhoto? Oldest(IEnumerable<AlbumPhoto> photos) => photos.MinBy(photo => photo.Id[12..], StringComparer.Ordinal);

    /// <summary>Lists are sorted by this. Photos of the future are from before the clock was set back, and come last.</summary>
    public static Func<string, string> PlaceOfId(Call call)
    {
        var future = $"{call.Now + Time.Day:x12}";
        return id => string.CompareOrdinal(id, future) > 0 ? $"-{id}" : id;
    }

    public static void Delete(Call call, AlbumPhoto photo)
    {
        call.Delete(photo);
        call.Later(call.Now + Time.Minute, new PictureExpires { Picture = photo.Picture });
    }

    public static void Caption(Call call, AlbumPhoto photo, string comment, string tag)
    {
        var longest = call.Rules.Settings.MemoriesSetting.MaxCommentWord;
        if (comment.Trim().Length is var length && (length == 0 || length > longest)) throw new Refusal($"コメントは1〜{longest}文字で入力してください。");
        if (tag != "" && !Tags.IsWellFormed(call, tag)) throw new Refusal("このテーマタグは使えません。");
        call.Rules.Of<WordingRules>().Check(comment);

        photo.Comment = comment;
        photo.Tag = tag;
    }

    /// <summary>Replaces the acting player's reaction; <see cref="ReactionType.NoneReaction"/> withdraws it.</summary>
    public static void React(Call call, AlbumPhoto photo, ReactionType type)
    {
        var reactions = call.Edit(photo).Reactions;
        reactions.RemoveAll(reaction => reaction.By == call.Me);
        if (type == ReactionType.NoneReaction) return;

        reactions.Add(new(call.Me, type, call.Now));
        if (photo.Poster != call.Me) call.Notify(photo.Poster, NoticeKey.PhotoReaction);
    }

    static bool SeesCompanion(Call call, AlbumPhoto photo) => photo.Companion == 0 || Blocks.Sees(call, photo.Companion);

    static IEnumerable<AlbumPhoto> Newest(Call call)
    {
        var placeOf = PlaceOfId(call);
        return call.All<AlbumPhoto>(0).OrderByDescending(photo => placeOf(photo.Id), StringComparer.Ordinal);
    }
}
