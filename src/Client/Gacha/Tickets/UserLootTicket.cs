namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Proto;

/// <summary>A ticket that pays for one draw until its end, in server time.</summary>
public readonly record struct UserLootTicket(ItemRarity Type, long ExpireAt);
