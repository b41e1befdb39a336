namespace Varnel.Ostrel.Server.Room;

using Varnel.Ostrel.Server.World;

/// <summary>What is worn or placed isn't given away.</summary>
sealed class GoodsInUse : IGoodsKind
{
    public int Kept(Call call, string itemId) => Equipment.CountOf(call, call.Me, itemId);
}
