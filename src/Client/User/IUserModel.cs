namespace Varnel.Ostrel;

using Varnel.Ostrel.Events;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Memories;
using Varnel.Ostrel.Outfit;
using Varnel.Ostrel.Proto.Billing;
using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Room;
using Varnel.Ostrel.Settings;
using Varnel.Ostrel.Tutorial;

/// <summary>The signed-in player's data. Each part is the same object for the whole run.</summary>
public interface IUserModel
{
    IUserAccountModel Account { get; }
    IUserTutorialModel Tutorial { get; }
    IUserWalletModel Wallet { get; }
    IUserNoticeModel Notice { get; }
    IUserItemModel OwnItem { get; }
    IUserFashionModel Fashion { get; }
    IUserPotModel Pot { get; }
    IUserLoginBonusModel LoginBonus { get; }
    IUserWishlistModel Wishlist { get; }
    IUserNotificationSettingModel NotificationSetting { get; }
    IUserCareModel Care { get; }
    IPhotoSettingModel PhotoSetting { get; }

    void ApplyPurchaseVozi(VoziInfo? voziInfo);
    UserItemData[]? ApplyPurchaseReward(UpsertItemData[]? bonusItems);

    /// <summary>How many avatars wear the item, or whether the room holds it.</summary>
    int CalcEquipedCount(ClientItemMst master);

    Task<bool> UpdateNotificationSettingAsync();

    /// <summary>Loads what changes while the player is away from the own room; null when the server didn't answer.</summary>
    Task<PotUpdateData?> LoadPotUpdateAsync();
}
