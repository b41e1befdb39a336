namespace Varnel.Ostrel.Server.Web;

using Microsoft.AspNetCore.Http;
using Microsoft.Extensions.FileProviders;

/// <summary>A folder whose files are served as they are, and none outside of it.</summary>
sealed class Folder
{
    static readonly Dictionary<string, string> types = new()
    {
        [".png"] = "image/png",
        [".jpg"] = "image/jpeg",
        [".html"] = "text/html; charset=utf-8",
        [".txt"] = "text/plain; charset=utf-8",
    };

    readonly IFileProvider files;

    public Folder(string path)
    {
        files = Directory.Exists(path) ? new PhysicalFileProvider(path) : new NullFileProvider();
    }

    /// <summary>Null if there is no such file.</summary>
    public byte[]? Read(string name) =>
        files.GetFileInfo(name) is { Exists: true, IsDirectory: false, PhysicalPath: { } path } ? File.ReadAllBytes(path) : null;

    public async Task Send(HttpContext context, string name)
    {
        var file = files.GetFileInfo(name);
        if (!file.Exists || file.IsDirectory)
        {
            context.Response.StatusCode = StatusCodes.Status404NotFound;
            return;
        }

        // The client keys its caches by the tag, which may hold neither dots nor slashes.
        var tag = $"{file.LastModified.UtcTicks:x}{file.Length:x}";
        context.Response.Headers.ETag = $"\"{tag}\"";
        if (context.Request.Headers.IfNoneMatch.ToString().Trim('"') == tag)
        {
            context.Response.StatusCode = StatusCodes.Status304NotModified;
            return;
        }

        context.Response.ContentType = types.GetValueOrDefault(Path.GetExtension(name), "application/octet-stream");
        context.Response.ContentLength = file.Length;
        await context.Response.SendFileAsync(file);
    }
}
