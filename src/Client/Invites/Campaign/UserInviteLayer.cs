/*
 * Puts the campaign's status on the page and offers its buttons as observables, so that whoever
 * opens the page decides what they do. Setup hands the time limit to the code field and the tiers
 * to the reward list.
 */
namespace Varnel.Ostrel.Invites;

using Varnel.Ostrel.Proto;

/// <summary>The campaign's page: its banner, the field for a new player's code, and the rewards for completed invitations.</summary>
[Screen(SubLayerType.UserInvite, LayerType.Middle, LayerStyle.Page)]
public sealed class UserInviteLayer : HeaderPage
{
    [FromTemplate] Q7RawImage bannerImage = null!;
    [FromTemplate] Q7Button bannerButton = null!;
    [FromTemplate] Label inviteLimitText = null!;
    [FromTemplate] UserInviteMycodeInput mycodeInput = null!;
    [FromTemplate] Q7Button shareButton = null!;
    [FromTemplate] UserInviteRewardListView rewardView = null!;

    /// <summary>The code as it was typed.</summary>
    public Observable<string> SendInviteObservable => mycodeInput.SendButtonObservable;
    /// <summary>
    /// The banner and the help button by the code field lead to the same help.
    /// </summary>
    public Observable<Unit> OpenHelpInviteObservable => mycodeInput.HelpButtonObservable.Merge(bannerButton.Clicked);
    public Observable<Unit> ShareObservable => shareButton.Clicked;
    public UserInviteRewardListView Rewards => rewardView;

    protected override bool KeepsHeaderToTheEnd => true;

    public void Setup(InviteStatus status)
    {
        bannerImage.SetTextureAsync(status.BannerUrl, setNativeSize: false);
        inviteLimitText.Text = TimeExtention.Local(status.EndDate).FormatTimeMD_W_HHMM();
        mycodeInput.Setup(status.InviteeTimeLimit);
        // Builds the rows only. The totals above them are written by the list's UpdateProgress and
        // ShowInviting, which are called through Rewards.
        rewardView.Setup(status.Rewards, status.NumberOfComplete);
    }
}
