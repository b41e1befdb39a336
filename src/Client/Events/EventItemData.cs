namespace Varnel.Ostrel.Events;

/// <summary>How an action has changed the count of an event's item.</summary>
public sealed record EventItemData(string ItemId, int BeforeAmount, int AfterAmount);
