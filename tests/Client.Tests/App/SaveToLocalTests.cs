/*
 * Makes saving a picture fail in two ways and checks the popup's text and the callback's answer.
 */
namespace Client.Tests.App;

using Client.Tests.Items;
using Client.Tests.Net;
using Engine;
using Varnel.Ostrel;

public sealed class SaveToLocalTests
{
    /// <summary>
    /// A folder named photo.png blocks the final name; one named photo.png.next blocks the opening
    /// for writing, which counts as a missing permission.
    /// </summary>
    [Theory]
    [InlineData("photo.png", "できません")]
    [InlineData("photo.png.next", "できません ご利用端末の設定画面より 権限の変更が必要です")]
    public void A_failed_save_says_whether_the_permission_was_missing(string folderInTheWay, string expected)
    {
        using var online = new Online(ItemTable.All);
        using var app = new OnlineApp(online);
        // A folder can't be replaced by a file, and opening one for writing is denied, even to an administrator.
        Directory.CreateDirectory(Path.Combine(Files.Pictures, "QuenlowBivar", folderInTheWay));
        var picture = RenderTarget.Rent(8, 8).Read();
        // The folder in the way matches only if the file is named after this.
        picture.Name = "photo";
        bool? isSaved = null;

        app.Service.SaveToLocal.SaveImage(
            picture, ImagePopupSpriteHolder.ImageType.PhotoDownload, "できました", "できません", beforePopup: null, saved => isSaved = saved);

        Assert.True(online.Phone.Until(() => online.Phone.Find(expected) != null));
        online.Phone.Run(0.5);
        online.Phone.Tap("とじる");
        online.Phone.Run(0.5);
        // It started as null, so false also proves that the callback ran.
        Assert.False(isSaved);
    }
}
