/*
 * Holds the state of one room's tree and sends the calls that load, water and harvest it. Each
 * successful reply replaces the tree info, which observers follow through CurrentTreeInfo; rewards
 * are booked in UserModel, and a TreeRewardData carries what is to be presented. The own room
 * needs LoadAsync before its tree is known, while a visited room gets its tree in the constructor.
 * During the tutorial, loading, watering and harvesting go through the tutorial's own service. The
 * id of a contact item awaiting its first animation lives in TemporaryData, so it can outlast this
 * object.
 */
namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Master;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Tutorial;
using Varnel.Ostrel.Tutorial;
using Varnel.Ostrel.Visit;
using TutorialClient = Varnel.Ostrel.Proto.Tutorial.Tutorial.TutorialClient;

/// <summary>The tree of the room on screen, and the calls that act on it. A failed call changes nothing and yields null.</summary>
public sealed class PotSceneModel
{
    const int FullEnergy = 100;

    /// <summary>
    /// OriginOf looks visits up here; a type not listed yields the enum's default value.
    /// </summary>
    static readonly Dictionary<VisitType, ActionFrom> VisitOrigins = new()
    {
        [VisitType.Random] = ActionFrom.RandomVisit,
        [VisitType.Return] = ActionFrom.ReturnVisit,
        [VisitType.Friend] = ActionFrom.FriendVisit,
    };

    readonly INetworkHandler network;
    readonly MasterHandler master;
    readonly UserPrefs userPrefs;
    /// <summary>
    /// Null for a visited room, where the methods for the first contact item then find nothing and
    /// store nothing.
    /// </summary>
    readonly TemporaryData? temporaryData;
    /// <summary>
    /// Built once and sent with each watering and harvest. Its Mycode names the room's owner, by
    /// which ApplyWatering tells the own tree from another player's.
    /// </summary>
    readonly TreeActionRequest request;
    readonly Property<TreeInfo?> currentTreeInfo = new(null);

    /// <summary>
    /// Replaced as a whole by ApplyZoridoAction and narrowed by DropHelper, so an index into it
    /// holds only until the next of these calls.
    /// </summary>
    IReadOnlyList<TreeActionInfo> currentZoridoResultInfo = [];

    /// <summary>For the own room and the tutorial's.</summary>
    public PotSceneModel(
        INetworkHandler network, MasterHandler master, IUserModel userModel, UserPrefs userPrefs, TemporaryData temporaryData,
        ActionFrom from)
        : this(network, master, userModel, userPrefs, userModel.Account.Mycode, from) => this.temporaryData = temporaryData;

    /// <summary>For a visited room.</summary>
    public PotSceneModel(
        string mycode, TreeInfo treeInfo, INetworkHandler network, MasterHandler master, IUserModel userModel, UserPrefs userPrefs,
        VisitType visitType)
        : this(network, master, userModel, userPrefs, mycode, OriginOf(visitType, userModel))
    {
        currentTreeInfo.Value = treeInfo;
        IsTreeKnown = true;
    }

    /// <summary>
    /// Leaves the tree unknown and temporaryData null; the public constructors fill in what their
    /// kind of room has.
    /// </summary>
    PotSceneModel(INetworkHandler network, MasterHandler master, IUserModel userModel, UserPrefs userPrefs, string mycode, ActionFrom from)
    {
        this.network = network;
        this.master = master;
        this.userPrefs = userPrefs;
        UserModel = userModel;
        request = new() { Mycode = new() { Mycode = mycode }, From = from };
    }

    public IUserModel UserModel { get; }

    /// <summary>Null in the own room until it has been loaded.</summary>
    public ReadOnlyReactiveProperty<TreeInfo?> CurrentTreeInfo => currentTreeInfo;

    /// <summary>Whether the server has told of the tree when it was last asked.</summary>
    public bool IsTreeKnown { get; private set; }

    /// <summary>The next watering of the own tree brings its fruit.</summary>
    public bool IsMyPotLastWater => request.From == ActionFrom.Mypot && Info is { } tree && tree.MaxWater == tree.CurrentWater + 1;

