namespace Varnel.Ostrel.Server.Money;

using Varnel.Ostrel.Server.World;

/// <summary>A hook for features that sell something for money. The client buys a ware's <see cref="Ware.Direct"/>.</summary>
public interface IWareSource
{
    /// <summary>All that the feature ever sells, also what isn't on sale now. The platform's store asks as player 0.</summary>
    IEnumerable<Ware> Wares(Call call);
}
