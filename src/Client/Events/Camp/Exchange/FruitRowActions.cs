namespace Varnel.Ostrel.Events;

/// <summary>What the rows of the exchange report, each with its fruit's id.</summary>
/// <param name="Add">The last row asks for another fruit.</param>
public sealed record FruitRowActions(Action<string> OpenDetail, Action<string, int> VaryAmount, Action<string> Delete, Action Add);
