/*
 * Draws one entry of the list's Rows, as a heading or as a reaction, by switching between two
 * boxes. Initialize connects the buttons, and UpdateData then binds the item to an index. The
 * handlers read the row field at the moment of the tap, so they follow the item when it is bound
 * to another row.
 */
namespace Varnel.Ostrel.Memories;

using Varnel.Ostrel.Friends;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Reactions;

/// <summary>A row of the history, or a day's heading.</summary>
public sealed class AlbumReactionHistoryLayoutItem : Component, IListItem
{
    [FromTemplate] Box itemLayout = null!, headerLayout = null!;
    [FromTemplate] Label headerText = null!, message = null!;
    [FromTemplate] AlbumPicture photo = null!;
    [FromTemplate] PlayerPlate nameGroup = null!;
    [FromTemplate] Image reactionIcon = null!;
    [FromTemplate] PeloraNoteReactionSpriteHolder reactionSpriteHolder = null!;
    [FromTemplate] Node dotline = null!;
    [FromTemplate] Q7Button profileButton = null!, photoButton = null!;

    AlbumReactionHistoryLayout list = null!;
    AlbumReactionHistoryData row = null!;

    /// <summary>
    /// The list also asks its template for heights, which has no row of its own, so this may rely
    /// only on the argument.
    /// </summary>
    public float HeightOf(AlbumReactionHistoryData data) => (data.HeaderMode ? headerLayout : itemLayout).Grow.Y;

    public void Initialize(AlbumReactionHistoryLayout owner)
    {
        list = owner;
        profileButton.Clicked.Subscribe(_ => list.ProfileSelected.Raise(row.Group.UserInfo.Mycode)).AddTo(this);
        photoButton.Clicked.Subscribe(_ => list.PhotoSelected.Raise(row.Group.PhotoId)).AddTo(this);
    }

    public bool UpdateData(int index)
    {
        row = list.Rows[index];
        Box.Grow = Box.Grow with { Y = HeightOf(row) };
        headerLayout.Active = row.HeaderMode;
        itemLayout.Active = !row.HeaderMode;
        // A heading in the next place means that this row ends its day. After the last loaded row
        // there is null, which doesn't match, so that row keeps its dotted line.
        if (row.HeaderMode) headerText.Text = FriendListLayoutItem.DateFormatVisitorHeader(row.Group.ReactionTime);
        else ShowReaction(isLastOfDay: list.Rows.ElementAtOrDefault(index + 1) is { HeaderMode: true });
        return true;
    }

    void ShowReaction(bool isLastOfDay)
    {
        var isGiven = row.Category == AlbumReactionCategory.MyReaction;
        var user = new PeloraNoteReactionUserData(row.Group.UserInfo);
        // Name and profile button vanish only where the player would read their own name among the
        // reactions they gave.
        nameGroup.Node.Active = profileButton.Node.Active = !(isGiven && row.IsMyReaction);
        nameGroup.Show(user.Nickname, user.ThumbUrl1, user.ThumbUrl2, user.BadgeId, user.Mycode);
        photo.Show(row.Group.ThumbUrl);
        message.Text = row.Message;
        // Rows about the player's own photos ask for NoneReaction, as one row may stand for
        // several players. A type without a sprite hides the icon.
        reactionIcon.Sprite = reactionSpriteHolder.Get(isGiven ? row.Group.Reaction : ReactionType.NoneReaction);
        reactionIcon.Node.Active = reactionIcon.Sprite != null;
        dotline.Active = !isLastOfDay;
    }
}
