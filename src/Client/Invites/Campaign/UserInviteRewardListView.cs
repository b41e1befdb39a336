/*
 * Builds a row for each tier and gathers the rows' taps into two signals. The signals belong to
 * the list, not to the rows, so subscribers stay connected when Setup replaces the rows. After
 * that, UpdateProgress and ReceiveReward change the existing rows.
 */
namespace Varnel.Ostrel.Invites;

using Varnel.Ostrel.Proto;

/// <summary>How many invitations are complete and pending, over a row for each tier of rewards.</summary>
public sealed class UserInviteRewardListView : Component
{
    [FromTemplate] Q7Button openFriendListButton = null!;
    [FromTemplate] Label completeNumText = null!;
    [FromTemplate] Label invitingNumText = null!;
    [FromTemplate] UserInviteListItem rowTemplate = null!;

    readonly Signal<Reward> openItem = new();
    readonly Signal<string> getReward = new();
    /// <summary>
    /// The rows now on show, kept so that they can be updated, found by id and destroyed.
    /// </summary>
    readonly List<UserInviteListItem> rows = [];

    public Observable<Unit> OpenFriendListObservable => openFriendListButton.Clicked;
    public Observable<Reward> OpenItemObservable => openItem;

    /// <summary>The id of the tier to claim.</summary>
    public Observable<string> GetRewardObservable => getReward;

    public void Setup(IEnumerable<InviteReward> tiers, int completeNum)
    {
        foreach (var old in rows) old.Node.Destroy();
        rows.Clear();
        foreach (var tier in tiers)
        {
            var row = rowTemplate.Spawn(Node);
            row.Setup(tier, completeNum, openItem.Raise, getReward.Raise);
            rows.Add(row);
        }
    }

    /// <summary>
    /// Writes the total and passes it to each row, where received ones ignore it.
    /// </summary>
    public void UpdateProgress(int completeNum)
    {
        completeNumText.Text = $"：{completeNum}人";
        foreach (var row in rows) row.UpdateProgress(completeNum);
    }

    public void ShowInviting(int invitingNum) => invitingNumText.Text = $"：{invitingNum}人";

    /// <summary>
    /// Stamps the row only; an id without a row does nothing.
    /// </summary>
    public void ReceiveReward(string id) => rows.Find(row => row.Id == id)?.Stamp();
}
