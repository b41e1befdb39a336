namespace Varnel.Ostrel.Stores;

using Varnel.Ostrel.Proto;

/// <param name="IsInteractable">The player has enough catalog tickets.</param>
public sealed record CampEventItemDetailInfo(ItemCategory ItemCategory, string DescriptionText, bool IsInteractable, Action<int> OnBuy);
