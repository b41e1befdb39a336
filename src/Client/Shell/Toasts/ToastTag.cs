/*
 * Lets ToastQueue drop a waiting toast when a newer one with the same tag is added.
 */
namespace Varnel.Ostrel;

/// <summary>Kinds of toasts of which only the newest matters.</summary>
public enum ToastTag
{
    /// <summary>
    /// Waiting toasts with this tag are not dropped for one another.
    /// </summary>
    None,
    TextCopy,
    WishList,
    CopyClipboard,
    ChangedCoord,
    AddCart,
    Quest,
    NotePageWateringTemplateInserted,
    NotePageHarvestTemplateInserted,
    NotePageDuplicated,
    InviteUser,
    RefuseInvitation,
    FavoriteList,
    NotePageFleaMarketTemplateInserted,
    AddInventoryCloak,
    RemoveInventoryCloak,
    ChangedBadge,
    ChangeCoordGroup,
}
