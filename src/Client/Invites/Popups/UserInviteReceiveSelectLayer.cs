namespace Varnel.Ostrel.Invites;

using Varnel.Ostrel.Friends;
using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

/// <summary>Shows who has invited the player, and with what. A tap on the curtain closes it without an answer.</summary>
[Screen(SubLayerType.UserInviteReceiveSelectLayer, LayerType.Middle, LayerStyle.Popup)]
public sealed class UserInviteReceiveSelectLayer : AbstractSubLayer
{
    [FromTemplate] UserInviteConfirmContent content = null!;
    [FromTemplate] ItemInfoRow rowTemplate = null!;
    [FromTemplate] Node rewardRoot = null!;
    [FromTemplate] ScrollView scroll = null!;

    /// <summary>For one item, two, and so on. From the last on, the items scroll.</summary>
    [FromTemplate] float[] contentHeightList = [];

    /// <summary>True to accept.</summary>
    public Observable<bool> SelectObservable => content.ButtonObservable;

    public void Setup(FriendUserInfo inviter, IReadOnlyList<Reward> rewards, Func<string, ClientItemMst?> getMaster, Action<Reward> onTap)
    {
        content.Setup(inviter);
        rowTemplate.ShowRewards(rewardRoot, rewards, getMaster, onTap);
        content.Box.Grow = content.Box.Grow with { Y = contentHeightList[Math.Clamp(rewards.Count, 1, contentHeightList.Length) - 1] };
        scroll.Enabled = rewards.Count >= contentHeightList.Length;
    }

    protected override void OnBack(BackReason reason)
    {
        if (reason == BackReason.Curtain) base.OnBack(reason);
    }
}
