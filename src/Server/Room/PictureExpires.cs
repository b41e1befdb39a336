namespace Varnel.Ostrel.Server.Room;

using Varnel.Ostrel.Server.Memories;
using Varnel.Ostrel.Server.Player;
using Varnel.Ostrel.Server.World;

/// <summary>
/// Takes a picture off the disk unless something still shows it: one that was replaced, deleted or never saved. The call that removes it
/// can't do so, since it could still be undone.
/// </summary>
sealed class PictureExpires : AgendaEntry
{
    public string Picture { get; set; } = "";

    protected internal override void Run(Call call)
    {
        if (IsShown(call) || call.Find<Picture>(call.Me, Path.GetFileName(Picture)) is not { } upload) return;

        call.Delete(upload);
        File.Delete(Path.Combine(call.Pictures.Folder, upload.Id));
    }

    bool IsShown(Call call) =>
        call.Get<ProfileState>(call.Me).Portraits.Contains(Picture)
        || call.Get<OutfitBook>(call.Me).Saved.Any(outfit => outfit.ThumbUrl == Picture)
        || call.Get<RoomBook>(call.Me).Saved.Any(room => room.ThumbUrl == Picture)
        || call.All<AlbumPhoto>(0).Any(photo => photo.Picture == Picture);
}
