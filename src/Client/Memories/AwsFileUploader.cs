namespace Varnel.Ostrel.Memories;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Upload.ImageUpload;

/// <summary>
/// Puts a picture on the image storage: asks the server for an address, sends the bytes there and reports the completion.
/// The result is the saved path for the caller's own request, or null; the caller tells the player of a failure.
/// </summary>
public sealed class AwsFileUploader(INetworkHandler networkHandler)
{
    /// <summary>Seconds for the first attempt; the second gets twice as long.</summary>
    const int RequestTimeout = 10;

    const int UploadRetryTimes = 2;

    /// <summary>An outfit picture that follows another within this time is the second avatar's.</summary>
    const long OutfitPairMillis = 1000;

    long prevCoordUploadTimeMillis;

    public Task<string?> UploadPngAsync(byte[] data, UploadKind kind)
    {
        if (kind == UploadKind.Coordinate)
        {
            var now = TimeUtility.GetCurrentUnixTimestampMillis();
            if (now - prevCoordUploadTimeMillis < OutfitPairMillis) kind = UploadKind.Coordinate2;
            else prevCoordUploadTimeMillis = now;
        }
        return UploadFileAsync(data, kind, "image/png");
    }

    public Task<string?> UploadJpegAsync(byte[] data, UploadKind kind) => UploadFileAsync(data, kind, "image/jpeg");

    // Both calls are repeatable: uploads run side by side, and none of them is a second tap.
    async Task<string?> UploadFileAsync(byte[] bytes, UploadKind kind, string contentType)
    {
        var request = new PresignedURLParam { UploadKind = kind };
        var address = await networkHandler.TryCallAsync(
            to => new ImageUpload.ImageUploadClient(to).GetPresignedURLAsync(request), repeatable: true);
        if (address is not { PresignedUrl: not "" } || !await PutAsync(address.PresignedUrl, contentType, bytes)) return null;

        var completion = new UploadCompleteParam { ValidateHash = address.ValidateHash };
        var saved = await networkHandler.TryCallAsync(
            to => new ImageUpload.ImageUploadClient(to).UploadCompleteAsync(completion), repeatable: true);
        return saved is { SavePath: not "" } ? saved.SavePath : null;
    }

    static async Task<bool> PutAsync(string url, string contentType, byte[] bytes)
    {
        for (var attempt = 1; attempt <= UploadRetryTimes; attempt++)
        {
            using var request = new WebRequest(url) { Method = "PUT", Body = bytes, Timeout = attempt * RequestTimeout };
            request.Headers["Content-Type"] = contentType;
            await request.SendAsync();
            if (request.Failure == Failure.None) return true;
        }
        return false;
    }
}
