/*
 * Binds an AlbumPhotoItemData to the screen and passes taps on. Setup fills in the fixed parts and
 * subscribes to the changeable ones, so later changes of comment, tag, lock or reactions show
 * without another call. ShowUsers can be called alone to redraw the players, as it makes no
 * subscriptions of its own.
 */
namespace Varnel.Ostrel.Memories;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Reactions;

/// <summary>One photo with its comment, tag and reactions, and what the avatars in it wear.</summary>
[Screen(SubLayerType.AlbumPhotoLayer, LayerType.Middle, LayerStyle.Page)]
public sealed class AlbumPhotoLayer : AbstractSubLayer
{
    [FromTemplate] Q7Button otherButton = null!;
    [FromTemplate] AlbumUserInfoLayout photoUserInfo = null!;
    [FromTemplate] AlbumPhotoUserInfo userTemplate = null!;
    [FromTemplate] AlbumPicture photo = null!;
    [FromTemplate] Label comment = null!, createTime = null!;
    [FromTemplate] PhotoTagItem tagItem = null!;
    [FromTemplate] Node lockIcon = null!;
    [FromTemplate] PeloraNoteReactionListLayout reactionListButton = null!;
    [FromTemplate] AlbumReactionSelectButton reactionSelectButton = null!;
    [FromTemplate] AlbumReactionPicker reactionPicker = null!;

    /// <summary>Lies over everything and takes all taps.</summary>
    [FromTemplate] Node shield = null!;

    public Observable<Unit> SelectTagObservable => tagItem.Selected.AsUnitObservable();
    public Observable<Unit> OtherMenuObservable => otherButton.Clicked;
    public Observable<Unit> ReactionListObservable => reactionListButton.OpenDetailObservable;
    /// <summary>
    /// A choice on the button and one from the picker arrive in one stream, so subscribers need not
    /// tell them apart.
    /// </summary>
    public Observable<ReactionType> SelectReactionObservable =>
        reactionSelectButton.SelectObservable.Merge(reactionPicker.SelectObservable);
    public Node MenuButton => otherButton.Node;

    public void Setup(AlbumPhotoItemData info, Action<string> onSelectItem, Action<string> onSelectUser)
    {
        ShowUsers(info, onSelectItem, onSelectUser);
        photo.Show(info.PhotoUrl);
        createTime.Text = info.CreatedTime;

        // The mark is for the poster alone; on another player's photo it stays hidden even when
        // locked.
        info.Locked.Subscribe(locked => lockIcon.Active = locked && info.IsMyPost).AddTo(this);
        info.Comment.Subscribe(text => comment.Text = text).AddTo(this);
        info.Tag.Subscribe(tag => tagItem.UpdateTag(tag)).AddTo(this);
        // Prepend passes the current reactions on at subscription, so they are drawn without
        // waiting for a change.
        info.Reactions.ModifySubject.Prepend(info.Reactions).Subscribe(reactionListButton.UpdateData).AddTo(this);
        reactionSelectButton.Follow(info.SelfReaction).AddTo(this);
        reactionSelectButton.HoldObservable.Subscribe(_ => reactionPicker.OpenSelect()).AddTo(this);
    }

    public void ShowUsers(AlbumPhotoItemData info, Action<string> onSelectItem, Action<string> onSelectUser)
    {
        photoUserInfo.Setup(info.PostUser.Info, onSelectUser);
        // Has to follow Setup, which sets the button by whether a callback was given and would
        // undo this.
        photoUserInfo.EnableButton(info.IsMyPost);
        // OfType leaves out a null companion, so there are one or two rows.
        foreach (var (row, user) in userTemplate.Repeat(new[] { info.PostUser, info.CompanionUser }.OfType<AlbumPhotoItemUserData>()))
            row.Setup(user, onSelectUser, onSelectItem);
    }

    public void SetTutorialMode(bool tutorial) => shield.Active = tutorial;
}
