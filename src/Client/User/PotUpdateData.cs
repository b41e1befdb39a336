namespace Varnel.Ostrel;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Gacha;

/// <summary>What the home hub learns at each arrival.</summary>
/// <param name="TrialGachaResult">A trial draw that isn't finished yet.</param>
public sealed record PotUpdateData(
    QuestProgressList? QuestProgress, TurnTrial7GachaReply? TrialGachaResult, FleaMarketStatus FleaMarketStatus,
    IReadOnlyList<TriggeredShopInfo> TriggeredShopInfo);
