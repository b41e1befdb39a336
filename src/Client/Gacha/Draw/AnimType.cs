namespace Varnel.Ostrel.Gacha;

/// <summary>The animations that come before a result.</summary>
public enum AnimType { Vozi, Zorido, LuckyBag, LuckyBagQuenlow, EventTicketLottery, ReproductGachaEvent, CampEvent, LuckyBagChoice }
