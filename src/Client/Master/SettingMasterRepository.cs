/*
 * Holds the settings that the server sends, split into one property per section. UpdateMaster
 * fills all of them from one reply and then tells the subscribers of UpdatedObservable, passing
 * this object. Clear sets them back to null, so code that may run before a load or after Clear has
 * to check for null.
 */
namespace Varnel.Ostrel.Master;

using Varnel.Ostrel.Proto.Master;

/// <summary>
/// The game's tunables. Each update replaces all views, so readers keep this object and never a view.
/// There are none before the first load.
/// </summary>
public sealed partial class SettingMasterRepository : IMasterRepository<ClientSettingMstReplyV2>
{
    readonly Signal<SettingMasterRepository> updatedSubject = new();

    public EnergySetting? Energy { get; private set; }
    public FriendSetting? Friend { get; private set; }
    public WishlistSetting? Wishlist { get; private set; }
    public RecycleSetting? Recycle { get; private set; }
    public QuestData? Quest { get; private set; }
    public GachaData? Gacha { get; private set; }
    public StoreSettingData? Store { get; private set; }
    public MemoriesData? Memories { get; private set; }
    public NoteData? Note { get; private set; }
    public ProfileData? Profile { get; private set; }
    public SpecialGachaData? SpecialGacha { get; private set; }
    public CategoryData? Category { get; private set; }

    public Observable<SettingMasterRepository> UpdatedObservable => updatedSubject;

    public void UpdateMaster(ClientSettingMstReplyV2 reply, long currentTime)
    {
        // A section that the reply lacks becomes an empty message, so after a load no property is
        // null and the fields have their default values.
        Energy = reply.EnergySetting ?? new();
        Friend = reply.FriendSetting ?? new();
        Wishlist = reply.WishlistSetting ?? new();
        Recycle = reply.RecycleSetting ?? new();
        Quest = new(reply.QuestSetting ?? new());
        Gacha = new(reply.GachaSetting ?? new());
        Store = new(reply.StoreSetting ?? new());
        Memories = new(reply.MemoriesSetting ?? new());
        Note = new(reply.PeloranoteSetting ?? new());
        // The note board reads this time from a static member, so it has to be set on each load,
        // after Note is built.
        Noteboard.PeloraNoteDefine.ReleasedNewRangeTime = TimeUtility.ServerTimeToUtcDateTime(Note.NewRangeTime);
        Profile = new(reply.ProfileSetting ?? new());
        SpecialGacha = new(reply.SpecialGachaSetting ?? new());
        Category = new(reply.DisplaySetting ?? new());
        // Raised last, so that subscribers see all sections of the same reply.
        updatedSubject.Raise(this);
    }

    /// <summary>
    /// Raises no event: subscribers hear only of loads.
    /// </summary>
    public void Clear()
    {
        Energy = null;
        Friend = null;
        Wishlist = null;
        Recycle = null;
        Quest = null;
        Gacha = null;
        Store = null;
        Memories = null;
        Note = null;
        Profile = null;
        SpecialGacha = null;
        Category = null;
    }

    /// <summary>What one piece of the item yields: its own price, even 0, else that of its rarity.</summary>
    public int GetRecycleZorido(ClientItemMst? item)
    {
        if (Recycle == null || item == null) return 0;

        // The first matching row counts. An item without its own row whose rarity is listed at 50
        // yields 50, and one with neither yields 0.
        return Recycle.ItemPriceList.FirstOrDefault(price => price.ItemId == item.Id)?.Zorido
            ?? Recycle.RarityPriceList.FirstOrDefault(price => price.Rarity == item.Rarity)?.Zorido
            ?? 0;
    }
}
