namespace Varnel.Ostrel.Server.Web;

using Microsoft.AspNetCore.Http;
using SkiaSharp;

/// <summary>Small copies of photos, made when they are asked for: "pictures/a.jpg" has "thumbs/pictures/a-small.jpg".</summary>
public static class Thumbnails
{
    const string Suffix = "-small", Tag = "\"1\"";
    const int Side = 256, Quality = 85, LargestSide = 4096;

    public static string AddressOf(string picture)
    {
        var folder = picture.LastIndexOf('/', picture.LastIndexOf('/') - 1);
        return picture.Insert(picture.LastIndexOf('.'), Suffix).Insert(folder, "/thumbs");
    }

    /// <summary>A square JPEG; null if the file is no picture, or a huge one.</summary>
    public static byte[]? Scale(byte[] file, int side)
    {
        using var data = SKData.CreateCopy(file);
        using var codec = SKCodec.Create(data);
        if (codec is null || Math.Max(codec.Info.Width, codec.Info.Height) > LargestSide) return null;

        using var picture = SKBitmap.Decode(codec);
        using var small = picture?.Resize(new SKSizeI(side, side), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        using var encoded = small?.Encode(SKEncodedImageFormat.Jpeg, Quality);
        return encoded?.ToArray();
    }

    /// <summary>A picture never changes under its name, so a client that has the copy keeps it.</summary>
    internal static async Task Send(HttpContext context, Folder folder, string name)
    {
        var response = context.Response;
        if (context.Request.Headers.IfNoneMatch.ToString().Trim('"') == Tag.Trim('"'))
            response.StatusCode = StatusCodes.Status304NotModified;
        else if (folder.Read(name.Replace(Suffix + ".", ".")) is { } file && Scale(file, Side) is { } small)
        {
            response.Headers.ETag = Tag;
            response.ContentType = "image/jpeg";
            response.ContentLength = small.Length;
            await response.Body.WriteAsync(small);
        }
        else response.StatusCode = StatusCodes.Status404NotFound;
    }
}
