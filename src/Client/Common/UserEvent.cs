/*
 * Names the events that UserEventTracker is told of. It sends just those with a token in its
 * table, ChargeVozi to AchieveLv50; the others end there without a log line.
 */
namespace Varnel.Ostrel;

/// <summary>What players do that may be reported. Most of it isn't.</summary>
public enum UserEvent
{
    Unknown, ChargeVozi, PromoInitUser, CheckReconversion, CheckReconversionLv10,
    /// <summary>
    /// Keep these ten in order and side by side: LevelUpEvent counts on from AchieveLv5, so level
    /// 15 adds 15 / 5 - 1 = 2 and lands on AchieveLv15.
    /// </summary>
    AchieveLv5, AchieveLv10, AchieveLv15, AchieveLv20, AchieveLv25, AchieveLv30, AchieveLv35, AchieveLv40, AchieveLv45, AchieveLv50,
    WelcomeLoginBonus, MonthlyLoginBonus, GotoMyPot, WateringMyTree, HarvestMyFruit, CarePelorin,
    VisitAnywhere, VisitRandom, VisitFriend, VisitReturn, VisitVisitor, WateringOthersTree, HarvestOthersFruit, RequestFriend,
    DoneDressUp, DonePotLayout, GetRewardDailyQuest, GetRewardQuestQ7Master, GetRewardQuestQ7MasterClearAll, GetRewardSpecialQuest,
    OpenFriendList, SendVoziYell, ReceiveVoziYell, RegisterWishList, SendPresent, ProposeExchange, ExecuteExchange,
    OpenGachaList, OpenGachaDetail, ExecuteGacha, ExecuteGachaSingle, ExecuteGachaMulti,
    OpenVoziShop, BuyBrandShop, BuyCartShop, BuyLuckyBag,
}
