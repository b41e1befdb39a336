/*
 * Loads the server's tables into the repositories that the game reads through this class's
 * properties. LoadAllAsync compares the last checksum the server sent with the saved one, checks
 * that the stored copy can be read, and then applies that copy, asks the server for changes, or
 * returns at once. Replies are merged into the copy, which is written back as a whole. The new
 * checksum is saved only after a load without error, so a failed one is tried again on the next
 * call. A table goes to the repository that recognizes its data, so a new repository must be
 * registered in the constructor.
 */
namespace Varnel.Ostrel.Master;

using Google.Protobuf;
using Google.Protobuf.WellKnownTypes;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

/// <summary>Keeps the server's tables: the last copy of each on disk, and asks only for those that have changed since.</summary>
public sealed class MasterHandler
{
    const LocalSaveKey MasterCheckSumSaveKey = LocalSaveKey.MasterChecksumV2;
    /// <summary>
    /// Must hold no dot: the file becomes "lookup_stored.0.0", and the loader deletes at its start
    /// whatever doesn't split into three parts.
    /// </summary>
    const string MasterCheckSumsKey = "lookup_stored";

    readonly INetworkHandler network;
    readonly LocalMasterCacheLoader fileLoader;
    readonly UserPrefs localData;
    readonly List<IMaster> repositories = [];

    readonly ItemMasterRepository item;
    readonly EventSkinMasterRepository skin;

    string remoteMasterChecksum = "";

    /// <summary>The cache was read or written in this run, so it is known to be readable.</summary>
    bool cacheProven;

    public MasterHandler(INetworkHandler network, LocalMasterCacheLoader fileLoader, UserPrefs localData)
    {
        this.network = network;
        this.fileLoader = fileLoader;
        this.localData = localData;
        Item = item = RegisterRepository(new ItemMasterRepository());
        ItemObtainRoute = RegisterRepository(new ItemObtainRouteRouteMasterRepository());
        ItemTheme = RegisterRepository(new ItemThemeMasterRepository());
        Quest = RegisterRepository(new QuestMasterRepository());
        ShopStory = RegisterRepository(new ShopStoryMasterRepository());
        Skin = skin = RegisterRepository(new EventSkinMasterRepository());
        Personality = RegisterRepository(new PersonalityMasterRepository());
        Tree = RegisterRepository(new TreeMasterRepository());
        Tips = RegisterRepository(new TipsMasterRepository());
        PhotoPause = RegisterRepository(new PhotoPauseMasterRepository());
        Setting = RegisterRepository(new SettingMasterRepository());
    }

    public IItemMasterHolder Item { get; }
    public IItemObtainRouteHolder ItemObtainRoute { get; }
    public IItemThemeMasterHolder ItemTheme { get; }
    public IQuestMasterHolder Quest { get; }
    public IShopStoryMasterHolder ShopStory { get; }
    public ISkinMasterHolder Skin { get; }
    public IPersonalityMasterHolder Personality { get; }
    public ITreeMasterHolder Tree { get; }
    public ITipsMasterHolder Tips { get; }
    public IPhotoPauseMasterHolder PhotoPause { get; }
    public SettingMasterRepository Setting { get; }

    /// <summary>Asks the server if its tables have changed or ours can't be read. If forced, fills the repositories in any case.</summary>
    public async Task LoadAllAsync(bool forceReload)
    {
        var stored = localData.GetString(MasterCheckSumSaveKey);
        // An empty remote checksum means that the server has sent nothing new in this run, not
        // that its tables are empty.
        var modifiedChecksum = remoteMasterChecksum != "" && remoteMasterChecksum != stored;
        MasterReply? cached = null;
        // A proven file can still vanish during the run. The read then finds nothing and resets
        // cacheProven, which makes mustAsk true below.
        if (!cacheProven || !fileLoader.Exists(MasterCheckSumsKey, 0, 0)) cached = await ReadCacheAsync();
        var mustAsk = modifiedChecksum || stored == "" || !cacheProven;
        if (!forceReload && !mustAsk) return;

        var current = TimeUtility.GetCurrentUnixTimestampMillis();
        // A proven copy wasn't read above, so a forced reload reads it here. If that read fails,
        // the server is asked in spite of cacheOnly.
        var error = await LoadMastersAsync(cached ?? await ReadCacheAsync(), current, cacheOnly: !mustAsk);
        // Old tables serve until the next load, but without any there is no game.
        if (error != null && item.Settings.Count == 0) throw error;

        skin.UpdateTitleSkinCache(current, localData);
        if (modifiedChecksum && error == null) localData.SetString(MasterCheckSumSaveKey, remoteMasterChecksum);
    }

