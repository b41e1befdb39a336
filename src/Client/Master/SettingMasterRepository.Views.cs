/*
 * Wraps sections of the settings message in small views, so that callers don't depend on the
 * message's own field names. UpdateMaster builds anew those that the repository's properties hold.
 * Store and category values are worked out at creation, while the others are read from the wrapped
 * message on access.
 */
namespace Varnel.Ostrel.Master;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

partial class SettingMasterRepository
{
    public sealed class QuestData(QuestSetting setting)
    {
        public int OpenLevel => setting.StartLv;
        /// <summary>
        /// Compared with the clock on each read, so missions open when their time comes, without
        /// another load.
        /// </summary>
        public bool EnableMission => TimeUtility.CurrentUtc >= TimeUtility.ServerTimeToUtcDateTime(setting.MissionStartTime);
    }

    /// <summary>
    /// Accepts a missing section, and then both answers are false.
    /// </summary>
    public sealed class EnableData(EnableSetting? setting)
    {
        public bool Present => setting is { Present: true };
        public bool Block => setting is { Block: true };
    }

    public sealed class GachaData(GachaSetting setting)
    {
        /// <summary>
        /// The price section may be missing within a present gacha section, and the price is then
        /// 0.
        /// </summary>
        public int ZoridoPrice => setting.Zorido?.ZoridoGachaPrice ?? 0;
    }

    public sealed class StoreSettingData(StoreSetting setting)
    {
        /// <summary>In the player's own time.</summary>
        public DateTime ZoridoStoreStartTime { get; } = TimeExtention.Local(setting.ZoridoStoreStartTime);

        public string DefaultZoridoStoreId { get; } = setting.DefaultZoridoStoreId;
    }

    public sealed class MemoriesData(MemoriesSetting setting)
    {
        public int UnlockLevel => setting.UnlockLv;
        public int WordCountLimit => setting.MaxCommentWord;
        public int MaxSaveCount => setting.MaxPhotoCount;
        public int TagLessCount => setting.UserTagLessCount;
        public int PickupPhotoLimit => setting.PickupPhotoLimit;
    }

    public sealed class NoteData(PeloraNoteSetting setting)
    {
        public int UnlockLevel => setting.UnlockLv;
        /// <summary>
        /// Still in server time. UpdateMaster converts it to UTC before passing it on.
        /// </summary>
        public long NewRangeTime => setting.ChangePhase1Time;
    }

    public sealed class ProfileData(ProfileSetting setting)
    {
        public int UnlockLevel => setting.UnlockLv;
    }

    public sealed class SpecialGachaData(SpecialGachaSetting setting)
    {
        public int UnlockLevel => setting.UnlockLv;
    }

    public sealed class CategoryData
    {
        readonly Dictionary<ItemType, long> openTimes = [];

        public CategoryData(DisplaySetting setting)
        {
            // If a category is listed twice, the later time counts.
            foreach (var category in setting.CategoryDisplaySettingList) openTimes[category.Category] = category.EnableDatetime;
        }

        /// <summary>From which server time on a category is shown; others always are.</summary>
        public IReadOnlyDictionary<ItemType, long> CategoryOpenMap => openTimes;
    }
}
