namespace Varnel.Ostrel.Gacha;

/// <summary>What is won together: one item, or a pair.</summary>
public sealed record DisplayItems(params DisplayParam[] Items);
