namespace Varnel.Ostrel.Events;

/// <summary>A step of the camp's challenge, which is reached when so many tickets have been used in all.</summary>
public sealed record CampChallengeQuestItemInfo(ItemAmount Reward, string TicketId, int NeedTicketCount, Observable<int> UsedTicketCount);
