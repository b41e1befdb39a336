namespace Varnel.Ostrel.Server.Room;

using Grpc.Core;
using Varnel.Ostrel.Proto.Upload.ImageUpload;
using Varnel.Ostrel.Server.World;

/// <summary>Takes the pictures that clients draw, each at an address of its own.</summary>
public sealed class ImageUploadService(World world) : ImageUpload.ImageUploadBase
{
    /// <summary>So many of a player's pictures may be on their way, and lie there without being shown.</summary>
    const int MostUploads = 10, MostPictures = 100;

    public override Task<PresignedURLReply> GetPresignedURL(PresignedURLParam request, ServerCallContext context) =>
        world.Run(context, call =>
        {
            // It is on the agenda before the picture comes, so that none is left behind when the game is killed.
            var name = Pictures.NewName();
            call.Later(call.Now + Time.Hour, new UploadExpires { Name = name });
            EndOldest<UploadExpires>(call, MostUploads);
            var key = call.Pictures.Expect(call.Me, name);
            return new PresignedURLReply { PresignedUrl = call.Address($"upload/{key}"), ValidateHash = key };
        });

    public override Task<UploadCompleteReply> UploadComplete(UploadCompleteParam request, ServerCallContext context) =>
        world.Run(context, call =>
        {
            if (call.Pictures.Take(request.ValidateHash, call.Me) is not { } name)
                throw new Refusal("フォトを送れませんでした。\nもう一度お試しください。");

            call.Edit<Picture>(call.Me, name);
            call.Later(call.Now + Time.Hour, new PictureExpires { Picture = $"pictures/{name}" });
            EndOldest<PictureExpires>(call, MostPictures);
            return new UploadCompleteReply { SavePath = call.Address($"pictures/{name}") };
        });

    /// <summary>Lets the oldest expire now, but for so many.</summary>
    static void EndOldest<T>(Call call, int most) where T : AgendaEntry
    {
        var waiting = call.All<Appointment>(call.Me).Where(one => one.Entry is T && one.Due > call.Now);
        foreach (var one in waiting.OrderByDescending(one => one.Due).ThenByDescending(one => one.Id, StringComparer.Ordinal).Skip(most).ToList())
        {
            call.Delete(one);
            call.Later(call.Now, one.Entry);
        }
    }
}
