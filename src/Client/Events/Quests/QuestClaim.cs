namespace Varnel.Ostrel.Events;

/// <summary>A tap on a row's claim button, and what the row does once the reward has been presented.</summary>
public readonly record struct QuestClaim(QuestData Quest, Action? OnFinish);
