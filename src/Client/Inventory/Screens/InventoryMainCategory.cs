namespace Varnel.Ostrel.Inventory;

/// <summary>The inventory's lowest row of tabs, with the counts of the cloak and of the wish list.</summary>
public sealed class InventoryMainCategory : TabRow<MainCategory>
{
    [FromTemplate] Node wishBadge = null!;
    [FromTemplate] Label wishCountLabel = null!;
    [FromTemplate] Label cloakCountLabel = null!;

    public void SetBadge(bool isBadge) => wishBadge.Active = isBadge;

    /// <summary>Shows the player's own counts, and follows them.</summary>
    public void ShowCounts(IUserModel user)
    {
        Follow(wishCountLabel, user.Wishlist.WishlistCount, user.Account.MaxCount.WishList);
        Follow(cloakCountLabel, user.OwnItem.CloakItemCount, user.Account.MaxCount.CloakItem);
    }

    /// <summary>Another player's two tabs fill the whole row.</summary>
    public void DropPadding() => Toggles[0].Toggle.Node.Parent!.Get<Row>()!.Insets = default;

    void Follow(Label label, Observable<int> count, Observable<int> limit)
    {
        label.Node.Active = true;
        count.CombineLatest(limit, (now, most) => most == 0 ? $"{now}" : $"{now}/{most}").SubscribeToText(label).AddTo(this);
    }
}
