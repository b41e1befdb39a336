namespace Varnel.Ostrel.Server.World;

using Varnel.Ostrel.Proto.Master;

/// <summary>A hook for items that need more than a stock. The call acts as their owner.</summary>
public interface IGoodsKind
{
    /// <summary>Runs after the stock has grown.</summary>
    void Gained(Call call, ClientItemMst item, int count)
    {
    }

    /// <summary>Runs after the last copy has gone.</summary>
    void UsedUp(Call call, string itemId)
    {
    }

    /// <summary>How many copies must stay when the owner parts with some. It may refuse instead.</summary>
    int Kept(Call call, string itemId) => 0;
}
