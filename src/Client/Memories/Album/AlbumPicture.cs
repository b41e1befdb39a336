namespace Varnel.Ostrel.Memories;

/// <summary>A photo by its address, with a mark until it has come. It keeps trying.</summary>
public sealed class AlbumPicture : Component
{
    const int RetrySeconds = 3;

    [FromTemplate] Q7RawImage picture = null!;
    [FromTemplate] Node loading = null!;

    public void Show(string url)
    {
        loading.Active = true;
        picture.SetTextureAsync(url, RetrySeconds, setNativeSize: false, () => loading.Active = false);
    }
}
