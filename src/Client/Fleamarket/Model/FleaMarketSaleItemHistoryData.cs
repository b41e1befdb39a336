namespace Varnel.Ostrel.Fleamarket;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

/// <summary>One sale or purchase.</summary>
/// <param name="Time">In the player's own time.</param>
/// <param name="UserInfo">The other party, if they may be shown.</param>
public sealed record FleaMarketSaleItemHistoryData(ClientItemMst? ItemMst, int Qty, DateTime Time, int Price, UserInfoMini? UserInfo);
