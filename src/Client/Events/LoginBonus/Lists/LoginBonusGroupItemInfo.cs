namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Proto.Master;

/// <summary>One of the items in a cell's gift box.</summary>
public readonly record struct LoginBonusGroupItemInfo(ClientItemMst Master, int Amount);
