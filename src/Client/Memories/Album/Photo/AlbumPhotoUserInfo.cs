/*
 * Shows the player's row and below it a bundle for each avatar, two at most.
 */
namespace Varnel.Ostrel.Memories;

/// <summary>A player in a photo, with both avatars.</summary>
public sealed class AlbumPhotoUserInfo : Component
{
    [FromTemplate] AlbumUserInfoLayout userInfo = null!;
    [FromTemplate] AlbumLayoutItemBundle bundleTemplate = null!;

    public void Setup(AlbumPhotoItemUserData user, Action<string> onSelectUser, Action<string> onSelectItem)
    {
        userInfo.Setup(user.Info, onSelectUser);
        // Comes after Setup, which would switch the button on again; the player's own row takes no
        // tap.
        userInfo.EnableButton(!user.IsMine);
        foreach (var (bundle, (avorin, equip)) in bundleTemplate.Repeat(user.Avorins)) bundle.Setup(avorin, equip, onSelectItem);
    }
}
