namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

/// <summary>Shows the fruit that the avatars have brought back, its giver and what came with it.</summary>
[Screen(SubLayerType.SharingTakeLayer, LayerType.Middle, LayerStyle.Popup)]
public sealed class SharingTakeLayer : AbstractSubLayer
{
    const float MostRowsShown = 2.5f;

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

    void ShowBonus(IReadOnlyList<UserItemData> rewards, Action<string> onTapItem)
    {
        bonus.Active = true;
        scroll.Enabled = rewards.Count > MostRowsShown;
        var wanted = Math.Min(rewards.Count, MostRowsShown) * itemTemplate.Box.Rect.Height;
        SelfTransform.Grow += new Vector2(0, wanted - scroll.Box.Rect.Height);
        foreach (var reward in rewards)
        {
            if (reward.Master is not { } item) continue;

            var row = itemTemplate.Spawn(scroll.Content);
            row.Setup(item, reward.Amount, () => onTapItem(item.Id));
        }
        scroll.Content.Children.Last().Find("common_line_dot")!.Active = false;
    }

    void Leave()
    {
        Close();
        onClose?.Invoke();
    }
}