    TreeInfo? Info => currentTreeInfo.Value;
    bool IsTutorial => !UserModel.Tutorial.Completed;
    int Energy => UserModel.Account.Energy.Value;

    /// <param name="fureaiItemIds">The placed contact items, one of which may be due for its first animation.</param>
    public async Task LoadAsync(IEnumerable<string>? fureaiItemIds)
    {
        // Only the tutorial's request uses this number; steps other than these two send 0.
        var state = UserModel.Tutorial.Step switch { TutorialStep.PotPreset => 1, TutorialStep.VisitWatering => 2, _ => 0 };
        var reply = IsTutorial
            ? await network.TryCallAsync(to => new TutorialClient(to).GetTutorialTreeInfoAsync(new() { State = state }))
            : await network.TryCallAsync(to => new Tree.TreeClient(to).GetTreeInfoV2Async(new Empty()), repeatable: true);
        // After a failed call the former tree info stays in place, so its presence alone doesn't
        // show that it is current; IsTreeKnown does.
        IsTreeKnown = reply != null;
        if (reply != null) currentTreeInfo.Value = reply.TreeInfo;

        if (fureaiItemIds == null) return;

        // The server names each item once, and a tip may have kept the last one waiting. It may have left the room since.
        var candidates = new EquipFureaiItemInfo { ItemIdList = { fureaiItemIds } };
        // An item that still waits and is still placed keeps its turn, and the server isn't asked
        // for another.
        if (candidates.ItemIdList.Contains(temporaryData?.Get(TemporaryKey.FirstFureaiItem, "") ?? "")) return;

        temporaryData?.Remove(TemporaryKey.FirstFureaiItem);
        if (candidates.ItemIdList.Count == 0) return;

        // Not marked repeatable, unlike the plain reads of a tree: as each item is named once, a
        // second request needn't give the same answer.
        var first = await network.TryCallAsync(to => new Proto.Home.HomeClient(to).GetFureaiFirstAnimationInfoAsync(candidates));
        if (first is { ItemId: not "" }) temporaryData?.Add(TemporaryKey.FirstFureaiItem, first.ItemId);
    }

    /// <summary>Asks again for a visited room, whose tree may have changed since the arrival.</summary>
    public async Task<VisitorHomeReply?> ReloadHomeAsync()
    {
        var host = new VisitorHomeParam { Mycode = request.Mycode.Mycode };
        var home = await network.TryCallAsync(to => new Visitor.VisitorClient(to).GetVisitorHomeAsync(host), repeatable: true);
        IsTreeKnown = home != null;
        if (home != null) currentTreeInfo.Value = home.TreeInfo;
        return home;
    }

    /// <summary>
    /// In the tutorial this sends nothing and yields null, just as a failed call does;
    /// WateringAsyncForTutorial takes its place there.
    /// </summary>
    public async Task<TreeRewardData?> WateringAsync() =>
        IsTutorial ? null : ApplyWatering(await network.TryCallAsync(to => new Tree.TreeClient(to).WaterV3Async(request)));

    public async Task<TreeRewardData?> WateringAsyncForTutorial(TutorialFlag flag)
    {
        // The counterpart of the check in WateringAsync: of the two methods, only one reaches the
        // server at any time.
        if (!IsTutorial) return null;

        var watering = new TutorialWaterRequest { TreeActionRequest = request, Flag = flag };
        return ApplyWatering(await network.TryCallAsync(to => new TutorialClient(to).TutorialWaterAsync(watering)));
    }

    /// <param name="waterReward">What the watering just before has brought; it is presented with the harvest.</param>
    public async Task<TreeRewardData?> HarvestAsync(TreeRewardData? waterReward)
    {
        var reply = await network.TryCallAsync(
            to => IsTutorial ? new TutorialClient(to).TutorialHarvestAsync(request) : new Tree.TreeClient(to).HarvestV3Async(request));
        if (reply == null) return null;

        var reward = ApplyAction(reply);
        // Merges only the presentation. The watering was already booked by its own ApplyAction, so
        // nothing is booked twice.
        if (waterReward != null) reward.Marge(waterReward);
        return reward;
    }

