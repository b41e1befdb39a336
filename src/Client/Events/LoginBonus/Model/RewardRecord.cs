namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Proto.Master;

/// <summary>An item that a login board has brought.</summary>
public sealed record RewardRecord(ClientItemMst Master, string EventTitle, string Time, int Count);
