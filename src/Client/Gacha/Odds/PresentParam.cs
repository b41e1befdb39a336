namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Proto.Master;

/// <summary>A present for drawing so many times, and the words that explain it.</summary>
public sealed record PresentParam(ClientItemMst Master, int Have, string Description);
