/*
 * Keeps the signed-in player's data and the clock up to date. ReloadAsync loads everything and,
 * the first time, runs InitializeApplicationAsync; its success sets applicationReady, on which
 * HasPlayer and ReloadBoughtAsync depend. RegularUpdate only asks the server for its time. When
 * the focus returns, ReturnAsync weighs the absence since unfocusTime, checks for maintenance
 * after a long one and tells the scene through RegularUpdate.
 */
namespace Varnel.Ostrel;

using Corvel.Scene;
using Varnel.Ostrel.Billing;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.NoAuth.StartUp;

partial class ApplicationOperator
{
    /// <summary>A shorter absence only refreshes the clock.</summary>
    static readonly TimeSpan shortAbsence = TimeSpan.FromSeconds(15);

    /// <summary>
    /// True while the server is being asked for its time, so that RegularUpdate doesn't ask a
    /// second time in parallel.
    /// </summary>
    bool runningRegularUpdate;
    /// <summary>
    /// The initial value makes a return without a recorded departure count as a long absence.
    /// </summary>
    DateTime unfocusTime = DateTime.MinValue;

    /// <summary>
    /// Null means success. A missing manifest, and whatever the loads inside the try block throw,
    /// come back as the result.
    /// </summary>
    public async Task<Exception?> ReloadAsync(bool reloadAsset)
    {
        if (reloadAsset || !Asset.IsValid)
        {
            await Asset.LoadManifestAsync();
            if (!Asset.IsValid) return new InvalidDataException("missing manifest");
        }

        try
        {
            // applicationReady is set only after all loads, so a first load that failed runs the
            // whole initialization again. Later reloads only catch up on the store, if it is still
            // missing.
            if (!applicationReady) await InitializeApplicationAsync();
            else if (!BillingManager.HasStore) await BillingManager.InitializeProductsAsync(userModel.Account.Uid);
            await Master.LoadAllAsync(false);
            await userModel.ReloadAsync();
            applicationReady = true;
            return null;
        }
        catch (Exception failure)
        {
            return failure;
        }
    }

    async Task InitializeApplicationAsync()
    {
        UpdateOpenedTimes();
        // Must come before ReloadNotification at the end, which relies on Notification being
        // there.
        CreateNotification();
        await BillingManager.InitializeProductsAsync(userModel.Account.Uid);
        await BillingManager.RetryChargeAsync((long)userModel.Account.Mid);
        await Master.LoadAllAsync(true);
        await userModel.InitializeLoadAsync();
        ReloadNotification();
    }

    /// <summary>A load that is under way may have missed the purchase or not, so the server is asked after it.</summary>
    async Task ReloadBoughtAsync()
    {
        await Wait.Until(() => applicationReady, managerObject.Gone);
        await userModel.ReloadBoughtAsync();
    }

    /// <summary>What came before the player's first day here is no news.</summary>
    void UpdateOpenedTimes()
    {
        var now = TimeUtility.GetCurrentUnixTimestampMillis();
        var times = LocalData.HasKey(LocalSaveKey.LatestUpdateTime)
            ? LocalData.GetFromJson<LatestUpdateTime>(LocalSaveKey.LatestUpdateTime)
            : new() { OpenVisitTime = now, OpenWishListTime = now, OpenPeloraNoteFiendTime = now, OpenMyPelorinPhotoTime = now };
        // Zero stands for a time that was never set, so these two start from now even in a record
        // saved earlier.
        if (times.OpenDressup == 0) times.OpenDressup = now;
        if (times.OpenPotLayout == 0) times.OpenPotLayout = now;
        LocalData.SetToJson(LocalSaveKey.LatestUpdateTime, times);
    }

    public void RegularUpdate(bool force, Action callback, Action<Exception>? errorCallback)
    {
        // Force overrides a clean clock but not a query under way. In both cases of this branch
        // the callback runs at once, without a call.
        if (runningRegularUpdate || !force && !TimeUtility.Dirty)
        {
            callback();
            return;
        }

        RegularUpdateAsync(callback, errorCallback).Forget();
    }

    public async Task RegularUpdateAsync(Action callback, Action<Exception>? errorCallback)
    {
        runningRegularUpdate = true;
        await networkHandler.AsyncNoAuthUnaryCall(
            invoker => new AppStartUp.AppStartUpClient(invoker).GetAppStartUpInfoAsync(new Empty()),
            reply =>
            {
                runningRegularUpdate = false;
                // Without a reply the clock stays as it is, but the callback still runs.
                if (reply != null) TimeUtility.UpdateServerTime(reply.CurrentTime);
                callback();
            },
            failure =>
            {
                runningRegularUpdate = false;
                errorCallback?.Invoke(failure);
            },
            true, NetworkErrorNotifyRule.Ignore);

        // Of some failures neither callback hears, since the player has been told already.
        runningRegularUpdate = false;
    }

    /// <summary>False also after the account was deleted: the farewell still shows, but there is nothing more to ask the server.</summary>
    bool HasPlayer => applicationReady && LocalData.GetString(LocalSaveKey.Uid) != "";

    public void ApplicationFocus(bool focus)
    {
        if (!HasPlayer) return;

        if (focus) ReturnAsync().Forget();
        else
        {
            unfocusTime = TimeUtility.CurrentUtc;
            sceneHandler.ApplicationFocus(AppFocusType.Unfocus);
        }
    }

    async Task ReturnAsync()
    {
        PostponeRetention();
        // Exactly 15 seconds still count as short. After 16 the type is Focus, and maintenance is
        // checked before the scene hears of the return.
        var type = TimeUtility.CurrentUtc - unfocusTime <= shortAbsence ? AppFocusType.FocusImmediately : AppFocusType.Focus;
        if (type == AppFocusType.Focus && await networkHandler.CheckMaintenanceAsync() == MaintenanceStatus.Valid)
        {
            AddErrorPopup(new() { Title = "メンテナンス中", Message = "現在メンテナンス中です。\nタイトル画面へ戻ります。", ReturnTitle = true });
            return;
        }

        RegularUpdate(false, () => sceneHandler.ApplicationFocus(type), null);
    }
}
