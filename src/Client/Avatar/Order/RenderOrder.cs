/*
 * Collects the drawables below the roots once, at construction, and from then on writes to that
 * fixed list, so reparented ones still follow and later additions do not. The constructor gives
 * each its layer and first order; a room's markers count only there. UpdateOrder and SetOffset
 * recompute the orders from SortOrder, localOffset and minOrder. UpdateOrderForce leaves that
 * state alone, so the next call of either of those two replaces its orders.
 */
namespace Varnel.Ostrel.Avatar;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Room;
using static OrderExtension.OrderType;

/// <summary>Moves all drawables below some roots in the drawing order together, also after they went to other parents.</summary>
public sealed class RenderOrder
{
    static readonly Dictionary<OrderExtension.OrderType, ItemType> orderToType = new()
    {
        [OrderSky] = ItemType.Sky,
        [OrderSkyDecoBottom] = ItemType.SkyDecoBottom,
        [OrderSkyTop] = ItemType.SkyDecoTop,
        [OrderFence] = ItemType.Fence,
        [OrderGround] = ItemType.Ground,
        [OrderRug] = ItemType.Rug,
        [OrderTree] = ItemType.Tree,
        [OrderBed] = ItemType.Bed,
        [OrderToilet] = ItemType.Toilet,
        [OrderBath] = ItemType.Bath,
        [OrderPot] = ItemType.Pot,
        [OrderDecoRight] = ItemType.DecoRight,
        [OrderDecoLeft] = ItemType.DecoLeft,
        [OrderDecoCenter] = ItemType.DecoCenter,
        [OrderFrame] = ItemType.Frame,
    };

    readonly (Drawable Drawable, bool Original)[] parts;
    readonly int minOrder;
    int localOffset;

    public RenderOrder(int id, bool fashion, Node root, string sortingLayerName, int order, int minOrder, int localOffset)
        : this(id, fashion, [root], sortingLayerName, order, minOrder, localOffset) { }

    /// <summary>Worn things (<paramref name="fashion"/>) obey <see cref="OriginalOrder"/>, a room's <see cref="OrderExtension"/>.</summary>
    public RenderOrder(int id, bool fashion, IEnumerable<Node> roots, string sortingLayerName, int order, int minOrder, int localOffset)
    {
        Id = id;
        SortOrder = order;
        this.minOrder = minOrder;
        this.localOffset = localOffset;
        parts = [.. roots.SelectMany(root => root.Below<Drawable>(sleeping: true))
            .Select(drawable => (drawable, fashion && drawable.Node.Get<OriginalOrder>() != null))];
        foreach (var (drawable, original) in parts)
        {
            drawable.SortLayer = sortingLayerName;
            // The offset is added to marked orders too: an immediateValue of 50 with offset 3
            // gives 53. The minimum does not apply here.
            drawable.Order = original ? order : (fashion ? order : MarkedOrder(drawable.Node, order)) + localOffset;
        }
    }

    /// <summary>Of the owner's root node.</summary>
    public int Id { get; }
    public int SortOrder { get; set; }

    public void UpdateOrder(int order)
    {
        SortOrder = order;
        // With order 10, offset -5 and minimum 8, an original gets 10 and the others 8.
        foreach (var (drawable, original) in parts) drawable.Order = original ? order : Math.Max(order + localOffset, minOrder);
    }

    /// <summary>Without offset and minimum.</summary>
    public void UpdateOrderForce(int order)
    {
        foreach (var (drawable, _) in parts) drawable.Order = order;
    }

    public void UpdateOrderForce(string layerName, int order)
    {
        // The new layer outlasts a later UpdateOrder, which writes only orders.
        foreach (var (drawable, _) in parts) drawable.SortLayer = layerName;
        UpdateOrderForce(order);
    }

    public void SetOffset(int offset)
    {
        // Replaces the former offset instead of adding to it, so 0 takes it away.
        localOffset = offset;
        UpdateOrder(SortOrder);
    }

    /// <summary>
    /// Order 10 with an offsetValue of 2 gives 12. Without a marker, or with OrderNone, which
    /// orderToType lacks, the order comes back unchanged.
    /// </summary>
    static int MarkedOrder(Node node, int order) => node.Get<OrderExtension>() switch
    {
        { orderType: OrderImmediate } marker => marker.immediateValue,
        { orderType: OrderOffset } marker => order + marker.offsetValue,
        { orderType: OrderMax } => RoomSlots.TypeToOrder(ItemType.Frame) + 1,
        { } marker when orderToType.TryGetValue(marker.orderType, out var slot) => RoomSlots.TypeToOrder(slot),
        _ => order,
    };
}
