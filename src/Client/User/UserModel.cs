/*
 * Builds the parts that make up the player's data and carries events between them. The constructor
 * creates each part through Add, which also lists it for Reset, and then Connect subscribes them
 * to one another. Owned items announce what they don't keep themselves, and the wallet, the
 * account or the fruit notice takes it from there. Changes of care and level travel the same way
 * between room, care and account.
 */
namespace Varnel.Ostrel;

using Varnel.Ostrel.Events;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Master;
using Varnel.Ostrel.Memories;
using Varnel.Ostrel.Outfit;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Billing;
using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Room;
using Varnel.Ostrel.Settings;
using Varnel.Ostrel.Tutorial;

public sealed partial class UserModel : IUserModel, IDisposable
{
    readonly INetworkHandler networkHandler;
    readonly MasterHandler masterHandler;
    /// <summary>
    /// Asked at the moment of use, because the scene changes during this object's life.
    /// </summary>
    readonly Func<SceneType> currentScene;
    readonly TemporaryData temporaryData;
    /// <summary>
    /// Filled by Add in order of construction; Reset goes through it in that order.
    /// </summary>
    readonly List<IPlayerData> parts = [];

    public UserModel(
        INetworkHandler networkHandler, MasterHandler masterHandler, Func<SceneType> currentScene, UserPrefs localData,
        TemporaryData temporaryData)
    {
        this.networkHandler = networkHandler;
        this.masterHandler = masterHandler;
        this.currentScene = currentScene;
        this.temporaryData = temporaryData;
        var items = masterHandler.Item;
        var settings = masterHandler.Setting;
        AccountEntity = Add(new UserAccountModel(networkHandler, localData));
        FashionEntity = Add(new UserFashionModel(networkHandler, items));
        PotEntity = Add(new UserPotModel(networkHandler));
        OwnItemEntity = Add(new UserItemModel(networkHandler, items));
        // Needs the account and item parts, and the notices below need this one. Moving a part
        // above those it takes would hand it null.
        TutorialEntity = Add(new UserTutorialModel(
            networkHandler, localData, temporaryData, AccountEntity, settings,
            masterHandler.Quest, OwnItemEntity, masterHandler.Tree));
        NoticeEntity = Add(new UserNoticeModel(networkHandler, TutorialEntity, localData));
        LoginBonusEntity = Add(new UserLoginBonusModel(networkHandler, items, localData));
        WishlistEntity = Add(new UserWishlistModel(networkHandler, AccountEntity, items));
        WalletEntity = Add(new UserWalletModel(networkHandler));
        NotificationSettingEntity = Add(new UserNotificationSettingModel(networkHandler));
        // Care gets a delegate for adding items, which looks up the item part when it is called.
        CareEntity = Add(new UserCareModel(
            networkHandler, localData, AccountEntity, (id, amount) => OwnItemEntity.Upsert(id, amount), settings));
        PhotoSettingEntity = Add(new PhotoSettingModel(networkHandler));
        // Has to come last, since it subscribes to the properties assigned above.
        Connect();
    }

    public UserAccountModel AccountEntity { get; }
    public UserTutorialModel TutorialEntity { get; }
    public UserWalletModel WalletEntity { get; }
    public UserNoticeModel NoticeEntity { get; }
    public UserItemModel OwnItemEntity { get; }
    public UserFashionModel FashionEntity { get; }
    public UserPotModel PotEntity { get; }
    public UserLoginBonusModel LoginBonusEntity { get; }
    public UserWishlistModel WishlistEntity { get; }
    public UserNotificationSettingModel NotificationSettingEntity { get; }
    public UserCareModel CareEntity { get; }
    public PhotoSettingModel PhotoSettingEntity { get; }

    /// <summary>
    /// These hand out the same objects as the properties above, seen through their interfaces.
    /// </summary>
    public IUserAccountModel Account => AccountEntity;
    public IUserTutorialModel Tutorial => TutorialEntity;
    public IUserWalletModel Wallet => WalletEntity;
    public IUserNoticeModel Notice => NoticeEntity;
    public IUserItemModel OwnItem => OwnItemEntity;
    public IUserFashionModel Fashion => FashionEntity;
    public IUserPotModel Pot => PotEntity;
    public IUserLoginBonusModel LoginBonus => LoginBonusEntity;
    public IUserWishlistModel Wishlist => WishlistEntity;
    public IUserNotificationSettingModel NotificationSetting => NotificationSettingEntity;
    public IUserCareModel Care => CareEntity;
    public IPhotoSettingModel PhotoSetting => PhotoSettingEntity;

    /// <summary>When the avatars will need care again, in the player's own time.</summary>
    public Observable<DateTime> ReserveCareObservable => CareEntity.ReserveCareObservable;

    /// <summary>Forgets the player. All has to be loaded again.</summary>
    public void Reset() => parts.ForEach(part => part.Reset());

    public void Dispose() => CareEntity.Dispose();

    /// <summary>
    /// Null means that the balance hasn't changed.
    /// </summary>
    public void ApplyPurchaseVozi(VoziInfo? voziInfo)
    {
        if (voziInfo != null) WalletEntity.ApplyPurchase(voziInfo);
    }