    public async Task<ReceiveRewardReply?> GetZoridoAsync()
    {
        var reply = await network.TryCallAsync(to => new Tree.TreeClient(to).ReceiveRewardFromOtherActionAsync(new Empty()));
        // After a failure the tree and the results of the previous collection stay as they were.
        if (reply != null) ApplyZoridoAction(reply.TreeInfo, reply.ZoridoCount, reply.TreeActionInfoList);
        return reply;
    }

    /// <summary>Books a watering or a harvest, and sorts what is to be presented.</summary>
    public TreeRewardData ApplyAction(TreeActionReply reply)
    {
        currentTreeInfo.Value = reply.TreeInfo;
        var result = new TreeRewardData();
        if (reply.GrowthInfo is { ChangedLevelInfo: var level } growth)
        {
            UserModel.Account.UpdateLevel(level.CurrentInfo, growth.ExpInfo, growth.ChangedEnergyInfo.Energy);
            // Going from level 4 to 5 counts as a level-up, 5 to 5 doesn't. Without growth info
            // neither the account nor the flag changes.
            result.IsLevelup = level.BeforeInfo.Level < level.CurrentInfo.Level;
            if (result.IsLevelup) userPrefs.SetBool(LocalSaveKey.ViewSubscriptionRecoveryEnergyIcon, true);
        }

        // Hidden rewards are booked too, but only the two kinds of event item that ApplyHidden
        // picks out reach the result.
        foreach (var hidden in reply.HiddenRewardList) ApplyHidden(hidden, reply, result);
        foreach (var visible in reply.VisibleRewardList)
        {
            var item = UserModel.OwnItem.Upsert(visible.ItemId, visible.Qty);
            switch (item.Master?.Category)
            {
                // Fruit holds a single item, so of several fruit rewards the last one remains,
                // while tickets and other items are collected in lists.
                case ItemCategory.PelorinFruit: result.Fruit = item; break;
                case ItemCategory.EventTicket: result.Reward.EventTickets.Add(item); break;
                default: result.Reward.List.Add(item); break;
            }
        }
        return result;
    }

    public void ApplyZoridoAction(TreeInfo treeInfo, int zoridoCount, IEnumerable<TreeActionInfo> zoridoResultInfo)
    {
        currentTreeInfo.Value = treeInfo;
        UserModel.OwnItem.Upsert(Q7Define.ZoridoItemId, zoridoCount);
        // Copied, so that later changes to the caller's collection don't reach the stored results.
        currentZoridoResultInfo = [.. zoridoResultInfo];
    }

    public bool IsHarvestable() => Info?.FruitsInfo?.Harvestable == true;

    /// <summary>
    /// Harvesting comes first: a tree that reports both counts as harvestable, not as waterable.
    /// </summary>
    public bool IsWaterable() => !IsHarvestable() && Info?.Waterable == true;

    public bool HasZoridoOnTree() => Info?.ExistsReward == true;

    /// <summary>Whether the energy is enough for what the tree offers now.</summary>
    public bool CheckEnergy()
    {
        // Without cost settings nothing is held back.
        if (master.Setting.Energy?.ConsumeSetting is not { } costs) return true;
        if (IsHarvestable()) return Energy >= costs.Harvest;
        // A tree that offers nothing now passes, as no energy is asked for. The watering that
        // brings the fruit has its own cost: with MaxWater 5 and CurrentWater 4 it is WaterHarvest
        // that counts. Were Water 10 and WaterHarvest 15, an energy of 12 would do at CurrentWater
        // 3 but not at 4.
        return !IsWaterable() || Energy >= (IsMyPotLastWater ? costs.WaterHarvest : costs.Water);
    }

