/*
 * Spawns one cell for each main product and passes the product's index in the sequence to
 * onPurchase; one increase type applies to all the cells.
 */
namespace Varnel.Ostrel.Billing;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Billing;

/// <summary>The cells of the main products.</summary>
public sealed class VoziProductLayout : Component
{
    [FromTemplate] VoziProductItem itemTemplate = null!;

    public void Setup(IncreaseType increaseType, IEnumerable<MainVoziProductInfo> products, Action<int> onPurchase)
    {
        foreach (var (index, product) in products.Index()) itemTemplate.Spawn(Node).Setup(increaseType, product, () => onPurchase(index));
    }
}
