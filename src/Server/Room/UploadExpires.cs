namespace Varnel.Ostrel.Server.Room;

using Varnel.Ostrel.Server.World;

/// <summary>Ends a place for an upload, and takes off the disk what has come there but was never completed.</summary>
sealed class UploadExpires : AgendaEntry
{
    public string Name { get; set; } = "";

    protected internal override void Run(Call call)
    {
        var files = call.Pictures.Forget(Name);
        // Beside a picture that was completed lie at most copies that the player has made of it.
        if (Array.Exists(files, file => call.Find<Picture>(call.Me, Path.GetFileName(file)) is not null)) return;

        foreach (var file in files) File.Delete(file);
    }
}