    /// <summary>
    /// The order of the checks decides: a used-up recovery is reported even if the energy is full.
    /// </summary>
    public PotRecoveryEnergyStatus GetRecoveryEnergyStatus()
    {
        if (!UserModel.Care.IsEnabledRecoveryEnergy) return PotRecoveryEnergyStatus.LimitedCount;
        if (Energy >= FullEnergy) return PotRecoveryEnergyStatus.EnergyIsFull;
        // With a watering cost of 10, an energy of 10 to 99 gives Confirm and 9 gives Default.
        // Without cost settings the comparison with null is false, which also gives Default.
        return Energy >= master.Setting.Energy?.ConsumeSetting?.Water ? PotRecoveryEnergyStatus.Confirm : PotRecoveryEnergyStatus.Default;
    }

    /// <summary>One of the actions that the last collection has paid for, or null.</summary>
    public TreeActionInfo? GetCurrentZoridoResult(int index) => currentZoridoResultInfo.ElementAtOrDefault(index);

    /// <summary>Answers how many actions are left.</summary>
    public int DropHelper(string mycode)
    {
        // Removes all actions of that player, and the rest move up: from helpers A, B, A, dropping
        // A leaves one action, and index 0 is now B's.
        currentZoridoResultInfo = [.. currentZoridoResultInfo.Where(action => action.UserInfo.Mycode != mycode)];
        return currentZoridoResultInfo.Count;
    }

    /// <summary>
    /// Only looks, so AddHubAsync can ask before StartAction pops the id.
    /// </summary>
    public bool HasFirstFureaiItemId() => temporaryData?.ContainsKey(TemporaryKey.FirstFureaiItem) == true;

    /// <summary>Answers once; then, as without one, an empty text.</summary>
    public string PopFirstFureaiItemId() => temporaryData?.Pop(TemporaryKey.FirstFureaiItem, "") ?? "";

    /// <summary>
    /// Until the tutorial is completed, each visit counts as part of it, whatever its type.
    /// </summary>
    static ActionFrom OriginOf(VisitType type, IUserModel user) =>
        user.Tutorial.Completed ? VisitOrigins.GetValueOrDefault(type) : ActionFrom.Tutorial;

    TreeRewardData? ApplyWatering(TreeActionReply? reply)
    {
        if (reply == null) return null;

        // Reported only after a successful call and only for another player's tree, in the
        // tutorial as well.
        if (request.Mycode.Mycode != UserModel.Account.Mycode) VeskService.actionPlayed(VeskActionType.WateringDaily);

        // A fruit counts as discovered once it hangs within reach.
        if (reply.TreeInfo.FruitsInfo is { Harvestable: true } fruit && UserModel.OwnItem.HavingCount(fruit.ItemId) < 0)
            UserModel.OwnItem.Upsert(fruit.ItemId, 0);
        // Comes after the discovery check above, which has to see what the player owned before the
        // rewards are booked.
        return ApplyAction(reply);
    }

    void ApplyHidden(Reward hidden, TreeActionReply reply, TreeRewardData result)
    {
        var id = hidden.ItemId;
        // Without an option for this item an empty one stands in, so the count starts from 0.
        var option = reply.HiddenRewardOptionInfoList.FirstOrDefault(option => option.ItemId == id) ?? new();
        // With BeforeQty 30 and Qty 5 the presentation runs from 30 to 35; without an option, from
        // 0 to 5.
        var after = option.BeforeQty + hidden.Qty;
        // Decides only what is presented. An item of another type, or one the master doesn't know,
        // passes through and is still booked below.
        switch (master.Item.GetOrDefault(id)?.Type)
        {
            case ItemType.ReproductGachaEvent:
                result.EventItem = new(id, option.BeforeQty, after);
                break;
            case ItemType.EventBivarsTourPoint:
                result.EventExpItem = new(id, option.BeforeQty, after, option.BeforeLevel, option.AfterLevel, option.NeedExp);
                break;
        }

        // A bonus on the same item is booked together with the base amount in one call, so the
        // item mustn't be booked again by the plain Upsert.
        var bonus = reply.HiddenBonusRewardList.FirstOrDefault(bonus => bonus.ItemId == id);
        if (bonus != null) UserModel.OwnItem.UpsertVozi(id, hidden.Qty, bonus.Qty);
        else UserModel.OwnItem.Upsert(id, hidden.Qty);
    }
}
