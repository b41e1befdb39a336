/*
 * Loads the player's state from the server, all of it in sequence after a login and later just
 * what is marked stale. MarkOutdated and a failed ReloadBoughtAsync set isOutdated, ReloadAsync
 * acts on it, and LoadCoordAsync clears it. Each load is awaited before the next starts, so an
 * exception skips the rest. LoadPotUpdateAsync spreads a single reply over several parts.
 */
namespace Varnel.Ostrel;

using Varnel.Ostrel.Proto;

partial class UserModel
{
    bool isOutdated;

    /// <summary>A save may have reached the server unheard. The next scene loads outfits and room anew.</summary>
    public void MarkOutdated()
    {
        isOutdated = true;
        FashionEntity.MarkBookOutdated();
        PotEntity.MarkBookOutdated();
    }

    /// <summary>Loads all that a new login needs. Fails with the first failure of what nothing works without.</summary>
    public async Task InitializeLoadAsync()
    {
        await AccountEntity.LoadProfileAsync();
        await LoadCoordAsync();
        await OwnItemEntity.LoadAsync(OwnItemEntity.GetDirtyCategories());
        await WalletEntity.LoadAsync();
        await CareEntity.LoadAsync();
        await CareEntity.LoadEquipLockSettingAsync();
        await NotificationSettingEntity.LoadSettingAsync();
        await PhotoSettingEntity.LoadSettingAsync();
        NoticeEntity.Initilize();
    }

    /// <summary>Loads again what has changed.</summary>
    public async Task ReloadAsync()
    {
        // The flag is still set if either of the first two loads throws, so the next reload starts
        // with them again.
        if (isOutdated)
        {
            await ReloadBoughtAsync();
            await LoadCoordAsync();
            await CareEntity.LoadAsync();
        }
        await CareEntity.LoadMissingAsync();
        if (!NotificationSettingEntity.IsLoaded) await NotificationSettingEntity.LoadSettingAsync();
        if (!PhotoSettingEntity.IsLoaded) await PhotoSettingEntity.LoadSettingAsync();
        if (OwnItemEntity.Dirty) await OwnItemEntity.LoadAsync(OwnItemEntity.GetDirtyCategories());
        if (WalletEntity.CurrencyDirty) await OrFail(WalletEntity.LoadBalanceAsync);
        // Stale tickets wait until a reload happens in the shop; elsewhere they cost no call.
        if (WalletEntity.TicketDirty && currentScene() == SceneType.Shop) await OrFail(onError => WalletEntity.LoadTicketAsync(onError));
        await AccountEntity.LoadMaxCountAsync();
        await WishlistEntity.LoadAsync();

        // The wallet's loads report a GrpcClientException to a callback and return normally. This
        // keeps that error and throws it afterwards, so the reload stops as it does for loads that
        // throw.
        static async Task OrFail(Func<Action<GrpcClientException>, Task> load)
        {
            GrpcClientException? failure = null;
            await load(error => failure = error);
            if (failure != null) throw failure;
        }
    }

    /// <summary>Loads all that a purchase can change. After a failure the next scene tries again.</summary>
    public async Task ReloadBoughtAsync()
    {
        try
        {
            // The wallet swallows its own GrpcClientException and stays dirty instead, so the
            // catch below serves the two loads that follow.
            await WalletEntity.LoadAsync();
            await OwnItemEntity.LoadAllAsync();
            await AccountEntity.LoadProfileAsync();
        }
        catch (GrpcClientException)
        {
            isOutdated = true;
            throw;
        }
    }

    public async Task<PotUpdateData?> LoadPotUpdateAsync()
    {
        var reply = await networkHandler.TryCallAsync(to => new Proto.Home.HomeClient(to).GetMyHomeInfoAsync(new Empty()));
        // Without a reply nothing is touched, and the caller gets null.
        if (reply == null) return null;

        NoticeEntity.Update(reply.Notice?.NoticeList ?? []);
        await NoticeEntity.TodayInitAsync();
        if (reply.VoziBonus != null) masterHandler.UpdateVoziBonusItem(reply.VoziBonus);
        AccountEntity.UpdateFriendTagInfos(reply.TagList);
        if (reply.PremiumOpenWaitInfo is { } wait)
            Account.PremiumWaitInfo.UpdateInfo(wait.PremiumOpenId, wait.StoreId, wait.PageId, wait.StartTime, wait.EndTime);
        CareEntity.IsEnabledRecoveryEnergy = reply.CanSubscriptionRecoveryEnergy;
        return new(reply.QuestProgress, reply.Trial7Gacha, reply.FleaMarketStatus, reply.ShopInfoList);
    }

    async Task LoadCoordAsync()
    {
        var reply = await networkHandler.CallAsync(
            to => new PotCoordination.PotCoordinationClient(to).GetPotEquipItemAndFashionCoordinateAsync(new Empty()));

        FashionEntity.Update(reply.Fashion.Coordinate1, reply.Fashion.Coordinate2);
        PotEntity.Update(reply.Pot.EquipItems, debug: false);
        // Cleared last, so a failed call or update leaves the data outdated.
        isOutdated = false;
    }
}
