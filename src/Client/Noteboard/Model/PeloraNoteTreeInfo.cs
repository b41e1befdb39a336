namespace Varnel.Ostrel.Noteboard;

/// <summary>The player's tree, as the page templates tell of it. It has a fruit only while it bears.</summary>
public sealed record PeloraNoteTreeInfo(string TreeId, string FruitId, bool IsHarvestable);
