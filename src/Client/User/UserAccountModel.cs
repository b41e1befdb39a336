namespace Varnel.Ostrel;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Settings;

/// <summary>Who the player is for the server. What it holds here outlives the program.</summary>
public sealed partial class UserAccountModel(INetworkHandler network, UserPrefs localData) : IUserAccountModel, IPlayerData
{
    readonly Property<ulong> mid = new(0);

    public string Uid { get; private set; } = "";
    public ulong Mid => mid.Value;

    /// <summary>The player's code, by which others find the player.</summary>
    public string Mycode { get; private set; } = "";

    /// <summary>The code as web pages want it.</summary>
    public string EncMycode { get; private set; } = "";

    public UserToken AccessToken { get; private set; } = new("", 0);
    public UserToken RefreshToken { get; private set; } = new("", 0);

    public string EncodedTotalChargeAmount { get; private set; } = "";
    public int UserLevel { get; private set; }
    public string EncodedCreateTime { get; private set; } = "";

    public Observable<ulong> ChangedMidObservable => mid;
    public IPremiumOpenDetail PremiumWaitInfo { get; } = new PremiumOpenDetail();

    /// <summary>Empty values keep what is known.</summary>
    public void UpdateUserId(string uid, ulong newMid, string mycode, string encMycode)
    {
        // Only a linked login changes the id of the same player, and brings no number.
        if (newMid != 0 && uid != "" && uid != Uid) ChangeUser(uid);
        if (uid != "") Uid = uid;
        if (newMid != 0) mid.Value = newMid;
        if (mycode != "") Mycode = mycode;
        if (encMycode != "") EncMycode = encMycode;

        Store(LocalSaveKey.Uid, Uid);
        if (Mid != 0) localData.SetUlong(LocalSaveKey.Mid, Mid);
        Store(LocalSaveKey.MyCode, Mycode);
        Store(LocalSaveKey.EncMyCode, EncMycode);
        UserEventTracker.SetUserID(Mid, Mycode);
        VeskService.setUserId(Mid.ToString());
    }

    public void UpdateAccessToken(string token, long expireAt)
    {
        AccessToken = new(token, expireAt);
        localData.SetString(LocalSaveKey.AccessToken, token);
        localData.SetLong(LocalSaveKey.AccessTokenExpireAt, expireAt);
    }

    public void UpdateRefreshToken(string token, long expireAt)
    {
        RefreshToken = new(token, expireAt);
        localData.SetString(LocalSaveKey.RefreshToken, token);
        localData.SetLong(LocalSaveKey.RefreshTokenExpireAt, expireAt);
    }

    public void UpdateHelpdeskInfo(HelpdeskInfo? info)
    {
        if (info == null) return;

        EncodedTotalChargeAmount = info.EncTotalChargeAmount;
        UserLevel = info.Level;
        EncodedCreateTime = info.EncCreateTime;
        localData.SetString(LocalSaveKey.EncTotalCharge, EncodedTotalChargeAmount);
        localData.SetInt(LocalSaveKey.Level, UserLevel);
        localData.SetString(LocalSaveKey.EncCreateTime, EncodedCreateTime);
    }

    /// <summary>Another account has to register this device's push token anew.</summary>
    public void ChangeAccount() => localData.SetString(LocalSaveKey.FcmToken, "");

    /// <summary>Forgets the player here, not in the store.</summary>
    public void Reset()
    {
        Uid = Mycode = EncMycode = "";
        mid.Value = 0;
        AccessToken = RefreshToken = new("", 0);
        EncodedTotalChargeAmount = EncodedCreateTime = "";
        UserLevel = 0;
        UpdateName("", "", "", "", "", "");
        ResetLevel();
        Relation.ForgetAll();
        friendTagNames.Clear();
        friendTagInfos = [];
        defaultPelorinIntroMsg = "";
        UpdateSubscriptionStatus(null);
        PremiumWaitInfo.UpdateInfo(eventId: "", storeId: "", noteId: "", startTime: 0, endTime: 0);
    }

    /// <summary>
    /// Leads to this player's own values. The change is saved together with the new id: a crash in between would leave nobody signed in.
    /// </summary>
    void ChangeUser(string uid)
    {
        var isFirst = Uid == "";
        localData.UserKey = localData.FindUser(LocalSaveKey.Uid, uid) ?? (isFirst ? localData.UserKey : $"{Guid.NewGuid():N}");
        // The former player's reminders would pass for this one's.
        if (!isFirst) NotificationHandler.CancelAll();
    }

    void Store(LocalSaveKey key, string value)
    {
        if (!string.IsNullOrWhiteSpace(value)) localData.SetString(key, value);
    }
}
