namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Proto;

/// <summary>A reward of a step of the watering event.</summary>
public sealed record WateringEventItemData(string ItemId, int Amount, ItemRarity Rarity);
