namespace Varnel.Ostrel.Room;

using Varnel.Ostrel.Avatar;

/// <summary>The drawing order of all parts of a room item. At first each part has the order that its marker asks for.</summary>
public sealed class PotRenderOrder(Node itemRoot, int order) : IUpdateRenderOrder
{
    static string sortingLayerName = PotLayouter.LayerName;

    readonly RenderOrder renderOrder = new(itemRoot.Id, fashion: false, [itemRoot], sortingLayerName, order, minOrder: 0, localOffset: 0);

    public int SortOrder => renderOrder.SortOrder;
    public string LayerName => sortingLayerName;

    /// <summary>Must be the avatars' layer, or their orders don't compare.</summary>
    public static void SetParameter(string layerName) => sortingLayerName = layerName;

    /// <summary>Only avatars have an offset.</summary>
    public void SetOffset(int add) { }

    public void UpdateOrder(int order) => renderOrder.UpdateOrder(order);
}
