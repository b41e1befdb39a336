namespace Varnel.Ostrel.Server.Room;

using Grpc.Core;
using Varnel.Ostrel.Proto.Upload.ImageUpload;
using Varnel.Ostrel.Server.World;

/// <summary>Takes the pictures that clients draw, each at an address of its own.</summary>
public sealed class ImageUploadService(World world) : ImageUpload.ImageUploadBase
{
    public override Task<PresignedURLReply> GetPresignedURL(PresignedURLParam request, ServerCallContext context) =>
        world.Run(context, call =>
        {
            var key = call.Pictures.Expect(call.Me);
            return new PresignedURLReply { PresignedUrl = call.Address($"upload/{key}"), ValidateHash = key };
        });

    public override Task<UploadCompleteReply> UploadComplete(UploadCompleteParam request, ServerCallContext context) =>
        world.Run(context, call =>
        {
            if (call.Pictures.Take(request.ValidateHash, call.Me) is not { } name)
                throw new Refusal("フォトを送れませんでした。\nもう一度お試しください。");

            call.Edit<Picture>(call.Me, name);
            call.Later(call.Now + Time.Hour, new PictureExpires { Picture = $"pictures/{name}" });
            return new UploadCompleteReply { SavePath = call.Address($"pictures/{name}") };
        });
}
