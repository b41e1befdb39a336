namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Proto.Master;

/// <summary>A fruit that the player has chosen to exchange.</summary>
/// <param name="HaveAmount">How many the player had when choosing it.</param>
public sealed record SelectedItemInfo(ClientItemMst Master, int HaveAmount, int SelectAmount);
