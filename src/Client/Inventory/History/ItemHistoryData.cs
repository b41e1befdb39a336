namespace Varnel.Ostrel.Inventory;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

/// <summary>One gain or use, in the player's own time, with the other player if one took part.</summary>
public sealed record ItemHistoryData(ClientItemMst ItemMst, int Qty, DateTime Time, string Title, string SubTitle, UserInfoMini? UserInfo);
