namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Gacha;

/// <summary>What the hub knows of one arrival. After a failed load it knows nothing, and the arrival goes on without.</summary>
public sealed class PotMainOperationModel(IUserModel userModel, bool ignoreTutorial)
{
    readonly List<TriggeredShopInfo> triggeredShopInfo = [];
    PotUpdateData? updateData;

    /// <summary>No tip starts at this arrival.</summary>
    public bool IgnoreTutorial { get; set; } = ignoreTutorial;

    public QuestProgressList? QuestProgress => updateData?.QuestProgress;
    public TurnTrial7GachaReply? TrialGachaResult => updateData?.TrialGachaResult;
    public bool HasTrialGachaResult => TrialGachaResult != null;
    public FleaMarketStatus FleaMarketStatus => updateData?.FleaMarketStatus ?? FleaMarketStatus.FleaMarketClose;

    /// <summary>The limited offers still to be shown. If this arrival begins otherwise, the server names them again at the next.</summary>
    public IReadOnlyList<TriggeredShopInfo> TriggeredShopInfo => triggeredShopInfo;

    public async Task LoadAsync()
    {
        updateData = await userModel.LoadPotUpdateAsync();
        if (updateData == null) return;

        triggeredShopInfo.AddRange(updateData.TriggeredShopInfo);
        if (QuestProgress is { } quests)
            userModel.Tutorial.SetupRemainQuenletMasterList(quests.QuenletMasterGroup, quests.QuenletMasterStatus);
    }

    /// <summary>Asks again after a failed load.</summary>
    public Task LoadMissingAsync() => updateData == null ? LoadAsync() : Task.CompletedTask;

    public void CrearTriggerShopInfo() => triggeredShopInfo.Clear();
}
