namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Gacha;

/// <summary>What the hub knows of one arrival. After a failed load it knows nothing, and the arrival goes on without.</summary>
public sealed class PotMainOperationModel(IUserModel userModel, bool ignoreTutorial)
{
    PotUpdateData? updateData;

    /// <summary>No tip starts at this arrival.</summary>
    public bool IgnoreTutorial { get; set; } = ignoreTutorial;

    public QuestProgressList? QuestProgress => updateData?.QuestProgress;
    public TurnTrial7GachaReply? TrialGachaResult => updateData?.TrialGachaResult;
    public bool HasTrialGachaResult => TrialGachaResult != null;
    public FleaMarketStatus FleaMarketStatus => updateData?.FleaMarketStatus ?? FleaMarketStatus.FleaMarketClose;

    /// <summary>The limited offers that are still to be shown.</summary>
    public IReadOnlyList<TriggeredShopInfo> TriggeredShopInfo { get; private set; } = [];

    public async Task LoadAsync()
    {
        updateData = await userModel.LoadPotUpdateAsync();
        if (updateData == null) return;

        TriggeredShopInfo = [.. TriggeredShopInfo, .. updateData.TriggeredShopInfo];
        if (QuestProgress is { } quests)
            userModel.Tutorial.SetupRemainQuenletMasterList(quests.QuenletMasterGroup, quests.QuenletMasterStatus);
    }

    public void CrearTriggerShopInfo() => TriggeredShopInfo = [];
}
