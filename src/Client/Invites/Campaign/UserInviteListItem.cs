/*
 * Shows a reward tier in one of three states: invitations still lacking, ready to receive, or
 * received. Setup picks the first state, UpdateProgress moves between the first two, and Stamp
 * ends in the third.
 */
namespace Varnel.Ostrel.Invites;

using Varnel.Ostrel.Proto;

/// <summary>One tier of rewards: how many invitations it still lacks, its button, or its stamp.</summary>
public sealed class UserInviteListItem : Component
{
    [FromTemplate] Label needNumber = null!;
    [FromTemplate] Node progressRoot = null!;
    [FromTemplate] Label progressLabel = null!;
    [FromTemplate] Q7Button receiveButton = null!;
    [FromTemplate] Animator clearAnimator = null!;
    [FromTemplate] Node rewardContentRoot = null!;
    [FromTemplate] Q7Button rewardTemplate = null!;

    int need;
    /// <summary>
    /// Never goes back to false, so a received row stays so until it is replaced.
    /// </summary>
    bool received;

    public string Id { get; private set; } = "";

    /// <summary>
    /// Meant for a freshly spawned row: it adds a listener and reward cells without removing
    /// earlier ones.
    /// </summary>
    public void Setup(InviteReward tier, int progress, Action<Reward> openItemDetail, Action<string> receiveReward)
    {
        Id = tier.Id;
        need = tier.NeedNumber;
        needNumber.Text = $"{need}人招待";
        receiveButton.Clicked.Subscribe(_ => receiveReward(Id)).AddTo(this);
        if (tier.Received) ShowReceived();
        else UpdateProgress(progress);

        foreach (var reward in tier.Rewards)
        {
            var cell = rewardTemplate.Spawn(rewardContentRoot);
            cell.Node.Find("thum")!.Get<Q7Image>()!.SetItemThumbnailAsync(IconSize.S, reward.ItemId, setNativeSize: false, variant: "");
            cell.Node.Find("txt_num")!.Get<Label>()!.Text = $"x{reward.Qty}";
            cell.Clicked.Subscribe(_ => openItemDetail(reward)).AddTo(cell);
        }
    }

    public void UpdateProgress(int progress)
    {
        // Keeps a later count from bringing the button back after the reward was received.
        if (received) return;

        // Exactly one of the button and the progress is shown. With a need of 5, a progress of 3
        // shows "あと2人", and 5 shows the button.
        receiveButton.Node.Active = progress >= need;
        progressRoot.Active = progress < need;
        progressLabel.Text = $"あと{need - progress}人";
    }

    public void Stamp()
    {
        // Comes first because it activates the animator's node, which the trigger needs in order
        // to play.
        ShowReceived();
        clearAnimator.Trigger("stamp");
    }

    void ShowReceived()
    {
        received = true;
        clearAnimator.Node.Active = true;
        receiveButton.Node.Active = false;
        progressRoot.Active = false;
        foreach (var color in Node.Below<BoolColorChanger>(sleeping: true)) color.Current = true;
    }
}
