namespace Varnel.Ostrel.Server.Room;

using Varnel.Ostrel.Server.World;

/// <summary>Ends a place for an upload, and takes off the disk what has come there but was never completed.</summary>
sealed class UploadExpires : AgendaEntry
{
    public string Name { get; set; } = "";

    protected internal override void Run(Call call)
    {
        foreach (var file in call.Pictures.Forget(Name))
        {
            if (call.Find<Picture>(call.Me, Path.GetFileName(file)) is null) File.Delete(file);
        }
    }
}
