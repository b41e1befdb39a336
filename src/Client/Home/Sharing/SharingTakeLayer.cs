/*
 * Fills a popup with the received fruit, its giver and the bonus, and passes taps on to the
 * callbacks it was given. Going back runs Leave, which closes and then calls onClose, while a
 * caller that closes the popup itself skips that callback. PotScene relies on this when the player
 * goes on from the result to passing a fruit.
 */
namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

/// <summary>Shows the fruit that the avatars have brought back, its giver and what came with it.</summary>
[Screen(SubLayerType.SharingTakeLayer, LayerType.Middle, LayerStyle.Popup)]
public sealed class SharingTakeLayer : AbstractSubLayer
{
    const float ScrollModeHeight = 900;

    [FromTemplate] Q7Button passButton = null!;
    [FromTemplate] UserInfoItem userInfo = null!;
    [FromTemplate] Node anonymous = null!;
    [FromTemplate] Q7Button fruitButton = null!;
    [FromTemplate] Q7Image fruitThumb = null!;
    [FromTemplate] Label fruitName = null!;
    [FromTemplate] Label fruitNum = null!;
    [FromTemplate] Node bonus = null!;
    [FromTemplate] ScrollView scroll = null!;
    [FromTemplate] ItemInfoRow itemTemplate = null!;

    Action? onClose;

    /// <param name="giver">Null for an anonymous one.</param>
    /// <param name="onSelect">The player wants to pass a fruit in turn. The popup stays open.</param>
    public void Setup(
        UserInfo? giver, ClientItemMst fruit, int num, IReadOnlyList<UserItemData> rewards,
        Action onProfile, Action<string> onTapItem, Action onSelect, Action onClose)
    {
        this.onClose = onClose;
        // Each call adds subscriptions, so Setup belongs once to each opened popup; after a second
        // call one tap would report twice.
        passButton.Clicked.Subscribe(_ => onSelect()).AddTo(this);
        fruitButton.Clicked.Subscribe(_ => onTapItem(fruit.Id)).AddTo(this);
        anonymous.Active = giver == null;
        userInfo.Node.Active = giver != null;
        if (giver != null) userInfo.Setup(giver, onProfile);

        fruitThumb.SetItemThumbnailExAsync(ItemCategory.PelorinFruit, IconSize.L, fruit.Id, setNativeSize: false);
        fruitName.Text = fruit.Name;
        fruitNum.Text = $"{num}個";
        if (rewards.Count > 0) ShowBonus(rewards, onTapItem);
    }

    protected override void OnBack(BackReason reason)
    {
        if (IsStill) Leave();
    }

    /// <summary>
    /// Needs at least one reward, because rewards[^1] fails on an empty list; Setup checks the
    /// count first.
    /// </summary>
    void ShowBonus(IReadOnlyList<UserItemData> rewards, Action<string> onTapItem)
    {
        bonus.Active = scroll.Enabled = true;
        scroll.Content.Grow = scroll.Content.Grow with { Y = ScrollModeHeight };
        // Rewards without master data get no row, which is what makes the ! in the loop hold.
        foreach (var (row, reward) in itemTemplate.Repeat(rewards.Where(reward => reward.Master != null)))
        {
            row.Setup(reward.Master!, reward.Amount, () => onTapItem(reward.Master!.Id));
            // The line separates a row from the next, so the last reward goes without: of three
            // rewards the first two keep it.
            row.Node.Find("common_line_dot")!.Active = reward != rewards[^1];
        }
    }

    void Leave()
    {
        // Closes before the callback, which for PotScene goes on to remove the sharing screen and
        // free the avatars.
        Close();
        onClose?.Invoke();
    }
}
