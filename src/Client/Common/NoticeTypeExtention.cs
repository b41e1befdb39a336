namespace Varnel.Ostrel;

using static NoticeType;

public static class NoticeTypeExtention
{
    /// <summary>The notices of rewards, requests and answers. All others are mere news.</summary>
    static readonly HashSet<NoticeType> waiting =
    [
        QuestClear, MissionClear, QuestSpecialClear, BivarsTourLevelup, Giftbox, VoziYellReceive, FleaMarketSales, VipMonth,
        PeloraTreeTicket, FruitCollection, SharingFruitTake, InviteClear, RecoveryEnergyBySubscription,
        Friend, Exchange, InviteReceive,
        FriendAllowed, PeloraNoteSelf,
    ];

    /// <summary>Something waits for the player, and isn't only to be looked at.</summary>
    public static bool IsWaiting(this NoticeType notice) => waiting.Contains(notice);
}
