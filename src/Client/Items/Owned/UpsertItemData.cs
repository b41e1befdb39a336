namespace Varnel.Ostrel.Items;

/// <summary>
/// One change of the owned items: what was received, or spent if below 0. A gain may leave the item's update time as it was.
/// </summary>
public readonly record struct UpsertItemData(string Id, int Amount, bool KeepUpdateTime = false);
