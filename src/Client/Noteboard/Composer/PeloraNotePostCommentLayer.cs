/*
 * Shows a draft in the comment sheet and hands the taps on as observables. Setup ties the input,
 * the items and the mention to the draft, so what a picker changes there appears without another
 * call. Posting and opening other screens are left to the subscribers.
 */
namespace Varnel.Ostrel.Noteboard;

using Varnel.Ostrel.Friends;

/// <summary>The composer of a comment: a view of its draft.</summary>
[Screen(SubLayerType.PeloraNotePostCommentLayer, LayerType.Middle, LayerStyle.Sheet)]
public sealed class PeloraNotePostCommentLayer : AbstractSubLayer
{
    [FromTemplate] Node premiumHeader = null!, mentionArea = null!, noFriendObject = null!, pelorinObject = null!, ownerIcon = null!;
    [FromTemplate] Q7RawImage thumbnail1 = null!, thumbnail2 = null!;
    [FromTemplate] Q7Image badgeThumb = null!;
    [FromTemplate] Label selectFriendText = null!;
    [FromTemplate] Q7Button friendSelectButton = null!, friendChangeButton = null!, friendProfileButton = null!;
    [FromTemplate] PeloraNoteInput inputComment = null!;
    [FromTemplate] PeloraNoteAttachments attachments = null!;
    [FromTemplate] Q7Button clearCommentButton = null!, postButton = null!;

    public PeloraNoteAttachments Attachments => attachments;
    public Observable<Unit> MentionSelectSubject => friendSelectButton.Clicked.Merge(friendChangeButton.Clicked);
    public Observable<Unit> MentionProfileSubject => friendProfileButton.Clicked;
    public Observable<Unit> ClearSubject => clearCommentButton.Clicked;
    /// <summary>
    /// Validity is tested again at the tap and doesn't rest on the button's state alone.
    /// </summary>
    public Observable<Unit> PostSubject => postButton.Clicked.Where(_ => inputComment.IsValid);

    public void Setup(PeloraNoteData page, PeloraNoteCommentDraftData draft)
    {
        premiumHeader.Active = page.IsSpecialNote;
        mentionArea.Active = !page.IsSpecialNote;
        inputComment.Bind(draft.Comment);
        attachments.Bind(draft);
        // Comes after the input is bound, so that the first test already sees the draft's text.
        draft.Comment.Subscribe(_ => postButton.Interactable = inputComment.IsValid).AddTo(this);
        draft.MentionUserInfo.Subscribe(user => ShowMention(user, page)).AddTo(this);
        inputComment.Focus();
    }

    /// <summary>
    /// Runs again whenever the mention changes. Null only swaps the two objects and returns, so
    /// name and pictures keep their last values until another player is chosen.
    /// </summary>
    void ShowMention(FriendUserInfo? user, PeloraNoteData page)
    {
        noFriendObject.Active = user == null;
        pelorinObject.Active = user != null;
        if (user == null) return;

        selectFriendText.Text = user.Nickname;
        thumbnail1.SetTextureAsync(user.ThumbUrl1, setNativeSize: false);
        thumbnail2.SetTextureAsync(user.ThumbUrl2, setNativeSize: false);
        badgeThumb.ShowBadge(user.BadgeId);
        // Marks a mentioned player who is also the owner of the page.
        ownerIcon.Active = user.MyCode == page.MyCode;
    }
}
