/*
 * Shows one SNSStatus and reports taps, but makes no server calls itself. SnsHandler subscribes to
 * LinkClicked and FollowClicked when it gets a new page, and calls Setup on opening and again when
 * the app regains focus. Setup sets the status nodes anew, so it can run repeatedly on the same
 * page.
 */
namespace Varnel.Ostrel.Invites;

using Varnel.Ostrel.Proto;

/// <summary>How the player stands with each of the game's social accounts, and what that brings.</summary>
[Screen(SubLayerType.SnsMainLayer, LayerType.Middle, LayerStyle.Page)]
public sealed class SnsMainLayer : HeaderPage
{
    [FromTemplate] Q7RawImage bannerImage = null!;
    [FromTemplate] Q7Button twitterLinkAndFollowButton = null!;
    [FromTemplate] Q7Button twitterFollowButton = null!;
    [FromTemplate] Q7Button twitterButton = null!;
    [FromTemplate] Q7Button instagramButton = null!;
    [FromTemplate] Q7Button tiktokButton = null!;
    [FromTemplate] Node twitterNotLinked = null!;
    [FromTemplate] Node twitterLinked = null!;
    [FromTemplate] Node twitterNotFollowed = null!;
    [FromTemplate] Node twitterFollowed = null!;
    [FromTemplate] Q7RawImage twitterRewardImage = null!;
    [FromTemplate] Node twitterRewardFrame = null!;
    [FromTemplate] Label nextRewardDate = null!;
    [FromTemplate] Label linkedTwitterId = null!;
    [FromTemplate] Node instagramReward = null!;
    [FromTemplate] Node tiktokReward = null!;

    /// <summary>
    /// The button for an unlinked account and the one for an account already linked and followed
    /// both ask for the same Twitter link; the handler opens the URL that the server replies with.
    /// </summary>
    public Observable<SNSType> LinkClicked => Observable.Merge(
        twitterLinkAndFollowButton.Clicked.Merge(twitterButton.Clicked).Select(_ => SNSType.Twitter),
        instagramButton.Clicked.Select(_ => SNSType.Instagram),
        tiktokButton.Clicked.Select(_ => SNSType.Tiktok));

    public Observable<Unit> FollowClicked => twitterFollowButton.Clicked;

    protected override bool MutesAvatars => false;

    public void Setup(SNSStatus status)
    {
        bannerImage.SetTextureAsync(status.BannerImageUrl, setNativeSize: false);
        twitterRewardImage.SetTextureAsync(status.TwitterRewardImageUrl, setNativeSize: false);

        // One of the three Twitter buttons shows at a time: link-and-follow while unlinked, follow
        // once linked, and the plain one when both are done.
        twitterLinkAndFollowButton.Node.Active = twitterNotLinked.Active = !status.TwitterLinked;
        twitterLinked.Active = status.TwitterLinked;
        twitterFollowButton.Node.Active = status.TwitterLinked && !status.TwitterFollow;
        twitterButton.Node.Active = status.TwitterLinked && status.TwitterFollow;
        twitterNotFollowed.Active = !status.TwitterFollow;
        twitterFollowed.Active = twitterRewardFrame.Active = status.TwitterFollow;
        instagramReward.Active = status.InstagramReceived;
        tiktokReward.Active = status.TiktokReceived;
        // Only a follower gets the two texts below; otherwise the labels keep what they had.
        if (!status.TwitterFollow) return;

        nextRewardDate.Text = TimeUtility.ServerTimeToUtcDateTime(status.NextRewardDate).FormatTimeYYYYMD();
        linkedTwitterId.Text = $"@{status.TwitterId}";
    }
}
