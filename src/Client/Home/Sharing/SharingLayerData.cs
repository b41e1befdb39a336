namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Proto.Master;

/// <summary>A fruit that the player may pass on.</summary>
/// <param name="Number">Its tree's number in the fruit book.</param>
public sealed record SharingLayerData(ClientItemMst Item, string BadgeId, int Number, int Qty);
