namespace Varnel.Ostrel.Memories;

static class AlbumMainCategoryExtensions
{
    /// <summary>Everybody's photos, which can be searched.</summary>
    public static bool IsBrowsing(this AlbumMainCategory category) => category >= AlbumMainCategory.Trend;

    /// <summary>One player's photos.</summary>
    public static bool IsAlbum(this AlbumMainCategory category) => category is AlbumMainCategory.Edit or AlbumMainCategory.Other;
}
