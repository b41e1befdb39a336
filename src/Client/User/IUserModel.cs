namespace Varnel.Ostrel;

using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto.Billing;
using Varnel.Ostrel.Proto.Master;

/// <summary>The signed-in player's data.</summary>
public interface IUserModel
{
    IUserItemModel OwnItem { get; }
    IUserWishlistModel Wishlist { get; }

    void ApplyPurchaseVozi(VoziInfo? voziInfo);

    /// <summary>How many avatars wear the item, or whether the room holds it.</summary>
    int CalcEquipedCount(ClientItemMst master);

    Task<bool> UpdateNotificationSettingAsync();
}