    /// <summary>
    /// Null stays null, so a caller can tell a missing reward from an empty one.
    /// </summary>
    public UserItemData[]? ApplyPurchaseReward(UpsertItemData[]? bonusItems) =>
        bonusItems == null ? null : OwnItemEntity.Upsert(bonusItems);

    /// <summary>
    /// Tells how many avatars use an item. The hair case has to stand before the general one, which
    /// would match it too. Hair is counted through the ids in its set, and the highest count wins:
    /// if one avatar wears the first id and both wear the second, the result is 2, not 3.
    /// DefaultIfEmpty makes an empty set 0 where Max would throw. A room item counts as 1 at most,
    /// and other categories as 0.
    /// </summary>
    public int CalcEquipedCount(ClientItemMst master) => master.Category switch
    {
        ItemCategory.Fashion or ItemCategory.PelorinPerfume when master.Type == ItemType.Hair =>
            master.SetItemIds.Select(CountWorn).DefaultIfEmpty().Max(),
        ItemCategory.Fashion or ItemCategory.PelorinPerfume => CountWorn(master.Id),
        ItemCategory.Pot => PotEntity.IsEquip(master.Id) ? 1 : 0,
        _ => 0,
    };

    public Task<bool> UpdateNotificationSettingAsync() => NotificationSettingEntity.UpdateSettingAsync();

    /// <summary>
    /// Returns the part with its own type, so one expression both registers and assigns it. A part
    /// created without it would be missed by Reset.
    /// </summary>
    T Add<T>(T part) where T : IPlayerData
    {
        parts.Add(part);
        return part;
    }

    /// <summary>
    /// Counts avatars, not places: one that has the id both as perfume and among its clothes counts
    /// once.
    /// </summary>
    int CountWorn(string id) => FashionEntity.Coordinates.Count(avatar => avatar.PerfumeId == id || avatar.Wearing.IsEquipped(id));

    /// <summary>What comes to the owned items but isn't kept there goes to whoever counts it.</summary>
    void Connect()
    {
        OwnItemEntity.AddCurrencyObservable.Subscribe(added => WalletEntity.AddCurrency(added.Type, added.Amount, added.Bonus));
        OwnItemEntity.AddGachaTicketObservable.Subscribe(WalletEntity.AddGachaTicket);
        OwnItemEntity.AddEventTicketObservable.Subscribe(added => WalletEntity.AddEventTicket(added.ItemId, added.Amount));
        OwnItemEntity.AddItemCountObservable.Subscribe(added => WalletEntity.AddItemCount(added.ItemId, added.Amount));
        // Passes no amount on; the wallet just marks these tickets stale for a later load.
        OwnItemEntity.AddBreachCountObservable.Subscribe(_ => WalletEntity.AddBreachCount());
        OwnItemEntity.AddMaxItemObservable.Subscribe(added => AccountEntity.UpsertFunctionItem(added.Type, added.Amount));
        OwnItemEntity.AddFruitObservable.Subscribe(AddFruit);
        // Runs on additions to the items in general, so that a fruit notice that no longer holds
        // gets removed.
        OwnItemEntity.AddSubject.Subscribe(_ => CheckFruit());
        // Null, or passes without this right, switch the recovery off.
        AccountEntity.SubscriptionObservable
            .Subscribe(passes => CareEntity.IsEnabledRecoveryEnergy = passes is { CanSubscriptionRecoveryEnergy: true });
        PotEntity.UpdateCareObservable.Subscribe(CareEntity.UpdateStatus);
        // Care works out the growth, while the account part holds the level that others read.
        CareEntity.UpdateLevelObservable.Subscribe(growth => AccountEntity.UpdateLevel(growth.Level, growth.Exp, growth.Energy));
    }

    /// <summary>Tells the player once there is enough of a fruit to make its badge.</summary>
    void AddFruit(string fruitId)
    {
        if (!TutorialEntity.IsReleaseQuenletMasterProgress(QuestTask.OwnBadge)) return;
        // Stops for a fruit that belongs to no tree and for one there is too little of.
        if (masterHandler.Tree.GetFromFruitId(fruitId) is not { } tree || !OwnItemEntity.CanMakeBadge(tree)) return;

        NoticeEntity.Add(NoticeType.FruitCollection, DateTime.MaxValue);
        temporaryData.Add(TemporaryKey.LastCanMakeFruit, fruitId);
    }

    /// <summary>The fruit may be given away before it becomes a badge.</summary>
    void CheckFruit()
    {
        // Looking for the notice first spares the walk through the trees. The notice covers all
        // fruits together: if two were ready and one is given away, it stays for the other. The
        // removal isn't awaited, because this runs inside a synchronous event handler.
        if (NoticeEntity.Exists(NoticeType.FruitCollection) && !masterHandler.Tree.Settings.Any(OwnItemEntity.CanMakeBadge))
            NoticeEntity.RemoveAsync(NoticeType.FruitCollection).Forget();
    }
}
