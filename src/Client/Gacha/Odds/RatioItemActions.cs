namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Items;

/// <summary>What the icons of the odds screen do. Each takes an item's id.</summary>
public sealed record RatioItemActions(Action<string> Select, Func<string, Observable<WishType>> WishOf, Action<string> ToggleWish);
