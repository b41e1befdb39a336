/*
 * Holds the popup pictures by ImageType, the key with which ImagePopupLayer gets the sprite it
 * shows.
 */
namespace Varnel.Ostrel;

/// <summary>The pictures of popups.</summary>
public sealed class ImagePopupSpriteHolder : SpriteHolder<ImagePopupSpriteHolder.ImageType>
{
    public enum ImageType
    {
        TrashBox,
        PhotoLock,
        NoteReport,
        PhotoDownload,
        ReproductClose,
        PotImageDownload,
        WithdrawConfirm,
        WithdrawFinished,
        FleaMarket,
        ShopClosed,
        Sns,
    }
}