    /// <summary>Takes the checksum over all tables that the server sends with its replies.</summary>
    public void UpdateMasterChecksum(string masterChecksum)
    {
        if (masterChecksum != localData.GetString(MasterCheckSumSaveKey)) remoteMasterChecksum = masterChecksum;
    }

    public void UpdateVoziBonusItem(VoziBonusItemInfo info) => item.UpdateVoziBonusItem(info);

    /// <summary>Empties the repositories; what is stored stays.</summary>
    public void Clear() => repositories.ForEach(repository => repository.Clear());

    /// <summary>
    /// Gives the repository back under its own type, so that one expression both lists it for
    /// loading and clearing and sets the property.
    /// </summary>
    T RegisterRepository<T>(T repository) where T : IMaster
    {
        repositories.Add(repository);
        return repository;
    }

    /// <summary>
    /// Applies the stored tables before asking, so that they already serve if the network fails. A
    /// network error is returned, not thrown, because the caller decides whether the old tables are
    /// enough.
    /// </summary>
    async Task<GrpcClientException?> LoadMastersAsync(MasterReply? cached, long current, bool cacheOnly)
    {
        if (cached != null && !TryApplyCache(cached, current)) cached = null;
        if (cached != null && cacheOnly) return null;

        var request = new MasterRequest();
        // The checksums tell the server what we hold. Without a usable copy the list stays empty.
        foreach (var table in cached?.List ?? [])
            request.ChecksumList.Add(new CheckSumData { Name = table.Name, Checksum = table.Checksum });
        var (reply, error) = await network.AsyncUnaryCallTask(
            invoker => new MasterBundle.MasterBundleClient(invoker).GetMasterAsync(request), true, NetworkErrorNotifyRule.OpenTiming);
        if (error != null) return error;

        cached ??= new();
        foreach (var table in reply!.List)
        {
            TryApplyMasterByAnyData(table.Data, current);
            // Keeps one copy per name. With A:1 and B:2 stored and a reply of B:3, A:1 and B:3 are
            // written.
            if (cached.List.FirstOrDefault(old => old.Name == table.Name) is { } replaced) cached.List.Remove(replaced);
            cached.List.Add(table);
        }
        // Must finish before cacheProven is set: if the write throws, neither the flag nor the
        // saved checksum claims a copy that isn't there.
        await Loop.Background(() => fileLoader.SaveData(MasterCheckSumsKey, 0, 0, stream => StoredTables.Write(stream, cached)));
        cacheProven = true;
        return null;
    }

    /// <summary>
    /// On undecodable data some repositories may already be filled. The file is deleted and the
    /// caller goes on as if there were none, so the request carries no checksums.
    /// </summary>
    bool TryApplyCache(MasterReply cached, long current)
    {
        try
        {
            foreach (var table in cached.List) TryApplyMasterByAnyData(table.Data, current);
            return true;
        }
        catch (InvalidProtocolBufferException error)
        {
            Log.Error($"The stored tables are fetched again: {error.Message}");
            fileLoader.Delete(MasterCheckSumsKey);
            cacheProven = false;
            return false;
        }
    }

    bool TryApplyMasterByAnyData(Any? data, long current)
    {
        // A table that no repository knows is skipped here, yet it stays in the stored copy with
        // its checksum.
        if (data == null || repositories.Find(repository => repository.Is(data)) is not { } owner) return false;

        owner.From(data, current);
        return true;
    }

    async Task<MasterReply?> ReadCacheAsync()
    {
        var cached = await Loop.Background(
            () => fileLoader.TryGetCacheData(MasterCheckSumsKey, 0, 0, StoredTables.Read, out var tables, out _) ? tables : null);
        cacheProven = cached != null;
        return cached;
    }
}
