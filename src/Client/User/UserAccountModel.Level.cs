/*
 * Keeps the player's level, energy and limits. UpdateLevel takes in each level from the server and
 * marks the level-up details dirty when it has changed; LoadLevelUpDetailAsync calls the server
 * just while they are dirty, and LoadMaxCountAsync treats the limits alike.
 */
namespace Varnel.Ostrel;

using Varnel.Ostrel.Proto;

partial class UserAccountModel
{
    const int ReconversionLevel = 10;

    Property<ChangedLevelInfo> levelInfo = NoLevel();
    LevelUpDetailInfo levelUpDetail = new();
    UserMaxCountInfo maxCount = new();

    public int Level => levelInfo.Value.LevelInfo.Level;
    public bool IsMaxLevel { get; private set; }
    public ReadOnlyReactiveProperty<ChangedLevelInfo> LevelInfo => levelInfo;
    public Property<int> Energy { get; private set; } = new(0);
    public IUserMaxCount MaxCount => maxCount;
    public ILevelUpDetail LevelUpDetail => levelUpDetail;

    public void UpdateLevel(LevelInfo update, AddExpInfo? exp, int energy)
    {
        // Level 0 means that nothing is loaded yet. Going from 0 to 12 tracks the reconversion
        // event and no level-up; going from 12 to 13 does the reverse.
        if (Level == 0)
        {
            if (update.Level >= ReconversionLevel) UserEventTracker.TrackEvent(UserEvent.CheckReconversionLv10);
        }
        else if (update.Level != Level)
        {
            UserEventTracker.LevelUpEvent(update.Level);
            levelUpDetail.SetDirty();
        }
        // Zero means that no level follows. Set before levelInfo, whose subscribers may read it.
        IsMaxLevel = update.NeedExp == 0;
        levelInfo.Value = new(update, exp);
        Energy.Value = energy;
    }

    public async Task<LevelInfoReply?> LoadLevelUpDetailAsync()
    {
        if (!levelUpDetail.Dirty) return levelUpDetail.LevelUpInfo;

        var reply = await network.CallAsync(to => new Profile.ProfileClient(to).LevelInfoAsync(new Empty()));

        // If the call throws, the details stay dirty and the next request asks again.
        levelUpDetail.UpdateInfo(reply);
        return reply;
    }

    /// <summary>Asks the server only when a limit has been raised here.</summary>
    public async Task LoadMaxCountAsync()
    {
        if (!maxCount.Dirty) return;

        var reply = await network.CallAsync(to => new User.UserClient(to).GetUserMaxCountInfoAsync(new Empty()));

        maxCount.UpdateCount(reply);
    }

    public void UpsertFunctionItem(ItemType type, int amount) => maxCount.Add(type, amount);

    /// <summary>Whoever followed the former player's level has to ask for it again.</summary>
    void ResetLevel()
    {
        // The properties are replaced, not set, so those who follow the old ones hear nothing of
        // the reset.
        levelInfo = NoLevel();
        levelUpDetail = new();
        maxCount = new();
        Energy = new(0);
        IsMaxLevel = false;
    }

    static Property<ChangedLevelInfo> NoLevel() => new(new(new LevelInfo(), null));
}
