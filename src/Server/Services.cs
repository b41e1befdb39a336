/*
 * Ties each service name to a delegate that maps the class answering for it. Building the table
 * registers nothing: a route appears only when an entry is invoked with a route builder, so a
 * caller can pick services by name. Each entry closes the generic Map over one service type.
 */
namespace Varnel.Ostrel.Server;

using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Routing;
using Varnel.Ostrel.Server.Daily;
using Varnel.Ostrel.Server.Memories;
using Varnel.Ostrel.Server.Money;
using Varnel.Ostrel.Server.Player;
using Varnel.Ostrel.Server.Room;
using Varnel.Ostrel.Server.Shops;
using Varnel.Ostrel.Server.Tutorial;

/// <summary>The services by their names on the wire. All others answer Unimplemented.</summary>
static class Services
{
    /// <summary>
    /// Keys are compared exactly, including case, so they must match the wire names letter for
    /// letter. The index form of the initializer overwrites on a repeated key instead of throwing,
    /// so a duplicate would silently drop the earlier service. MapGrpcService takes its routes from
    /// the service class itself, so changing a key changes only how the entry is found here, not
    /// the address it answers on.
    /// </summary>
    public static readonly Dictionary<string, Action<IEndpointRouteBuilder>> All = new()
    {
        ["account.Account"] = Map<AccountService>,
        ["activemenu.ActiveMenu"] = Map<ActiveMenuService>,
        ["announcement.Announcement"] = Map<AnnouncementService>,
        ["billing.Billing"] = Map<BillingService>,
        ["care.Care"] = Map<CareService>,
        ["equiplocksetting.EquipLockSetting"] = Map<EquipLockSettingService>,
        ["fashion.Coordination"] = Map<CoordinationService>,
        ["fashion.Fashion"] = Map<FashionService>,
        ["fruits.Fruits"] = Map<FruitsService>,
        ["fruits.Sharing"] = Map<SharingService>,
        ["gacha.Gacha"] = Map<GachaService>,
        ["imageupload.ImageUpload"] = Map<ImageUploadService>,
        ["item.Item"] = Map<ItemService>,
        ["linkreward.LinkReward"] = Map<LinkRewardService>,
        ["loginbonus.Loginbonus"] = Map<LoginbonusService>,
        ["master.MasterBundle"] = Map<MasterBundleService>,
        ["memories_photo_setting.MemoriesPhotoSetting"] = Map<MemoriesPhotoSettingService>,
        ["noauth.startup.AppStartUp"] = Map<AppStartUpService>,
        ["notice.Notice"] = Map<NoticeService>,
        ["pot.Home"] = Map<HomeService>,
        ["pot.PotCoordination"] = Map<PotCoordinationService>,
        ["profile.Profile"] = Map<ProfileService>,
        ["pushsetting.PushSetting"] = Map<PushSettingService>,
        ["quest.Quest"] = Map<QuestService>,
        ["recycle.Recycle"] = Map<RecycleService>,
        ["report.Report"] = Map<ReportService>,
        ["tree.Tree"] = Map<TreeService>,
        ["tutorial.Tutorial"] = Map<TutorialService>,
        ["user.User"] = Map<UserService>,
        ["useritem.UserItemEntity"] = Map<UserItemService>,
        ["wishlist.EquipList"] = Map<EquipListService>,
        ["wishlist.FavoriteItemList"] = Map<FavoriteItemListService>,
        ["wishlist.LockItemList"] = Map<LockItemListService>,
        ["wishlist.WishList"] = Map<WishListService>,
    };

    /// <summary>
    /// The constraint is needed because MapGrpcService accepts only reference types. The signature
    /// must stay that of the table's delegates, or the method groups above no longer convert.
    /// </summary>
    static void Map<TService>(IEndpointRouteBuilder routes) where TService : class => routes.MapGrpcService<TService>();
}
