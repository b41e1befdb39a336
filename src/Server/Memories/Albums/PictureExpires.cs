namespace Varnel.Ostrel.Server.Memories;

using Varnel.Ostrel.Server.World;

/// <summary>
/// Takes a picture off the disk unless an album shows it: one whose photo was deleted, or never saved. The call that deletes can't do so,
/// since it could still be undone.
/// </summary>
sealed class PictureExpires : AgendaEntry
{
    public string Picture { get; set; } = "";

    protected internal override void Run(Call call)
    {
        if (call.All<AlbumPhoto>(0).Any(photo => photo.Picture == Picture)) return;
        if (call.Find<Picture>(call.Me, Path.GetFileName(Picture)) is not { } upload) return;

        call.Delete(upload);
        File.Delete(Path.Combine(call.Pictures.Folder, upload.Id));
    }
}
